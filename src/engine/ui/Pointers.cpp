/*
 * Turns the touches and the mouse wheel of each frame into pointer events for components. For
 * every touch, Update finds the object under the finger, MoveTo reports what it enters and leaves,
 * and Press, Drag and Release send the rest. An event goes to the nearest object, from the hit one
 * upwards, that handles it. Besides this, Watch notices when something else appears at the place
 * of the last press, and clicks there are then ignored for a moment. Handlers can change or
 * destroy objects at any time, so targets are kept as Refs and tested again before use.
 */
#include "engine/ui/Pointers.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Time.h"
#include "engine/device/Window.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

// `hook` can be several flags joined together, as in FindBody. An EventTrigger is also asked
// whether it wants the event.
bool Wants(const Component& component, uint32_t hook) {
  if (!component.Has(hook) || !component.IsActiveAndEnabled()) return false;
  const EventTrigger* trigger = dynamic_cast<const EventTrigger*>(&component);
  return trigger == nullptr || trigger->Wants(hook);
}

// The nearest object with a component that handles the event, starting with `from` and continuing
// with its parents.
Ref<Object> FindTarget(const Ref<Object>& from, uint32_t hook) {
  for (Ref<Object> object = from; object; object = object->Parent()) {
    for (const Component* component : object->Components()) {
      if (Wants(*component, hook)) return object;
    }
  }
  return nullptr;
}

bool IsPartOf(const Object& whole, Ref<Object> part) {
  while (part && part != &whole) part = part->Parent();
  // True for the object itself as well, and false for no object.
  return bool(part);
}

void Send(const Ref<Object>& target, uint32_t hook, Pointers::Hook call, PointerEvent& event) {
  if (!target) return;
  // A copy, because a handler may change the components or destroy the object.
  for (const Ref<Component>& component : target->GetComponents<Component>()) {
    // Tested again right before each call, because an earlier handler may have disabled or
    // destroyed this component.
    if (component && Wants(*component, hook)) Guard([&] { ((*component).*call)(event); });
  }
}

// What a player needs to notice that something else is under the finger now.
constexpr double SecondsToLook = 0.35;
// Taps that are nearer to each other are meant for the same place.
constexpr float FingertipMillimetres = 5;
// Whoever goes on tapping is neither regular nor exact.
constexpr double SecondsBetweenSeries = 0.4;
constexpr float SeriesMillimetres = 10;
// The stick lies below what covers the whole screen. A short tap on it is meant for that, and a
// longer one steers.
constexpr double SecondsOfTap = 0.3;

}  // namespace

Pointers::Pointers() {
  Input::Current();  // its step must run before this one
  Application::Current().AddStep(Phase::Arrivals, [this] { Update(); });
}

Pointers& Pointers::Current() {
  return Local<Pointers>();
}

void Pointers::FindHits(Vector2 screenPoint, std::vector<Ref<Object>>& hits) {
  hits.clear();
  const std::vector<Ref<Canvas>>& canvases = CanvasList::Current().InOrder();
  // Goes from the last canvas to the first, so the hits of the last one come first. Callers take
  // the first hit as the front one.
  for (std::size_t i = canvases.size(); i-- > 0;) canvases[i]->AddHits(screenPoint, hits);
}

Ref<Object> Pointers::FindScreenHit(Vector2 screenPoint) {
  FindHits(screenPoint, m_Hits);
  // Skips canvases in the world and never looks for colliders, unlike FindHit.
  const auto hit = std::ranges::find_if(m_Hits, [](const Ref<Object>& each) {
    return RectOf(*each).GetCanvas()->Mode != CanvasMode::World;
  });
  return hit == m_Hits.end() ? nullptr : *hit;
}

Ref<Object> Pointers::FindHit(Vector2 screenPoint) {
  FindHits(screenPoint, m_Hits);
  // Bodies in the world only count where no canvas is hit.
  return m_Hits.empty() ? FindBody(screenPoint) : m_Hits.front();
}

// Finds only colliders with handlers for touches. Others, such as trigger areas, neither take
// touches nor block them.
Ref<Object> Pointers::FindBody(Vector2 screenPoint) const {
  const Ref<Camera> camera = Camera::Main();
  if (!camera) return nullptr;
  const auto wantsTouches = [](Collider& body) {
    return bool(FindTarget(&body.GetObject(), HookPointerDown | HookPointerUp | HookPointerClick |
                                                  HookDrag | HookDrop));
  };
  const auto hit = Physics::CastRay(camera->ScreenToRay(screenPoint), camera->FarPlane,
                                    camera->CullingMask, wantsTouches);
  return hit ? &hit->Body->GetObject() : nullptr;
}

// Looks at the place of the last press, not at where the finger is now, and only at canvases.
Ref<Object> Pointers::FindTapped() {
  FindHits(m_Place, m_Hits);
  return m_Hits.empty()
             ? nullptr
             : FindTarget(m_Hits.front(), HookPointerDown | HookPointerUp | HookPointerClick);
}

void Pointers::Watch() {
  const Ref<Object> under = FindTapped();
  // The new object is stored in any case. The one clicked last is no surprise and blocks nothing.
  // If a tap opens a dialog with a button at the same place and this is seen at 10.0 s, a tap
  // there at 10.2 s does not click, but one at 10.4 s does.
  if (std::exchange(m_Under, under) == under || under == m_Clicked) return;
  m_OffUntil = Time::UnscaledNow() + SecondsToLook;
  if (under) m_HasChanged = true;
}

// Forgets the object and its children as click targets and as known objects. If one of them is
// still at the place of the last press, the next Watch treats it as new and blocks clicks for a
// moment.
void Pointers::Renew(const Object& object) {
  for (Finger& finger : m_Fingers) {
    if (IsPartOf(object, finger.ClickTarget)) finger.ClickTarget = nullptr;
  }
  // The busy screen may cover it now.
  for (Ref<Object>* known : {&m_Under, &m_Clicked}) {
    if (IsPartOf(object, *known)) *known = nullptr;
  }
}

void Pointers::PassOn(const Component& from, uint32_t hook, Hook call, PointerEvent& event) {
  // Starts with the parent, so the event does not come back to the object that passes it on.
  Send(FindTarget(from.GetObject().Parent(), hook), hook, call, event);
}

bool Pointers::AreApart(Vector2 first, Vector2 second, float millimetres) {
  // With 10 pixels per millimetre, 5 millimetres are 50 pixels.
  return Distance(first, second) >= millimetres * Window::Current().PixelsPerMillimetre();
}

void Pointers::Update() {
  Watch();
  const Input& input = Input::Current();
  // Uses an index and a copy, because a handler may change the input.
  for (std::size_t i = 0; i < input.Touches().size(); ++i) Update(Touch(input.Touches()[i]));
  if (input.WheelSteps() != 0) TurnWheel(input.WheelSteps());
  // Looks again after the handlers, so that a change made by this frame's touches counts from now
  // on.
  if (!input.Touches().empty()) Watch();
}

void Pointers::Update(const Touch& touch) {
  Finger& finger = FingerOf(touch.FingerId);
  if (touch.Phase == TouchPhase::Began) {
    const double now = Time::UnscaledNow();
    // Compares with the time and place of the previous press, so it must come before m_Place is
    // set below.
    const bool goesOn = now < std::exchange(m_TouchedAt, now) + SecondsBetweenSeries &&
                        !AreApart(touch.Position, m_Place, SeriesMillimetres);
    if (!goesOn) {
      m_SeriesSince = now;
      m_HasChanged = false;
    }
    // A press somewhere else is deliberate, so it ends the waiting time.
    if (AreApart(touch.Position, m_Place, FingertipMillimetres)) m_OffUntil = 0;
    m_Place = touch.Position;
    m_Under = FindTapped();
    finger.Event = PointerEvent();
    finger.Event.FingerId = touch.FingerId;
    finger.Event.PressPosition = touch.Position;
    finger.PressedAt = touch.Time;
    finger.IsDown = true;
  }
  // Ignores fingers whose press was not seen or that have been released already.
  if (!finger.IsDown) return;
  finger.Event.Position = touch.Position;
  finger.Event.Delta = touch.Delta;
  finger.Event.Time = touch.Time;
  // Must come before Press, which looks for its targets from the hit object. A taken touch can
  // only hit canvases on the screen.
  MoveTo(finger, touch.IsTaken ? FindScreenHit(touch.Position) : FindHit(touch.Position));
  if (touch.Phase == TouchPhase::Began) Press(finger);
  const bool isTap = touch.Time < finger.PressedAt + SecondsOfTap &&
                     !AreApart(touch.Position, finger.Event.PressPosition, DragMillimetres);
  if (touch.IsTaken && !isTap) finger.ClickTarget = nullptr;
  // The last touch of a finger may have moved too, so it is also checked for a drag.
  if (touch.Phase == TouchPhase::Moved || HasEnded(touch.Phase)) Drag(finger);
  if (HasEnded(touch.Phase)) Release(finger, touch.Phase == TouchPhase::Cancelled);
}

void Pointers::Press(Finger& finger) {
  PointerEvent& event = finger.Event;
  // The targets are found separately, so a button can take the press while the list around it
  // takes the drag.
  event.Pressed = FindTarget(event.Hit, HookPointerDown | HookPointerUp);
  event.Dragged = FindTarget(event.Hit, HookDrag);
  if (Time::UnscaledNow() >= m_OffUntil) {
    finger.ClickTarget = FindTarget(event.Hit, HookPointerClick);
    m_Clicked = m_Under;
  } else {
    finger.ClickTarget = nullptr;
    // Tapping on nothing, or again on the object clicked last, starts the waiting time anew. The
    // press itself is still reported below.
    if (!m_Under || m_Under == m_Clicked) m_OffUntil = Time::UnscaledNow() + SecondsToLook;
  }
  Send(event.Pressed, HookPointerDown, &Component::OnPointerDown, event);
}

void Pointers::Drag(Finger& finger) {
  PointerEvent& event = finger.Event;
  if (!event.Dragged || event.Delta == Vector2()) return;
  if (!event.IsDragging) {
    if (!AreApart(event.Position, event.PressPosition, DragMillimetres)) return;
    event.IsDragging = true;
    Send(event.Dragged, HookDrag, &Component::OnDragBegin, event);
    if (!(event.Pressed == event.Dragged)) {
      // The drag belongs to another object, so the pressed one is let go and cannot be clicked any
      // more. Clearing Pressed first keeps Release from sending a second OnPointerUp.
      const Ref<Object> pressed = std::exchange(event.Pressed, nullptr);
      finger.ClickTarget = nullptr;
      Send(pressed, HookPointerUp, &Component::OnPointerUp, event);
    }
  }
  Send(event.Dragged, HookDrag, &Component::OnDrag, event);
}

void Pointers::Release(Finger& finger, bool isCancelled) {
  PointerEvent& event = finger.Event;
  finger.IsDown = false;
  event.IsCancelled = isCancelled;
  const Ref<Object> clicked = std::exchange(finger.ClickTarget, nullptr);
  // Both targets are looked up before OnPointerUp is sent, because its handlers may change what is
  // there.
  const Ref<Object> under = FindTarget(event.Hit, HookPointerClick);
  const Ref<Object> dropTarget = event.IsDragging ? FindTarget(event.Hit, HookDrop) : nullptr;
  Send(event.Pressed, HookPointerUp, &Component::OnPointerUp, event);
  if (!isCancelled) {
    // Counts as a click only if the finger leaves the same object that it pressed.
    if (clicked && clicked == under) {
      // When several fingers are down, the first click takes the chance from the others.
      for (Finger& other : m_Fingers) other.ClickTarget = nullptr;
      // Set only while the click handlers run. It tells them whether something new has appeared
      // during this series of taps.
      m_IsHurried = m_HasChanged;
      Send(clicked, HookPointerClick, &Component::OnPointerClick, event);
      m_IsHurried = false;
    }
    Send(dropTarget, HookDrop, &Component::OnDrop, event);
  }
  // Also sent after a cancelled touch, so that every OnDragBegin is followed by an end. Only the
  // click and the drop are left out then.
  if (event.IsDragging) Send(event.Dragged, HookDrag, &Component::OnDragEnd, event);
  event.IsDragging = false;
  event.Pressed = event.Dragged = nullptr;
  MoveTo(finger, nullptr);
}

void Pointers::MoveTo(Finger& finger, const Ref<Object>& hit) {
  // If both are null, objects may still be in the list, such as the parents of a hit object that
  // has been destroyed. They must still get their exit event.
  if (finger.Event.Hit == hit && (hit || finger.Entered.empty())) return;
  finger.Event.Hit = hit;
  const RectTransform* rect = hit ? FindRect(*hit) : nullptr;
  const Ref<Canvas> canvas = rect != nullptr ? rect->GetCanvas() : nullptr;
  const bool isOverlay = canvas && canvas->Mode == CanvasMode::Overlay;
  finger.Event.Camera = hit && !isOverlay ? Camera::Main() : nullptr;
  // First the objects that the finger has left, from the innermost outwards, and then those that it
  // has entered.
  std::vector<Ref<Object>> before;
  before.swap(finger.Entered);
  for (Ref<Object> object = hit; object; object = object->Parent()) {
    finger.Entered.push_back(object);
  }
  // A copy, because the handlers called below may lead to changes of the finger's list.
  const std::vector<Ref<Object>> now = finger.Entered;
  const auto isIn = [](const std::vector<Ref<Object>>& list, const Ref<Object>& object) {
    return std::find(list.begin(), list.end(), object) != list.end();
  };
  for (const Ref<Object>& object : before) {
    // When the finger goes from one child to another, their common parent is in both lists and
    // gets neither event.
    if (object && !isIn(now, object)) {
      Send(object, HookPointerExit, &Component::OnPointerExit, finger.Event);
    }
  }
  for (const Ref<Object>& object : now) {
    if (object && !isIn(before, object)) {
      Send(object, HookPointerEnter, &Component::OnPointerEnter, finger.Event);
    }
  }
}

void Pointers::TurnWheel(float steps) {
  PointerEvent event;
  event.Position = event.PressPosition = Input::Current().PointerPosition();
  event.WheelSteps = steps;
  event.Hit = FindHit(event.Position);
  // The wheel belongs to no finger, so it uses an event of its own and leaves the state of the
  // fingers alone.
  Send(FindTarget(event.Hit, HookWheel), HookWheel, &Component::OnWheel, event);
}

Pointers::Finger& Pointers::FingerOf(int id) {
  const auto known = std::find_if(m_Fingers.begin(), m_Fingers.end(), [&](const Finger& finger) {
    return finger.Event.FingerId == id;
  });
  if (known != m_Fingers.end()) return *known;
  // An unknown finger gets a new entry, which is found again by its id.
  m_Fingers.emplace_back();
  m_Fingers.back().Event.FingerId = id;
  return m_Fingers.back();
}

}  // namespace engine
