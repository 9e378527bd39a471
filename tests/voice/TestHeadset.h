#pragma once

#include <atomic>
#include <cmath>
#include <numbers>

#include "../../voice/Headset.h"

namespace voice {

// Lets a test control and observe a headset from any thread.
struct Ears {
  static constexpr double Pitch = 500;  // a whole number of waves in each frame

  std::atomic<int> FramesToRecord = 0;
  std::atomic<int> FramesToPlay = 0;
  std::atomic<bool> IsMicrophoneOpen = false;
  std::atomic<double> LoudestTone = 0;  // of all frames that were played; the recorded tone has 1

  void Tick() {
    if (IsMicrophoneOpen) ++FramesToRecord;
    ++FramesToPlay;
  }
};

// Records a steady tone and listens for the same tone. It processes one frame per tick.
class TestHeadset : public Headset {
 public:
  explicit TestHeadset(Ears& ears) : m_Ears(ears) {}
  ~TestHeadset() override { m_Ears.IsMicrophoneOpen = false; }

  void SetMicrophoneOpen(bool isOpen) override { m_Ears.IsMicrophoneOpen = isOpen; }
  bool Record(Samples& frame) override {
    if (m_Ears.FramesToRecord == 0) return false;
    for (int i = 0; i < FrameSamples; ++i) frame[i] = int16_t(Amplitude * std::sin(Angle(i)));
    --m_Ears.FramesToRecord;
    return true;
  }
  bool HasRoom() override { return m_Ears.FramesToPlay > 0; }
  void Play(const Samples& frame) override {
    double sine = 0;
    double cosine = 0;
    for (int i = 0; i < FrameSamples; ++i) {
      sine += frame[i] * std::sin(Angle(i));
      cosine += frame[i] * std::cos(Angle(i));
    }
    const double tone = 2 * std::hypot(sine, cosine) / FrameSamples / Amplitude;
    if (tone > m_Ears.LoudestTone) m_Ears.LoudestTone = tone;
    --m_Ears.FramesToPlay;
  }

 private:
  static constexpr double Amplitude = 8000;
  static double Angle(int sample) {
    return 2 * std::numbers::pi * Ears::Pitch * sample / SampleRate;
  }

  Ears& m_Ears;
};

}  // namespace voice
