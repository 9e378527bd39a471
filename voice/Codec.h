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
  // The result is valid until the next call. It is empty if encoding has failed.
  std::span<const uint8_t> Encode(const Samples& samples);

 private:
  std::unique_ptr<OpusEncoder, void (*)(OpusEncoder*)> m_State;
  std::array<uint8_t, Packet::MaxFrameBytes> m_Frame{};
};

// Expands the frames of one talker.
class Decoder {
 public:
  Decoder();
  // For an empty frame, generates a sound that hides the gap. Returns false if the frame is
  // damaged.
  bool Decode(std::span<const uint8_t> frame, Samples& samples);
  // Prepares the decoder for another talker.
  void Reset();

 private:
  std::unique_ptr<OpusDecoder, void (*)(OpusDecoder*)> m_State;
};

}  // namespace voice
