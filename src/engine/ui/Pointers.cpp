#include "engine/ui/Pointers.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/EventTrigger.h"
#include "engine/ui/KeyFinger.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/SeenFirst.h"

namespace engine {
namespace {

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

Ref<Object> FindTouched(const Ref<Object>& hit) {
  return FindTarget(hit, HookPointerDown | HookPointerUp | HookPointerClick);
}

void Send(const Ref<Object>& target, uint32_t hook, Pointers::Hook call, PointerEvent& event) {
  if (!target) return;
  // A copy, because a handler may change the components or destroy the object.
  for (const Ref<Component>& component : target->GetComponents<Component>()) {
    if (component && Wants(*component, hook)) Guard([&] { ((*component).*call)(event); });
  }
}

constexpr double SecondsBetweenQuickTaps = 0.28;
// Whoever taps sooner than this after a change has decided it before.
constexpr double SecondsToReact = 0.15;
// Whoever pauses for longer than this decides anew what he taps.
constexpr double SecondsBetweenTaps = 0.6;

// Whether this was too short ago for the player to have looked since then.
bool IsRecent(double time) {
  return time >= 0 && Time::UnscaledNow() < time + Pointers::SecondsToLook;
}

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
  for (std::size_t i = canvases.size(); i-- > 0;) canvases[i]->AddHits(screenPoint, hits);
}

Ref<Object> Pointers::FindHit(Vector2 screenPoint) {
  FindHits(screenPoint, m_Hits);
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

void Pointers::LetLook() {
  m_LookedAt = Time::UnscaledNow();
  for (Finger& finger : m_Fingers) finger.IsTooSoon = true;
}

void Pointers::NoteNewMeaning(const Object& changed) {
  if (!m_Touched || !m_Touched->IsBelow(changed)) return;
  m_Touched = m_Under = nullptr;
  for (Finger& finger : m_Fingers) finger.IsTooSoon = true;
}

bool Pointers::IsTooSoon(Vector2 screenPoint) {
  const Ref<Object> target = FindTouched(FindHit(screenPoint));
  return (IsSamePlace(screenPoint) && MustLook(target)) || ShownAt(screenPoint, target) >= 0;
}

bool Pointers::IsSamePlace(Vector2 screenPoint) const {
  return Distance(screenPoint, m_TouchedPoint) < float(2 * DragThreshold);
}

bool Pointers::IsQuickTap() const {
  return Time::UnscaledNow() < m_TouchedAt + SecondsBetweenQuickTaps;
}

bool Pointers::MustLook(const Ref<Object>& target) const {
  const bool isPrompt = m_LookedAt < m_TappingSince + SecondsBetweenQuickTaps ||
                        Time::UnscaledNow() >= m_LookedAt + SecondsToReact;
  const bool isMeant = target == m_Touched && isPrompt && !IsQuickTap();
  return IsRecent(m_LookedAt) && !isMeant;
}

double Pointers::ShownAt(Vector2 screenPoint, const Ref<Object>& target) const {
  if (!IsSamePlace(screenPoint)) return -1;
  const bool hasChanged = !(target == m_Touched) && m_ChangedAt >= m_TouchedAt;
  const double shownAt = hasChanged ? m_ChangedAt : m_TouchedShownAt;
  const double now = Time::UnscaledNow();
  const bool goesOn = now < m_TouchedAt + SecondsBetweenTaps && now < shownAt + SecondsToInsist;
  return goesOn || IsRecent(shownAt) ? shownAt : -1;
}

void Pointers::Watch() {
  const Ref<Object> under = FindTouched(FindHit(m_TouchedPoint));
  if (under == m_Under) return;
  m_Under = under;
  m_ChangedAt = Time::UnscaledNow();
}

bool Pointers::IsOverControl() {
  const std::vector<Touch>& touches = Input::Current().Touches();
  const auto isOver = [this](Vector2 point) {
    FindHits(point, m_Hits);
    return !m_Hits.empty();
  };
  if (touches.empty()) return isOver(Input::Current().PointerPosition());
  return std::any_of(touches.begin(), touches.end(),
                     [&](const Touch& touch) { return isOver(touch.Position); });
}

void Pointers::PassOn(const Component& from, uint32_t hook, Hook call, PointerEvent& event) {
  Send(FindTarget(from.GetObject().Parent(), hook), hook, call, event);
}

void Pointers::Update() {
  if (Time::UnscaledNow() < m_TouchedAt + SecondsToInsist) Watch();
  const Input& input = Input::Current();
  // Uses an index and a copy, because a handler may change the input.
  for (std::size_t i = 0; i < input.Touches().size(); ++i) Update(Touch(input.Touches()[i]));
  if (input.WheelSteps() != 0) TurnWheel(input.WheelSteps());
}

void Pointers::Update(const Touch& touch) {
  Finger& finger = FingerOf(touch.FingerId);
  if (touch.Phase == TouchPhase::Began) {
    const Ref<Object> target = FindTouched(FindHit(touch.Position));
    m_IsIgnoring =
        IsSamePlace(touch.Position) && (MustLook(target) || (m_IsIgnoring && IsQuickTap()));
    m_TouchedShownAt = ShownAt(touch.Position, target);
    if (!IsQuickTap()) m_TappingSince = Time::UnscaledNow();
    m_TouchedAt = Time::UnscaledNow();
    m_TouchedPoint = touch.Position;
    m_Touched = m_Under = target;
    if (m_IsIgnoring) return;
    finger.IsTooSoon = m_TouchedShownAt >= 0;
    finger.Event = PointerEvent();
    finger.Event.FingerId = touch.FingerId;
    finger.Event.PressPosition = touch.Position;
    finger.IsDown = true;
  }
  if (!finger.IsDown) return;
  m_WasTooSoon = finger.IsTooSoon;
  m_IsFromKey = touch.FingerId >= KeyboardFinger::FirstId;
  finger.Event.Position = touch.Position;
  finger.Event.Delta = touch.Delta;
  MoveTo(finger, FindHit(touch.Position));
  if (touch.Phase == TouchPhase::Began) Press(finger);
  if (touch.Phase == TouchPhase::Moved || HasEnded(touch.Phase)) Drag(finger);
  if (HasEnded(touch.Phase)) Release(finger, touch.Phase == TouchPhase::Cancelled);
  m_WasTooSoon = m_IsFromKey = false;
}

void Pointers::Press(Finger& finger) {
  PointerEvent& event = finger.Event;
  event.Pressed = FindTarget(event.Hit, HookPointerDown | HookPointerUp);
  event.Dragged = FindTarget(event.Hit, HookDrag);
  finger.ClickTarget = FindTarget(event.Hit, HookPointerClick);
  Send(event.Pressed, HookPointerDown, &Component::OnPointerDown, event);
}

void Pointers::Drag(Finger& finger) {
  PointerEvent& event = finger.Event;
  if (!event.Dragged || event.Delta == Vector2()) return;
  if (!event.IsDragging) {
    const float way = Distance(event.Position, event.PressPosition);
    if (way < float(DragThreshold)) return;
    event.IsDragging = true;
    Send(event.Dragged, HookDrag, &Component::OnDragBegin, event);
    if (!(event.Pressed == event.Dragged)) {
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
  const Ref<Object> clicked = std::exchange(finger.ClickTarget, nullptr);
  const Ref<Object> under = FindTarget(event.Hit, HookPointerClick);
  const Ref<Object> dropTarget = event.IsDragging ? FindTarget(event.Hit, HookDrop) : nullptr;
  Send(event.Pressed, HookPointerUp, &Component::OnPointerUp, event);
  if (!isCancelled) {
    const bool isUnseen = finger.IsTooSoon && clicked && clicked->GetComponent<SeenFirst>();
    if (clicked && clicked == under && !isUnseen) {
      Send(clicked, HookPointerClick, &Component::OnPointerClick, event);
    }
    Send(dropTarget, HookDrop, &Component::OnDrop, event);
  }
  if (event.IsDragging) Send(event.Dragged, HookDrag, &Component::OnDragEnd, event);
  event.IsDragging = false;
  event.Pressed = event.Dragged = nullptr;
  MoveTo(finger, nullptr);
}

void Pointers::MoveTo(Finger& finger, const Ref<Object>& hit) {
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
  const std::vector<Ref<Object>> now = finger.Entered;
  const auto isIn = [](const std::vector<Ref<Object>>& list, const Ref<Object>& object) {
    return std::find(list.begin(), list.end(), object) != list.end();
  };
  for (const Ref<Object>& object : before) {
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
  Send(FindTarget(event.Hit, HookWheel), HookWheel, &Component::OnWheel, event);
}

Pointers::Finger& Pointers::FingerOf(int id) {
  const auto known = std::find_if(m_Fingers.begin(), m_Fingers.end(), [&](const Finger& finger) {
    return finger.Event.FingerId == id;
  });
  if (known != m_Fingers.end()) return *known;
  m_Fingers.emplace_back();
  m_Fingers.back().Event.FingerId = id;
  return m_Fingers.back();
}

}  // namespace engine
