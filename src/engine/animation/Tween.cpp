#include "engine/animation/Tween.h"

#include <limits>

#include "engine/animation/TweenRunner.h"

namespace engine {
namespace {

Object& AsObject(Tracked& target) {
  return static_cast<Object&>(target);
}

constexpr TweenProperty Position = {
    [](Tracked& target) { return AsObject(target).Position(); },
    [](Tracked& target, const Vector3& value) { AsObject(target).SetPosition(value); }};
constexpr TweenProperty LocalPosition = {
    [](Tracked& target) { return AsObject(target).LocalPosition(); },
    [](Tracked& target, const Vector3& value) { AsObject(target).SetLocalPosition(value); }};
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

Tween Start(Ref<Object> object, const TweenProperty& property, const Vector3& to, float seconds) {
  return TweenRunner::Current().Add({.Target = object,
                                     .Body = object.Get(),
                                     .Property = &property,
                                     .To = to,
                                     .Seconds = seconds});
}

// The object that a component stands on, or the target itself.
const Tracked* BodyOf(const Ref<Tracked>& target) {
  const Ref<Component> component = target.As<Component>();
  return component ? &component->GetObject() : target.Get();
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

Tween Tween::Number(Ref<Tracked> owner, float& number, float to, float seconds) {
  return TweenRunner::Current().Add({.Target = owner,
                                     .Body = BodyOf(owner),
                                     .Number = &number,
                                     .To = {to, 0, 0},
                                     .Seconds = seconds});
}

Tween Tween::Value(Ref<Tracked> owner, float from, float to, float seconds,
                   std::function<void(float)> set) {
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

Tween& Tween::Relative() {
  if (TweenRunner::Run* run = TweenRunner::Current().Find(*this)) run->IsRelative = true;
  return *this;
}

Tween& Tween::Reversed() {
  TweenRunner::Run* run = TweenRunner::Current().Find(*this);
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
  if (run == nullptr || follower == nullptr) return next;
  run->Next = next;
  follower->Since = std::numeric_limits<double>::infinity();
  return next;
}

bool Tween::IsDone() const {
  return TweenRunner::Current().Find(*this) == nullptr;
}

void Tween::Stop() {
  TweenRunner::Current().Stop(*this);
}

void Tween::StopAll(Ref<Tracked> target) {
  if (target) TweenRunner::Current().StopAll(*target);
}

}  // namespace engine
