#pragma once

#include <array>
#include <memory>
#include <span>

#include "Headset.h"
#include "Packet.h"

struct OpusDecoder;
struct OpusEncoder;

namespace voice {

// Compresses speech with Opus.
class Encoder {
 public:
  Encoder();
  // Valid until the next call; empty where encoding fails.
  std::span<const uint8_t> Encode(const Samples& samples);

 private:
  std::unique_ptr<OpusEncoder, void (*)(OpusEncoder*)> m_State;
  std::array<uint8_t, Packet::MaxFrameBytes> m_Frame{};
};

// Expands the frames of one talker.
class Decoder {
 public:
  Decoder();
  // Makes up a plausible sound for an empty frame. False for a damaged one.
  bool Decode(std::span<const uint8_t> frame, Samples& samples);
  // Forgets the last talker.
  void Reset();

 private:
  std::unique_ptr<OpusDecoder, void (*)(OpusDecoder*)> m_State;
};

}  // namespace voice
