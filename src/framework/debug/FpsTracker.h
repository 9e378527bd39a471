#pragma once

#include <array>
#include <functional>

namespace framework {

// The frame rates of five seconds, one number a second, handed over when they are complete.
class FpsTracker {
 public:
  using Rates = std::array<int32_t, 5>;

  void Initialize(std::function<void(const Rates&)> reportCallback) {
    m_ReportCallback = std::move(reportCallback);
  }
  // With the length of each frame. Counts nothing before there is somebody to report to.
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
