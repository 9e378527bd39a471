#include "framework/camera/CameraShake.h"

#include "engine/math/Noise.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace framework {

REGISTER_CLASS(CameraShake, "Zarn.Core.Camera.CameraShake");

using engine::Noise;
using engine::Vector3;

void CameraShake::ShakeOnce(float duration, float speed, std::optional<Vector3> amount,
                            engine::Ref<engine::Camera>, bool deltaMovement,
                            std::optional<engine::AnimationCurve> curve) {
  const VornSettingLocalCache* settings = Settings();
  if (settings != nullptr && !settings->Data.CameraShake) return;
  m_Duration = duration;
  m_Speed = speed;
  if (amount) m_Amount = *amount;
  if (curve) m_Curve = *curve;
  m_DeltaMovement = deltaMovement;
  Shake();
}

void CameraShake::Shake() {
  ResetCam();
  m_Time = m_Duration;
  if (!m_RunShakeRoutine.IsRunning()) m_RunShakeRoutine = StartRoutine(RunShake());
}

void CameraShake::ResetCam() {
  if (m_Camera) {
    if (m_DeltaMovement) m_Camera->GetObject().Move(-m_LastPosition);
    m_Camera->FieldOfView -= m_LastFoV;
  }
  m_LastPosition = {};
  m_LastFoV = 0;
}

// The camera also follows somebody in fixed steps, and glides from one to the next. It would
// stutter if it were moved in between.
engine::Routine CameraShake::RunShake() {
  co_await engine::FixedStep();
  while (m_Time > 0 && m_Camera) {
    m_Time -= engine::Time::Delta();
    const float strength = m_Curve.Evaluate(1 - m_Time / m_Duration);
    const float b = m_Time * m_Speed, c = 2 * b;
    const Vector3 offset = GetObject().Right() * ((Noise(b, c) - 0.5f) * m_Amount.x * strength) +
                           GetObject().Up() * ((Noise(c, b) - 0.5f) * m_Amount.y * strength);
    const float fieldOfView = strength * (Noise(c, c) - 0.5f) * m_Amount.z;
    m_Camera->FieldOfView += fieldOfView - m_LastFoV;
    m_Camera->GetObject().Move(m_DeltaMovement ? offset - m_LastPosition : offset);
    m_LastPosition = offset;
    m_LastFoV = fieldOfView;
    co_await engine::FixedStep();
  }
  ResetCam();
}

}  // namespace framework
