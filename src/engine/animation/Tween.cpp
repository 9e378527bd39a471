/*
 * Builds tweens and hands them to the current TweenRunner, which owns and advances them. The
 * static functions describe the value to change in one of three ways: a property with a getter and
 * setter, a pointer to a number, or a function. The other functions look up the run by its handle
 * each time, so they do nothing once it has ended. Settings such as the easing and the delay are
 * written straight into the run after it has been added.
 */
#include "engine/animation/Tween.h"

#include <limits>

#include "engine/animation/TweenRunner.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"

namespace engine {
namespace {

// The cast is unchecked. It holds because the properties that use it are only started with a
// Ref<Object>.
Object& AsObject(Tracked& target) {
  return static_cast<Object&>(target);
}

constexpr TweenProperty Position = {
    [](Tracked& target) { return AsObject(target).Position(); },
    [](Tracked& target, const Vector3& value) { AsObject(target).SetPosition(value); }};
constexpr TweenProperty LocalPosition = {
    [](Tracked& target) { return AsObject(target).LocalPosition(); },
    [](Tracked& target, const Vector3& value) { AsObject(target).SetLocalPosition(value); }};
// The final true marks the value as angles, which makes TweenRunner::Begin aim for the nearest
// equal angle.
constexpr TweenProperty EulerAngles = {
    [](Tracked& target) { return AsObject(target).EulerAngles(); },
    [](Tracked& target, const Vector3& value) { AsObject(target).SetEulerAngles(value); }, true};
constexpr TweenProperty LocalEulerAngles = {
    [](Tracked& target) { return AsObject(target).LocalEulerAngles(); },
    [](Tracked& target, const Vector3& value) { AsObject(target).SetLocalEulerAngles(value); },
    true};
constexpr TweenProperty LocalScale = {
    [](Tracked& target) { return AsObject(target).LocalScale(); },
    [](Tracked& target, const Vector3& value) { AsObject(target).SetLocalScale(value); }};

RectTransform& AsRect(Tracked& target) {
  return static_cast<RectTransform&>(target);
}

constexpr TweenProperty Anchored = {
    [](Tracked& target) { return Vector3(AsRect(target).AnchoredPosition()); },
    [](Tracked& target, const Vector3& value) { AsRect(target).SetAnchoredPosition(value.XY()); }};
constexpr TweenProperty AnchoredX = {
    [](Tracked& target) { return Vector3(AsRect(target).AnchoredPosition().x, 0); },
    [](Tracked& target, const Vector3& value) {
      // Reads y anew for each write, so that something else can move the element vertically at the
      // same time.
      AsRect(target).SetAnchoredPosition({value.x, AsRect(target).AnchoredPosition().y});
    }};

// The object of a component, or the target itself.
const Tracked* BodyOf(const Ref<Tracked>& target) {
  // StopAll compares this address, so stopping an object also ends the tweens of its components.
  const Ref<Component> component = target.As<Component>();
  return component ? &component->GetObject() : target.Get();
}

// The run keeps the address of the property, so the property must outlive it. The constants above
// do, as they have static storage.
Tween Start(Ref<Tracked> target, const TweenProperty& property, const Vector3& to, float seconds) {
  return TweenRunner::Current().Add({.Target = target,
                                     .Body = BodyOf(target),
                                     .Property = &property,
                                     .To = to,
                                     .Seconds = seconds});
}

}  // namespace

Tween Tween::Move(Ref<Object> object, const Vector3& position, float seconds) {
  return Start(object, Position, position, seconds);
}

Tween Tween::MoveLocal(Ref<Object> object, const Vector3& position, float seconds) {
  return Start(object, LocalPosition, position, seconds);
}

Tween Tween::Turn(Ref<Object> object, const Vector3& degrees, float seconds) {
  return Start(object, EulerAngles, degrees, seconds);
}

Tween Tween::TurnLocal(Ref<Object> object, const Vector3& degrees, float seconds) {
  return Start(object, LocalEulerAngles, degrees, seconds);
}

Tween Tween::Scale(Ref<Object> object, const Vector3& scale, float seconds) {
  return Start(object, LocalScale, scale, seconds);
}

Tween Tween::MoveAnchored(Ref<RectTransform> element, Vector2 position, float seconds) {
  return Start(element, Anchored, Vector3(position), seconds);
}

Tween Tween::MoveAnchoredX(Ref<RectTransform> element, float x, float seconds) {
  return Start(element, AnchoredX, {x, 0}, seconds);
}

Tween Tween::Fade(Ref<Graphic> graphic, float alpha, float seconds) {
  // The null check comes first because the address of the member is taken here. The empty Tween
  // has serial 0, which Find never matches, so chained calls do nothing.
  return graphic ? Number(graphic, graphic->Color.a, alpha, seconds) : Tween();
}

Tween Tween::Fade(Ref<CanvasGroup> group, float alpha, float seconds) {
  return group ? Number(group, group->Alpha, alpha, seconds) : Tween();
}

// The run keeps a plain pointer to the number and checks only whether the owner still exists. The
// number must therefore live as long as the owner, as a direct member does.
Tween Tween::Number(Ref<Tracked> owner, float& number, float to, float seconds) {
  return TweenRunner::Current().Add({.Target = owner,
                                     .Body = BodyOf(owner),
                                     .Number = &number,
                                     .To = {to, 0, 0},
                                     .Seconds = seconds});
}

Tween Tween::Value(Ref<Tracked> owner, float from, float to, float seconds,
                   std::function<void(float)> set) {
  // From is given here because a function can only be set, not read. Begin leaves such runs as
  // they are.
  return TweenRunner::Current().Add({.Target = owner,
                                     .Body = BodyOf(owner),
                                     .Set = std::move(set),
                                     .From = {from, 0, 0},
                                     .To = {to, 0, 0},
                                     .Seconds = seconds});
}

Tween& Tween::Ease(Easing easing) {
  if (TweenRunner::Run* run = TweenRunner::Current().Find(*this)) run->Way = easing;
  return *this;
}

Tween& Tween::Delay(float seconds) {
  if (TweenRunner::Run* run = TweenRunner::Current().Find(*this)) run->Delay = seconds;
  return *this;
}

Tween& Tween::Reversed() {
  TweenRunner::Run* run = TweenRunner::Current().Find(*this);
  // Begins now instead of after the delay, so the far value shows while the delay passes. With an
  // alpha of 1, Fade to 0 and Reversed sets 0 at once and then rises to 1. The target is checked
  // because Begin reads from it.
  if (run != nullptr && run->Target) TweenRunner::Begin(*run, true);
  return *this;
}

Tween& Tween::OnDone(std::function<void()> call) {
  if (TweenRunner::Run* run = TweenRunner::Current().Find(*this)) run->Done = std::move(call);
  return *this;
}

Tween Tween::Then(Tween next) {
  TweenRunner& runner = TweenRunner::Current();
  TweenRunner::Run* run = runner.Find(*this);
  TweenRunner::Run* follower = runner.Find(next);
  // If either tween has ended, nothing is linked, and the next one keeps its own start time.
  if (run == nullptr || follower == nullptr) return next;
  run->Next = next;
  // An infinite start makes the elapsed time negative without end, so the follower waits until the
  // runner sets a real time.
  follower->Since = std::numeric_limits<double>::infinity();
  // Returning the follower makes a.Then(b).Then(c) attach c to b and not to a.
  return next;
}

bool Tween::IsDone() const {
  // Also true for a stopped tween and for an empty handle.
  return TweenRunner::Current().Find(*this) == nullptr;
}

void Tween::Stop() {
  TweenRunner::Current().Stop(*this);
}

void Tween::StopAll(Ref<Tracked> target) {
  if (target) TweenRunner::Current().StopAll(*target);
}

}  // namespace engine
