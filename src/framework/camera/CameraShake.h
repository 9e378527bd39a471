#pragma once

#include <optional>

#include "engine/graphics/Camera.h"
#include "engine/math/AnimationCurve.h"
#include "engine/reflect/Fields.h"
#include "framework/core/ZarnSingleton.h"

namespace framework {

// Shakes one camera for a moment. Afterwards it stands where it stood, unless the offsets add up on
// purpose (deltaMovement off).
class CameraShake : public ZarnSingleton<CameraShake> {
 public:
  engine::Ref<engine::Camera> m_Camera;
  engine::Vector3 m_Amount{0.1f, 0.1f, 0};  // sideways, up, and degrees of the field of view
  float m_Duration = 0.1f;
  float m_Speed = 5;
  engine::AnimationCurve m_Curve = engine::AnimationCurve::EaseInOut(0, 1, 1, 0);
  bool m_DeltaMovement = true;
  FIELDS(m_Camera, m_Amount, m_Duration, m_Speed, m_DeltaMovement)

  // It is always the own camera that shakes, whichever is named.
  void ShakeOnce(float duration, float speed, std::optional<engine::Vector3> amount = std::nullopt,
                 engine::Ref<engine::Camera> camera = nullptr, bool deltaMovement = true,
                 std::optional<engine::AnimationCurve> curve = std::nullopt);
  // One that comes while another runs begins anew.
  void Shake();
  void ResetCam();

 private:
  engine::Routine RunShake();

  float m_Time = 0;
  engine::Vector3 m_LastPosition;
  float m_LastFoV = 0;
  engine::RoutineHandle m_RunShakeRoutine;
};

}  // namespace framework
