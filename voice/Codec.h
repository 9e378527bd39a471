#pragma once

#include <array>
#include <memory>
#include <span>

#include "Headset.h"
#include "Packet.h"

struct OpusDecoder;
struct OpusEncoder;

namespace voice {

inline constexpr int PacketSamples = 3 * FrameSamples;  // 60 ms

// Compresses speech with Opus.
class Encoder {
 public:
  Encoder();
  // Drops samples that are too few for a packet.
  void Forget() { m_Count = 0; }
  // Returns false if the next packet needs further samples.
  bool Add(const Samples& samples);
  // The next packet, valid until the next call. It is empty during silence, and if encoding has
  // failed.
  std::span<const uint8_t> Encode();

 private:
  std::unique_ptr<OpusEncoder, void (*)(OpusEncoder*)> m_State;
  std::array<int16_t, PacketSamples> m_Recorded{};
  int m_Count = 0;
  std::array<uint8_t, Packet::MaxFrameBytes> m_Frame{};
};

// Expands the packets of one talker, which may contain 20, 40 or 60 ms.
class Decoder {
 public:
  Decoder();
  // For an empty frame, generates a sound that hides the gap. A damaged frame is ignored.
  void Decode(std::span<const uint8_t> frame);
  // Returns false if everything has been taken.
  bool Take(Samples& samples);
  bool IsEmpty() const { return m_Taken == m_Count; }
  // Prepares the decoder for another talker.
  void Reset();

 private:
  std::unique_ptr<OpusDecoder, void (*)(OpusDecoder*)> m_State;
  std::array<int16_t, PacketSamples> m_Sound{};
  int m_Count = 0;
  int m_Taken = 0;
};

}  // namespace voice
