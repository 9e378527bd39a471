/*
 * Counts frames until more than one second has passed and then reports the rate.
 */
#include "framework/debug/FPS.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(FPS, "Zarn.Vorn.Debug.FPS");

void FPS::Clear() {
  if (OnFpsUpdate.IsEmpty()) GetObject().Destroy();
}

void FPS::OnUpdate() {
  constexpr double period = 1;
  ++m_FrameCount;
  m_DeltaTime += engine::Time::Delta();
  if (m_DeltaTime <= period) return;
  // Divides by the real time: 61 frames in 1.01 seconds give 60. The excess of 0.01 counts towards
  // the next period.
  const int32_t rate = int32_t(m_FrameCount / m_DeltaTime);
  m_DeltaTime -= period;
  m_FrameCount = 0;
  OnFpsUpdate(rate);
}

}  // namespace framework
