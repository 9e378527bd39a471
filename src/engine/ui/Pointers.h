#pragma once

#include <deque>
#include <vector>

#include "engine/core/Component.h"
#include "engine/input/Input.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// Turns fingers into the pointer events of components. Each finger has its own gesture:
//   press; drag begin, drag ..., once it has moved far enough; at the end release, then click and
//   drop, then drag end.
// A click needs press and release on the same object. When somebody else takes the drag over, as a
// scroll view does from a button, the press is released at once and no click follows.
class Pointers {
 public:
  Pointers();
  static Pointers& Current();

  // Pixels that a finger must move to drag.
  int DragThreshold = 10;

  // Every element under a point of the screen that takes touches, the front one first.
  void FindHits(Vector2 screenPoint, std::vector<Ref<Object>>& hits);
  // The front element, or else the object in the world whose collider is seen there.
  Ref<Object> FindHit(Vector2 screenPoint);
  // Whether any finger, or the mouse, is over an interface element.
  bool IsOverControl();

  // Hands an event on to the first object above this one that wants it, as an element does that
  // lets its scroll view drag.
  using Hook = void (Component::*)(PointerEvent&);
  static void PassOn(const Component& from, uint32_t hook, Hook call, PointerEvent& event);

 private:
  struct Finger {
    PointerEvent Event;
    Ref<Object> ClickTarget;
    std::vector<Ref<Object>> Entered;  // from the hit object upwards
    bool IsDown = false;
  };

  void Update();
  void Update(const Touch& touch);
  void Press(Finger& finger);
  void Drag(Finger& finger);
  void Release(Finger& finger, bool isCancelled);
  void MoveTo(Finger& finger, const Ref<Object>& hit);
  void TurnWheel(float steps);
  Ref<Object> FindBody(Vector2 screenPoint) const;
  Finger& FingerOf(int id);

  std::deque<Finger> m_Fingers;  // stay in place while handlers run
  std::vector<Ref<Object>> m_Hits;
};

}  // namespace engine
