#pragma once

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Camera;
}

namespace presentation {

// A second camera for close-ups. It moves smoothly from the main camera and back.
class MainCameraFocusTarget : public engine::Component {
 public:
  void SetTarget(engine::Ref<engine::Object> target) { m_Target = target; }
  engine::Ref<engine::Object> CamaraTarget() const { return m_Target; }

  void Focus();
  // Puts the camera at `obj`, looking at `trans`.
  void UnrotateFocus(const engine::Object& obj, const engine::Object& trans);
  void Unfocus();

  void OnFixedStep() override;

  FIELDS(m_Target, m_FollowingCamera, m_ForcusPosition, m_FocusRotationX, m_UnfocusRotationX,
         m_FocusfieldOfView, m_UnFocusfieldOfView, m_Camera, m_DefineTime, m_Speed)

 private:
  enum class FocusState { None, Focus, Unfocus };

  const engine::Object& MainCamera();
  void Begin(const engine::Vector3& from, const engine::Vector3& goal);

  engine::Ref<engine::Object> m_Target;
  engine::Ref<engine::Object> m_FollowingCamera;
  FocusState m_FocusState = FocusState::Unfocus;
  engine::Vector3 m_CameraPositionTarget;
  engine::Vector3 m_ForcusPosition{0, 1, -3};  // offset from the target
  float m_FocusRotationX = 0;                  // all angles and fields of view are in degrees
  float m_UnfocusRotationX = 45;
  float m_FocusfieldOfView = 35;
  float m_UnFocusfieldOfView = 45;
  engine::Ref<engine::Camera> m_Camera;
  float m_Time = 0;  // remaining seconds of the movement
  float m_DefineTime = 1;
  float m_Speed = 1;
};

}  // namespace presentation
