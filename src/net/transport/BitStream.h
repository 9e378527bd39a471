#pragma once

#include <cstdint>
#include <span>
#include <stdexcept>
#include <string>
#include <string_view>
#include <vector>

namespace net {

// Thrown when the bytes of a message are invalid. Only that message is dropped.
class MalformedMessage : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// Writes and reads the bytes of a message. Numbers start with the most significant byte. Reading
// beyond the end gives zero, false or an empty value.
class BitStream {
 public:
  BitStream() = default;
  explicit BitStream(std::span<const uint8_t> bytes) { Load(bytes); }

  // Empties the stream for the next message, and keeps its memory.
  void Reset();
  void Load(std::span<const uint8_t> bytes);
  std::span<const uint8_t> Bytes() const { return m_Bytes; }
  std::size_t BytesLeft() const { return m_Bytes.size() - m_Position; }
  bool HasEnded() const { return m_Position == m_Bytes.size(); }

  void WriteByte(uint8_t value) { m_Bytes.push_back(value); }
  void WriteBoolean(bool value) { WriteByte(value ? 1 : 0); }
  void WriteShort(int16_t value) { WriteUshort(uint16_t(value)); }
  void WriteUshort(uint16_t value);
  void WriteInt(int32_t value);
  void WriteFloat(float value);
  // The text is cut between two characters if it has more than 65,535 bytes.
  void WriteString(std::string_view text);

  uint8_t ReadByte() { return HasEnded() ? 0 : m_Bytes[m_Position++]; }
  bool ReadBoolean() { return ReadByte() != 0; }
  int16_t ReadShort() { return int16_t(ReadUshort()); }
  uint16_t ReadUshort();
  int32_t ReadInt();
  float ReadFloat();
  std::string ReadString();
  // Tells whether an optional part is missing: true for a 0 byte, and at the end of the message.
  bool IsEndOfStream() { return ReadByte() == 0; }

  // Call it before allocating memory for the message. Throws if the message needs far more memory
  // than its size justifies, or if its records are nested too deeply.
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
