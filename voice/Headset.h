#pragma once

#include <array>
#include <cstdint>
#include <memory>

namespace voice {

inline constexpr int SampleRate = 48000;
inline constexpr int FrameSamples = SampleRate / 50;  // 20 ms, mono
using Samples = std::array<int16_t, FrameSamples>;

// A microphone and a speaker. They determine the client's pace: it sends a frame when one has been
// recorded, and mixes one when the speaker has room for it. Neither operation waits.
class Headset {
 public:
  // Opens the system's default devices. If the microphone is missing, nothing is recorded. If the
  // speaker is missing, it never has room.
  static std::unique_ptr<Headset> OpenDefault();
  virtual ~Headset() = default;

  // The microphone is closed at first. Closing it releases the device and discards what was
  // recorded.
  virtual void SetMicrophoneOpen(bool isOpen) = 0;
  // Returns false if no complete frame has been recorded yet.
  virtual bool Record(Samples& frame) = 0;
  virtual bool HasRoom() = 0;
  virtual void Play(const Samples& frame) = 0;
};

}  // namespace voice
