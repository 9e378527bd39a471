/*
 * Steers a second camera with a small state machine. The focus methods place it and set its goal
 * through Begin, Unfocus sets the goal back to the main camera, and OnFixedStep eases position,
 * pitch and field of view according to the state. Only the return is timed: when m_Time has run
 * out, the state becomes None and the camera object is switched off.
 */
#include "presentation/camera/MainCameraFocusTarget.h"

#include "engine/core/Time.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(MainCameraFocusTarget, "Zarn.Vorn.Camera.MainCameraFocusTarget");

const engine::Object& MainCameraFocusTarget::MainCamera() {
  if (!m_FollowingCamera) m_FollowingCamera = &engine::Camera::Main()->GetObject();
  return *m_FollowingCamera;
}

void MainCameraFocusTarget::Begin(const engine::Vector3& from, const engine::Vector3& goal) {
  m_Camera->GetObject().SetPlacement(from, MainCamera().Rotation());
  m_Camera->GetObject().SetActive(true);
  m_Time = m_DefineTime;
  m_CameraPositionTarget = goal;
}

void MainCameraFocusTarget::Focus() {
  if (!m_Target) return;
  // The offset is added along the world's axes, so the direction the target faces does not change
  // the goal.
  Begin(MainCamera().Position(), m_Target->Position() + m_ForcusPosition);
  m_FocusState = FocusState::Focus;
  m_Target->SetEulerAngles({0, 160, 0});
}

void MainCameraFocusTarget::UnrotateFocus(const engine::Object& obj, const engine::Object& trans) {
  Begin(obj.Position(), obj.Position());
  m_Camera->GetObject().LookAt(trans.Position());
}

void MainCameraFocusTarget::Unfocus() {
  // A repeated call must not restart the timer of a return that is already running.
  if (m_FocusState == FocusState::Unfocus) return;
  m_FocusState = FocusState::Unfocus;
  m_Time = m_DefineTime;
  m_CameraPositionTarget = MainCamera().Position();
}

void MainCameraFocusTarget::OnFixedStep() {
  if (m_FocusState == FocusState::None) return;
  const bool isFocus = m_FocusState == FocusState::Focus;
  // The share swings with the clock. With m_Speed 1 it is 0.25 at 2.25 seconds and 0.75 at 3.25
  // seconds.
  const float share = engine::PingPong(float(engine::Time::Now()) * m_Speed, 1);
  engine::Object& camera = m_Camera->GetObject();
  const auto pitch =
      engine::Quaternion::Euler({isFocus ? m_FocusRotationX : m_UnfocusRotationX, 0, 0});
  camera.SetPlacement(Lerp(camera.Position(), m_CameraPositionTarget, share),
                      Slerp(camera.Rotation(), pitch, share));
  m_Camera->FieldOfView = engine::Lerp(m_Camera->FieldOfView,
                                       isFocus ? m_FocusfieldOfView : m_UnFocusfieldOfView, share);
  m_Time -= engine::Time::FixedDelta();
  // A close-up stays until Unfocus. The initial state is Unfocus with no time left, so the first
  // step already switches the camera off.
  if (isFocus || m_Time > 0) return;
  m_FocusState = FocusState::None;
  camera.SetRotation(MainCamera().Rotation());
  camera.SetActive(false);
}

}  // namespace presentation
