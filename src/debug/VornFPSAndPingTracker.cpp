/*
 * Samples frame rate and ping in a routine and folds each value into running figures, so that no
 * samples are stored. StartTracking begins a new series, while StopTracking only clears a flag
 * that the routine reads after its next sample.
 */
#include "debug/VornFPSAndPingTracker.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace debug {

REGISTER_CLASS(VornFPSAndPingTracker, "Zarn.Vorn.Debug.VornFPSAndPingTracker");

void VornFPSAndPingTracker::StartTracking(float trackPeriod,
                                          engine::Ref<net::ZarnUdpRakNetClientModule> module,
                                          int channel) {
  m_Tracking = true;
  SampleCount = 0;
  // Otherwise a routine still asleep after StopTracking would wake to find m_Tracking true again,
  // and sample beside the new one.
  m_Sampling.Stop();
  m_Sampling = StartRoutine(Track(trackPeriod, module, channel));
}

engine::Routine VornFPSAndPingTracker::Track(float trackPeriod,
                                             engine::Ref<net::ZarnUdpRakNetClientModule> module,
                                             int channel) {
  while (true) {
    const float seconds = engine::Time::Delta();
    Add(Fps, seconds > 0 ? 1 / seconds : 0);
    Add(Ping, float(module->GetPing(channel)));
    // Must follow both calls of Add, which need the number of earlier samples.
    ++SampleCount;
    if (!m_Tracking) co_return;
    co_await engine::Seconds(trackPeriod);
  }
}

void VornFPSAndPingTracker::Add(Range& range, float value) const {
  if (SampleCount == 0) {
    range = {value, value, value};
    return;
  }
  range.Min = std::min(range.Min, value);
  range.Max = std::max(range.Max, value);
  // With an average of 40 from 2 samples, a value of 70 gives (70 + 40 * 2) / 3 = 50.
  range.Average = (value + range.Average * float(SampleCount)) / float(SampleCount + 1);
}

}  // namespace debug
