#pragma once

#include <deque>
#include <vector>

#include "engine/core/Component.h"
#include "engine/input/Input.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// Turns fingers into pointer events of components. The events of one gesture are:
//   press; after some movement drag begin and drag; at the end release, click, drop and drag end.
// A click needs press and release on the same object. If another object takes over the drag, as a
// scroll view does from a button, the press is released at once and there is no click.
class Pointers {
 public:
  Pointers();
  static Pointers& Current();

  // What a player needs to notice that something else is under the finger now.
  static constexpr double SecondsToLook = 0.35;
  // Whoever taps the same thing for longer than this means it.
  static constexpr double SecondsToInsist = 3;
  // The distance in pixels after which a movement is a drag.
  int DragThreshold = 10;

  // Adds all elements at this point of the screen that take touches, from front to back.
  void FindHits(Vector2 screenPoint, std::vector<Ref<Object>>& hits);
  // The front element at this point or, if there is none, the object in the world whose collider is
  // there.
  Ref<Object> FindHit(Vector2 screenPoint);
  // Call it when the player has to see something before touching the same place again. Touches that
  // begin there too soon after this are ignored, and so are quick taps that follow them. Only
  // steady taps on the same object go on.
  void LetLook();
  // Call it when an object, or a part of it, stands for something else now, as the cell of an item
  // that was used up. Even steady taps do not go on there.
  void NoteNewMeaning(const Object& changed);
  // Whether a touch that begins here now comes too soon for the player to have seen what it hits:
  // after LetLook, or because something has opened, or closed above it, since the last touches at
  // this place. Whoever goes on tapping still means what was there when he began.
  bool IsTooSoon(Vector2 screenPoint);
  // Whether that was so for the touch that is being handled, or LetLook was called during it.
  bool WasTooSoon() const { return m_WasTooSoon; }
  // Whether the touch that is being handled comes from a KeyFinger.
  bool IsFromKey() const { return m_IsFromKey; }

  // Whether any finger, or the mouse, is over an interface element.
  bool IsOverControl();

  // Passes an event on to the nearest parent of this object that handles it. For example, a button
  // passes drags on to its scroll view.
  using Hook = void (Component::*)(PointerEvent&);
  static void PassOn(const Component& from, uint32_t hook, Hook call, PointerEvent& event);

 private:
  struct Finger {
    PointerEvent Event;
    Ref<Object> ClickTarget;
    std::vector<Ref<Object>> Entered;  // the hit object and its parents
    bool IsDown = false;
    bool IsTooSoon = false;
  };

  void Update();
  void Update(const Touch& touch);
  void Press(Finger& finger);
  void Drag(Finger& finger);
  void Release(Finger& finger, bool isCancelled);
  void MoveTo(Finger& finger, const Ref<Object>& hit);
  void TurnWheel(float steps);
  Ref<Object> FindBody(Vector2 screenPoint) const;
  bool IsSamePlace(Vector2 screenPoint) const;
  // Notices when something else comes under the place of the last touch.
  void Watch();
  // Whether a touch that begins now follows the last one like the second part of a double tap.
  bool IsQuickTap() const;
  // Whether a touch of this object comes too soon after LetLook. Another tap on the same object is
  // meant, unless it is a quick one, or LetLook came only just before, and so late that the player
  // may have lost patience.
  bool MustLook(const Ref<Object>& target) const;
  // When that came here which a touch hits now. Negative if the player has seen it.
  double ShownAt(Vector2 screenPoint, const Ref<Object>& target) const;
  Finger& FingerOf(int id);

  // A deque, because fingers must keep their address while handlers run.
  std::deque<Finger> m_Fingers;
  std::vector<Ref<Object>> m_Hits;
  double m_LookedAt = -1;     // the last call of LetLook
  bool m_IsIgnoring = false;  // the last touch came too soon after it
  // The last touch: where and when it began, what it hit, and when that came there.
  Vector2 m_TouchedPoint;
  double m_TouchedAt = -1;
  double m_TappingSince = -1;  // the first of the quick taps to which it belongs
  Ref<Object> m_Touched;
  double m_TouchedShownAt = -1;
  Ref<Object> m_Under;      // what is at its place now
  double m_ChangedAt = -1;  // since when
  bool m_WasTooSoon = false;
  bool m_IsFromKey = false;
};

}  // namespace engine
