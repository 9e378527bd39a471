/*
 * Translates packets to and from datagrams: a mark, four bytes of user id, two of sequence number,
 * then the frame. Numbers have their highest byte first, so 258 is written as 1, 2 in two bytes.
 */
#include "Packet.h"

#include <algorithm>

namespace voice {
namespace {

constexpr uint8_t Mark = 'V';

uint32_t ReadNumber(std::span<const uint8_t> bytes) {
  uint32_t number = 0;
  for (const uint8_t byte : bytes) number = number << 8 | byte;
  return number;
}

// Fills from the last byte backwards; higher bits that do not fit are dropped.
void WriteNumber(std::span<uint8_t> bytes, uint32_t number) {
  for (auto byte = bytes.rbegin(); byte != bytes.rend(); ++byte, number >>= 8)
    *byte = uint8_t(number);
}

}  // namespace

std::optional<Packet> Packet::Read(std::span<const uint8_t> datagram) {
  // The size is checked before the first byte is read, as a datagram may be empty.
  if (datagram.size() < HeaderBytes || datagram.size() > MaxBytes || datagram[0] != Mark) return {};
  return Packet{.UserId = int32_t(ReadNumber(datagram.subspan(1, 4))),
                .Sequence = uint16_t(ReadNumber(datagram.subspan(5, 2))),
                .Frame = datagram.subspan(HeaderBytes)};
}

// The frame must fit behind the header. The result is a view of the buffer and lives no longer
// than it.
std::span<const uint8_t> Packet::Write(std::span<uint8_t, MaxBytes> buffer) const {
  buffer[0] = Mark;
  WriteNumber(buffer.subspan(1, 4), uint32_t(UserId));
  WriteNumber(buffer.subspan(5, 2), Sequence);
  std::copy(Frame.begin(), Frame.end(), buffer.begin() + HeaderBytes);
  return buffer.first(HeaderBytes + Frame.size());
}

}  // namespace voice
