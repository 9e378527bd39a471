#pragma once

#include <cstddef>
#include <cstdint>
#include <optional>
#include <span>

namespace voice {

// One datagram between a phone and the relay. Numbers are big-endian:
//
//   'V' | user id, 4 bytes | sequence number, 2 bytes | one Opus frame
//
// A packet without a frame only tells the relay where its sender listens.
struct Packet {
  static constexpr std::size_t HeaderBytes = 7;
  static constexpr std::size_t MaxFrameBytes = 200;
  static constexpr std::size_t MaxBytes = HeaderBytes + MaxFrameBytes;

  int32_t UserId = 0;
  uint16_t Sequence = 0;
  std::span<const uint8_t> Frame;

  // None for anything that is not a packet. The frame points into the datagram.
  static std::optional<Packet> Read(std::span<const uint8_t> datagram);
  // Returns the part of the buffer that it has filled.
  std::span<const uint8_t> Write(std::span<uint8_t, MaxBytes> buffer) const;
};

}  // namespace voice
