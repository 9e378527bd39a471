#pragma once

#include <optional>

#include "engine/graphics/Camera.h"
#include "engine/math/AnimationCurve.h"
#include "engine/reflect/Fields.h"
#include "framework/core/ZarnSingleton.h"

namespace framework {

// Shakes one camera briefly and returns it to its position, unless the settings forbid it. With
// deltaMovement off, the offsets accumulate instead.
class CameraShake : public ZarnSingleton<CameraShake> {
 public:
  engine::Ref<engine::Camera> m_Camera;
  // The x and y values move the camera; z changes its field of view, in degrees.
  engine::Vector3 m_Amount{0.1f, 0.1f, 0};
  float m_Duration = 0.1f;
  float m_Speed = 5;
  engine::AnimationCurve m_Curve = engine::AnimationCurve::EaseInOut(0, 1, 1, 0);
  bool m_DeltaMovement = true;
  FIELDS(m_Camera, m_Amount, m_Duration, m_Speed, m_DeltaMovement)

  // This always shakes the component's own camera and ignores the camera argument.
  void ShakeOnce(float duration, float speed, std::optional<engine::Vector3> amount = std::nullopt,
                 engine::Ref<engine::Camera> camera = nullptr, bool deltaMovement = true,
                 std::optional<engine::AnimationCurve> curve = std::nullopt);
  // Restarts the shake if one is running.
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
