#pragma once

#include <array>
#include <cstdint>
#include <memory>

namespace voice {

inline constexpr int SampleRate = 48000;
inline constexpr int FrameSamples = SampleRate / 50;  // 20 ms, mono
using Samples = std::array<int16_t, FrameSamples>;

// A microphone and a speaker. Their clocks pace the client: it sends a frame when one has been
// recorded, and mixes one when the speaker has room. Neither operation waits.
class Headset {
 public:
  // The system's default devices. One that is missing records nothing, or never has room.
  static std::unique_ptr<Headset> OpenDefault();
  virtual ~Headset() = default;

  // The microphone starts closed. Closing it gives the device back and drops what it has recorded.
  virtual void SetMicrophoneOpen(bool isOpen) = 0;
  // False while no whole frame has been recorded.
  virtual bool Record(Samples& frame) = 0;
  virtual bool HasRoom() = 0;
  virtual void Play(const Samples& frame) = 0;
};

}  // namespace voice
