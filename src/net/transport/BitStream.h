#pragma once

#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace net {

// A message whose bytes cannot be what they claim to be. It costs that message.
class MalformedMessage : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// The bytes of one message: whole bytes, most significant first. Writers append, readers go on
// where the last one stopped; past the end everything reads as zero, false or empty.
class BitStream {
 public:
  BitStream() = default;
  explicit BitStream(std::span<const uint8_t> bytes) { Load(bytes); }

  // Empties the stream for the next message and keeps its memory.
  void Reset();
  void Load(std::span<const uint8_t> bytes);
  std::span<const uint8_t> Bytes() const { return m_Bytes; }
  std::size_t BytesLeft() const { return m_Bytes.size() - m_Position; }
  bool HasEnded() const { return m_Position == m_Bytes.size(); }
  void Skip(std::size_t bytes);

  void WriteByte(uint8_t value) { m_Bytes.push_back(value); }
  void WriteBoolean(bool value) { WriteByte(value ? 1 : 0); }
  void WriteShort(int16_t value) { WriteUshort(uint16_t(value)); }
  void WriteUshort(uint16_t value);
  void WriteInt(int32_t value);
  void WriteFloat(float value);
  // Cut at 65,535 bytes, between characters.
  void WriteString(std::string_view text);

  uint8_t ReadByte() { return HasEnded() ? 0 : m_Bytes[m_Position++]; }
  bool ReadBoolean() { return ReadByte() != 0; }
  int16_t ReadShort() { return int16_t(ReadUshort()); }
  uint16_t ReadUshort();
  int32_t ReadInt();
  float ReadFloat();
  std::string ReadString();
  // The presence test of optional parts: true for 0 and where nothing is left.
  bool IsEndOfStream() { return ReadByte() == 0; }

  // What reading this message makes the program allocate is kept in proportion to its size, and
  // so is how deep its records lie in each other.
  void Allocate(std::size_t bytes);
  class Nesting {
   public:
    explicit Nesting(BitStream& stream);
    ~Nesting() { --m_Stream.m_Depth; }

   private:
    BitStream& m_Stream;
  };

 private:
  std::vector<uint8_t> m_Bytes;
  std::size_t m_Position = 0;
  std::size_t m_Allocated = 0;
  int m_Depth = 0;
};

}  // namespace net
