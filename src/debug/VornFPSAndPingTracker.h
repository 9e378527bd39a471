#pragma once

#include "engine/core/Component.h"
#include "net/transport/ZarnUdpRakNetClientModule.h"

namespace debug {

// Measures the minimum, maximum and average of frame rate and ping.
class VornFPSAndPingTracker : public engine::Component {
 public:
  struct Range {
    float Min = 0;
    float Max = 0;
    float Average = 0;
  };
  Range Fps;
  Range Ping;  // milliseconds
  int32_t SampleCount = 0;

  void StartTracking(float trackPeriod, engine::Ref<net::ZarnUdpRakNetClientModule> module,
                     int channel);
  // One more sample is taken at the end of the current interval.
  void StopTracking() { m_Tracking = false; }

 private:
  engine::Routine Track(float trackPeriod, engine::Ref<net::ZarnUdpRakNetClientModule> module,
                        int channel);
  void Add(Range& range, float value) const;

  bool m_Tracking = false;
  engine::RoutineHandle m_Sampling;
};

}  // namespace debug
