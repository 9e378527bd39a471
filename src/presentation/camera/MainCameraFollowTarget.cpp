/*
 * Moves the camera's object in one of two ways, chosen by IsFocus. While it is false, OnFixedStep
 * eases the object towards the target plus m_Zoom and towards the angles in m_Rotate, both of
 * which ZoomTo changes. The close-up methods call BeginFocus, which suspends following, and then
 * place or tween the same object. Unfocus tweens back and clears IsFocus at the end, so that
 * following and tweens do not pull at the camera together.
 */
#include "presentation/camera/MainCameraFollowTarget.h"

#include <cmath>

#include "engine/animation/Tween.h"
#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"

namespace presentation {

using engine::Tween;
using engine::Vector3;

REGISTER_CLASS(MainCameraFollowTarget, "Zarn.Vorn.Camera.MainCameraFollowTarget");

namespace {

constexpr float MoveSeconds = 0.5f;

}  // namespace

void MainCameraFollowTarget::OnCreate() {
  m_Zoom = Anchor;
  m_Rotate = GetObject().LocalEulerAngles();
  m_Camera = GetObject().GetComponent<engine::Camera>();
  // Read before a close-up can change it, because Unfocus restores this value.
  m_Fov = m_Camera->FieldOfView;
}

void MainCameraFollowTarget::OnFixedStep() {
  if (IsFocus) return;
  engine::Object& rig = GetObject();
  // With a step of 0.02 seconds and a speed of 10 the share is 0.2, so a distance of 5 metres
  // shrinks to 4 in one step.
  const float share = engine::Time::FixedDelta() * m_speed;
  // Each angle takes the short way. Otherwise the camera would spin from 359 degrees back to 0.
  const auto ease = [share](float from, float to) {
    return engine::Lerp(from, from + engine::DeltaAngle(from, to), share);
  };
  const Vector3 angles = rig.LocalEulerAngles();
  rig.SetLocalEulerAngles(
      {ease(angles.x, m_Rotate.x), ease(angles.y, m_Rotate.y), ease(angles.z, m_Rotate.z)});
  const Vector3 center = m_target ? m_target->Position() : Vector3::Zero;
  rig.SetPosition(Lerp(rig.Position(), m_Zoom + center, share));
  if (m_AudioListenerObject) m_AudioListenerObject->SetPosition(m_target ? center : rig.Position());
}

void MainCameraFollowTarget::ChangeTarget(engine::Ref<engine::Object> target, bool setPosition) {
  m_target = target;
  if (!target) return;
  // Skips the easing, so the camera does not glide across the map to a distant target.
  if (setPosition) GetObject().SetPosition(m_Zoom + target->Position());
  if (m_AudioListenerObject) m_AudioListenerObject->SetPosition(target->Position());
}

void MainCameraFollowTarget::ZoomTo(float positionRatio, float rotationRatio) {
  m_ZoomPositionRatio = positionRatio;
  m_ZoomRotationRatio = rotationRatio;
  // The ratio is not clamped. With heights of 10 and 20 for the two ends, 1.5 gives 25.
  m_Zoom = ZoomMin + (ZoomMax - ZoomMin) * positionRatio;
  m_Zoom.x = 0;
  m_Rotate.x = engine::LerpUnclamped(RotationMin, RotationMax, rotationRatio);
}

void MainCameraFollowTarget::SetZoomMax(float x, float y, float z) {
  ZoomMax = {x, y, z};
  // Applies the stored ratios again, so the new maximum takes effect without another zoom.
  ZoomTo(m_ZoomPositionRatio, m_ZoomRotationRatio);
}

// Stops a return that is still running, because it would end the new close-up.
void MainCameraFollowTarget::BeginFocus() {
  Tween::StopAll(&GetObject());
  IsFocus = true;
}

Vector3 MainCameraFollowTarget::CloseUpPoint() const {
  return m_target->Position() + m_target->Forward() * FocusPositionDistance +
         Vector3::Up * FocusPositionHeight;
}

void MainCameraFollowTarget::Focus(float PaddingRotationX, float PaddingRotationY) {
  // Tested before BeginFocus, so that a refused call leaves the camera following.
  if (!GetObject().IsActiveInScene() || !m_target) return;
  const float halfWidth = m_Camera->HalfView(FocusFov).x;
  // A padding of 0.5 gives a yaw of 0 and keeps the target in the middle. A padding of 0 turns the
  // camera by half of its horizontal view, which puts the target at the edge.
  const float yaw = std::atan(2 * (0.5f - PaddingRotationY) * halfWidth) * engine::Rad2Deg;
  BeginFocus();
  const Vector3 facing = m_target->EulerAngles();
  Tween::Move(&GetObject(), CloseUpPoint(), MoveSeconds);
  // The close-up point lies in front of the target, so the camera has to turn by 180 degrees to
  // look back at it.
  Tween::Turn(&GetObject(), {PaddingRotationX, facing.y + 180 + yaw, facing.z}, MoveSeconds);
  Tween::Number(m_Camera, m_Camera->FieldOfView, FocusFov, MoveSeconds);
}

void MainCameraFollowTarget::UnrotateFocus(engine::Ref<engine::Object> pos) {
  if (!GetObject().IsActiveInScene() || (!pos && !m_target)) return;
  BeginFocus();
  Tween::Move(&GetObject(), pos ? pos->Position() : CloseUpPoint(), MoveSeconds);
  Tween::Turn(&GetObject(), pos ? pos->EulerAngles() : m_target->EulerAngles() + Vector3(0, 190, 0),
              MoveSeconds);
}

void MainCameraFollowTarget::FixedFocus(const Vector3& position, const Vector3& rotation) {
  BeginFocus();
  Tween::Move(&GetObject(), position, MoveSeconds);
  Tween::TurnLocal(&GetObject(), rotation, MoveSeconds);
}

void MainCameraFollowTarget::GachaSequence(const Vector3& position, const Vector3& rotation,
                                           bool isWarp) {
  BeginFocus();
  const engine::Ref<engine::Object> rig = &GetObject();
  if (isWarp) {
    rig->SetPosition(position);
    rig->SetEulerAngles(rotation);
  } else {
    Tween::MoveLocal(rig, position, MoveSeconds);
    Tween::TurnLocal(rig, rotation, MoveSeconds);
  }
  // With the default times the camera tilts up from 1.8 to 2.3 seconds, waits 2.5 seconds and is
  // back at 5.3. Keep gachaRollupDelay longer than MoveSeconds, or this turn overlaps the one that
  // starts the close-up.
  Tween::TurnLocal(rig, {-85, rotation.y, rotation.z}, gachaRollupTime)
      .Ease(engine::Easing::EaseOutCubic)
      .Delay(gachaRollupDelay)
      .Then(Tween::TurnLocal(rig, rotation, gachaReturnTime).Delay(gachaReturnDelay));
}

void MainCameraFollowTarget::Unfocus() {
  Tween::StopAll(&GetObject());
  // An inactive camera gets its field of view at once. Position and angles are left to
  // OnFixedStep, which follows again as IsFocus is cleared.
  if (!GetObject().IsActiveInScene()) {
    m_Camera->FieldOfView = m_Fov;
    IsFocus = false;
  } else {
    if (m_target) Tween::Move(&GetObject(), m_Zoom + m_target->Position(), MoveSeconds);
    Tween::TurnLocal(&GetObject(), m_Rotate, MoveSeconds);
    Tween::Number(m_Camera, m_Camera->FieldOfView, m_Fov, MoveSeconds)
        .OnDone([self = engine::Ref(this)] {
          // The camera may be destroyed before the tween ends.
          if (self) self->IsFocus = false;
        });
  }
  // Listeners are told when the return starts, so IsFocus can still be set when they run.
  OnUnfocus();
}

void MainCameraFollowTarget::ShowLayer(const std::vector<std::string>& layers) {
  for (const std::string& layer : layers) m_Camera->ShowLayer(layer);
}

void MainCameraFollowTarget::HideLayer(const std::vector<std::string>& layers) {
  for (const std::string& layer : layers) m_Camera->HideLayer(layer);
}

}  // namespace presentation
