/*
 * Writes and reads the numbers and texts of a message in one byte buffer, high byte first. Writes
 * append at the end, and reads advance m_Position. A message that ends early does not throw here:
 * its missing values read as zero or empty text. Announcing too much memory or nesting records too
 * deeply throws MalformedMessage.
 */
#include "net/transport/BitStream.h"

#include <algorithm>
#include <bit>

#include "engine/text/Utf8.h"

namespace net {
namespace {

constexpr std::size_t MaxText = 65535;
constexpr int MaxDepth = 24;
// Limits how much memory a message can allocate: one byte can announce a whole record.
constexpr std::size_t MaxAllocatedPerByte = 512;
constexpr std::size_t FreeAllocation = 64 * 1024;

}  // namespace

void BitStream::Reset() {
  m_Bytes.clear();
  m_Position = 0;
  m_Allocated = 0;
}

void BitStream::Load(std::span<const uint8_t> bytes) {
  m_Bytes.assign(bytes.begin(), bytes.end());
  m_Position = 0;
  // The memory budget belongs to one message, so it starts again with each load.
  m_Allocated = 0;
}

void BitStream::WriteUshort(uint16_t value) {
  WriteByte(uint8_t(value >> 8));
  WriteByte(uint8_t(value));
}

void BitStream::WriteInt(int32_t value) {
  const uint32_t bits = uint32_t(value);
  const uint8_t bytes[] = {uint8_t(bits >> 24), uint8_t(bits >> 16), uint8_t(bits >> 8),
                           uint8_t(bits)};
  m_Bytes.insert(m_Bytes.end(), bytes, bytes + 4);
}

void BitStream::WriteFloat(float value) {
  WriteInt(std::bit_cast<int32_t>(value));
}

void BitStream::WriteString(std::string_view text) {
  if (text.size() > MaxText) {
    // The length must fit in 16 bits, and the cut must not split a character. If a three-byte
    // character starts at 65534, byte 65535 is a continuation byte, so the end moves back to 65534
    // and the whole character is dropped.
    std::size_t end = MaxText;
    while (end > 0 && (text[end] & 0xC0) == 0x80) --end;
    text = text.substr(0, end);
  }
  WriteUshort(uint16_t(text.size()));
  m_Bytes.insert(m_Bytes.end(), text.begin(), text.end());
}

uint16_t BitStream::ReadUshort() {
  // A number or text that is cut off counts as missing, and so does everything after it.
  if (BytesLeft() < 2) {
    m_Position = m_Bytes.size();
    return 0;
  }
  const uint8_t* bytes = &m_Bytes[m_Position];
  m_Position += 2;
  return uint16_t(bytes[0] << 8 | bytes[1]);
}

int32_t BitStream::ReadInt() {
  // Reads single bytes, because missing ones at the end of the message count as zero.
  uint32_t bits = 0;
  // If just the bytes 01 02 are left, the result is 0x01020000, not 0x0102.
  for (int i = 0; i < 4; ++i) bits = bits << 8 | ReadByte();
  return int32_t(bits);
}

float BitStream::ReadFloat() {
  // Unlike ReadInt, this drops a partial value, because some of a float's bits would give an
  // unrelated number.
  if (BytesLeft() < 4) {
    m_Position = m_Bytes.size();
    return 0;
  }
  return std::bit_cast<float>(ReadInt());
}

std::string BitStream::ReadString() {
  const std::size_t length = ReadUshort();
  if (BytesLeft() < length) {
    m_Position = m_Bytes.size();
    return "";
  }
  const auto start = m_Bytes.begin() + std::ptrdiff_t(m_Position);
  // Advances by the length on the wire, before the repair, which may change the text's size.
  m_Position += length;
  return engine::RepairUtf8(std::string(start, start + std::ptrdiff_t(length)));
}

void BitStream::Allocate(std::size_t bytes) {
  m_Allocated += bytes;
  // The total grows over the whole message. One of 100 bytes may announce 65536 + 512 * 100 =
  // 116736 bytes.
  if (m_Allocated > FreeAllocation + MaxAllocatedPerByte * m_Bytes.size()) {
    throw MalformedMessage("a message of " + std::to_string(m_Bytes.size()) +
                           " bytes announces more than it can hold");
  }
}

BitStream::Nesting::Nesting(BitStream& stream) : m_Stream(stream) {
  // Checked before counting, so 24 levels are accepted and the 25th throws without changing
  // m_Depth.
  if (stream.m_Depth >= MaxDepth) throw MalformedMessage("a message's records lie too deep");
  ++stream.m_Depth;
}

}  // namespace net
