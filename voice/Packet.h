#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>

namespace voice {

// One datagram between a player and the relay. All numbers are big-endian:
//   'V' | user id, 4 bytes | sequence number, 2 bytes | one Opus frame of at most 60 ms
// A packet without a frame only tells the relay the sender's address.
struct Packet {
  static constexpr std::size_t HeaderBytes = 7;
  static constexpr std::size_t MaxFrameBytes = 200;
  static constexpr std::size_t MaxBytes = HeaderBytes + MaxFrameBytes;

  int32_t UserId = 0;
  uint16_t Sequence = 0;
  std::span<const uint8_t> Frame;

  // None if the datagram is no valid packet. The frame points into the datagram.
  static std::optional<Packet> Read(std::span<const uint8_t> datagram);
  // Returns the part of the buffer that was written.
  std::span<const uint8_t> Write(std::span<uint8_t, MaxBytes> buffer) const;
};

}  // namespace voice
