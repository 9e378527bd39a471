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
// scroll view does from a button, the press is released at once and there is no click. Each click
// ends the pending clicks of the other fingers.
// What comes under the finger can be clicked after 0.35 seconds, because nobody has seen it before.
// If it was clicked before and only covered meanwhile, as by the busy screen, 0.35 seconds without
// a tap are enough.
class Pointers {
 public:
  Pointers();
  static Pointers& Current();

  // How far a finger moves before that is a drag. Less is only its rolling.
  static constexpr float UsualDragMillimetres = 2.5F;
  float DragMillimetres = UsualDragMillimetres;

  // Adds all elements at this point of the screen that take touches, from front to back.
  void FindHits(Vector2 screenPoint, std::vector<Ref<Object>>& hits);
  // The front element of a screen at this point. Name plates and other elements in the world do not
  // count, because a touch on one is meant for who is below it.
  Ref<Object> FindScreenHit(Vector2 screenPoint);
  // The front element at this point or, if there is none, the object in the world whose collider is
  // there.
  Ref<Object> FindHit(Vector2 screenPoint);

  // Passes an event on to the nearest parent of this object that handles it. For example, a button
  // passes drags on to its scroll view.
  using Hook = void (Component::*)(PointerEvent&);
  static void PassOn(const Component& from, uint32_t hook, Hook call, PointerEvent& event);

  // Call it when an object shows somebody or something else than before. Whatever of it is under
  // the finger has then only just come there.
  void Renew(const Object& object);

  // When the present series of quick taps in one place has begun.
  double SeriesSince() const { return m_SeriesSince; }

  // Whether the click that is being handled belongs to a series of quick taps during which
  // something else has come under the finger. Nobody should pay by such a click. See also
  // Button::IgnoresHurriedClicks.
  bool IsHurried() const { return m_IsHurried; }

 private:
  struct Finger {
    PointerEvent Event;
    Ref<Object> ClickTarget;
    std::vector<Ref<Object>> Entered;  // the hit object and its parents
    double PressedAt = 0;
    bool IsDown = false;
  };

  void Update();
  void Update(const Touch& touch);
  // Whether two points of the screen are at least this far apart.
  static bool AreApart(Vector2 first, Vector2 second, float millimetres);
  void Press(Finger& finger);
  void Drag(Finger& finger);
  void Release(Finger& finger, bool isCancelled);
  void MoveTo(Finger& finger, const Ref<Object>& hit);
  void TurnWheel(float steps);
  Ref<Object> FindBody(Vector2 screenPoint) const;
  // What takes taps at the place of the last touch.
  Ref<Object> FindTapped();
  // Notices when something else comes there.
  void Watch();
  Finger& FingerOf(int id);

  // A deque, because fingers must keep their address while handlers run.
  std::deque<Finger> m_Fingers;
  std::vector<Ref<Object>> m_Hits;
  Vector2 m_Place;        // where the last touch began
  Ref<Object> m_Under;    // what takes taps there now
  Ref<Object> m_Clicked;  // what did so at the last click
  double m_OffUntil = 0;  // when that can be clicked which has come there
  double m_TouchedAt = 0;
  double m_SeriesSince = 0;
  bool m_HasChanged = false;  // whether anything has come there since the first tap of the series
  bool m_IsHurried = false;
};

}  // namespace engine
