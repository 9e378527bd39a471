#pragma once

#include <array>
#include <functional>

namespace framework {

// Measures the frame rate of each second and reports five values every five seconds.
class FpsTracker {
 public:
  using Rates = std::array<int32_t, 5>;

  void Initialize(std::function<void(const Rates&)> reportCallback) {
    m_ReportCallback = std::move(reportCallback);
  }
  // Call this with the duration of each frame. It does nothing before Initialize.
  void Track(float deltaTime);

 private:
  std::function<void(const Rates&)> m_ReportCallback;
  Rates m_FpsBuffer{};
  float m_AverageFPS = 0;
  int m_SampleCount = 0;
  float m_AccumulatedDeltaTimeFps = 0;
  float m_AccumulatedDeltaTimeReport = 0;
};

}  // namespace framework
