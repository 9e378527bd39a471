/*
 * Averages the frame rate over each second, stores it in a buffer by second, and passes the buffer
 * to the callback about every five seconds.
 */
#include "framework/debug/FpsTracker.h"

#include <algorithm>

#include "engine/math/Mathf.h"

namespace framework {

void FpsTracker::Track(float deltaTime) {
  // Written as a negation so that NaN is rejected along with zero and negative times.
  if (!m_ReportCallback || !(deltaTime > 0)) return;
  constexpr float period = 5;
  // A stall may be longer than the whole period.
  const int second = std::min(int(m_AccumulatedDeltaTimeReport), int(m_FpsBuffer.size()) - 1);
  m_AccumulatedDeltaTimeFps += deltaTime;
  m_AccumulatedDeltaTimeReport += deltaTime;
  // Running mean: 50 followed by 100 gives (100 + 50 * 1) / 2 = 75.
  m_AverageFPS = (1 / deltaTime + m_AverageFPS * float(m_SampleCount)) / float(m_SampleCount + 1);
  ++m_SampleCount;
  if (m_AccumulatedDeltaTimeFps >= 1) {
    m_FpsBuffer[std::size_t(second)] = int32_t(engine::RoundHalfEven(m_AverageFPS));
    m_AverageFPS = 0;
    m_SampleCount = 0;
    m_AccumulatedDeltaTimeFps -= 1;
  }
  if (m_AccumulatedDeltaTimeReport >= period) {
    m_ReportCallback(m_FpsBuffer);
    m_AccumulatedDeltaTimeReport -= period;
  }
}

}  // namespace framework
