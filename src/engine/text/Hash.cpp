#include "engine/text/Hash.h"

#include <array>
#include <bit>
#include <cmath>

#include "engine/text/Format.h"

namespace engine {

namespace {

// Table n is for a byte that is followed by n further bytes, so that eight bytes are processed in
// one step.
using CrcTables = std::array<std::array<uint32_t, 256>, 8>;

constexpr CrcTables MakeCrcTables() {
  CrcTables tables{};
  for (uint32_t byte = 0; byte < 256; ++byte) {
    uint32_t crc = byte;
    for (int bit = 0; bit < 8; ++bit) crc = crc >> 1 ^ (crc & 1 ? 0xedb88320u : 0);
    tables[0][byte] = crc;
  }
  for (size_t n = 1; n < tables.size(); ++n) {
    for (size_t byte = 0; byte < 256; ++byte) {
      const uint32_t crc = tables[n - 1][byte];
      tables[n][byte] = crc >> 8 ^ tables[0][crc & 0xff];
    }
  }
  return tables;
}

constexpr CrcTables Tables = MakeCrcTables();

uint32_t ReadLittleEndian(const char* bytes) {
  uint32_t number = 0;
  for (int i = 3; i >= 0; --i) number = number << 8 | static_cast<unsigned char>(bytes[i]);
  return number;
}

void AppendLittleEndian(std::string& bytes, uint64_t number, int count) {
  for (int i = 0; i < count; ++i) bytes += static_cast<char>(number >> (8 * i));
}

using Md5State = std::array<uint32_t, 4>;

void AddMd5Block(Md5State& state, const char* block) {
  constexpr int Turns[4][4] = {{7, 12, 17, 22}, {5, 9, 14, 20}, {4, 11, 16, 23}, {6, 10, 15, 21}};
  static const std::array<uint32_t, 64> sines = [] {
    std::array<uint32_t, 64> table;
    for (int i = 0; i < 64; ++i) {
      table[i] = static_cast<uint32_t>(std::fabs(std::sin(i + 1.0)) * 4294967296.0);
    }
    return table;
  }();

  auto [a, b, c, d] = state;
  for (int i = 0; i < 64; ++i) {
    uint32_t mixed = 0;
    int word = 0;
    switch (i / 16) {
      case 0:
        mixed = (b & c) | (~b & d), word = i;
        break;
      case 1:
        mixed = (d & b) | (~d & c), word = 5 * i + 1;
        break;
      case 2:
        mixed = b ^ c ^ d, word = 3 * i + 5;
        break;
      default:
        mixed = c ^ (b | ~d), word = 7 * i;
        break;
    }
    const uint32_t sum = a + mixed + sines[i] + ReadLittleEndian(block + word % 16 * 4);
    a = d;
    d = c;
    c = b;
    b += std::rotl(sum, Turns[i / 16][i % 4]);
  }
  state = {state[0] + a, state[1] + b, state[2] + c, state[3] + d};
}

}  // namespace

uint32_t Crc32(std::string_view bytes, uint32_t before) {
  uint32_t crc = ~before;
  for (; bytes.size() >= 8; bytes.remove_prefix(8)) {
    const uint32_t low = crc ^ ReadLittleEndian(bytes.data());
    const uint32_t high = ReadLittleEndian(bytes.data() + 4);
    crc = Tables[7][low & 0xff] ^ Tables[6][low >> 8 & 0xff] ^ Tables[5][low >> 16 & 0xff] ^
          Tables[4][low >> 24] ^ Tables[3][high & 0xff] ^ Tables[2][high >> 8 & 0xff] ^
          Tables[1][high >> 16 & 0xff] ^ Tables[0][high >> 24];
  }
  for (const char byte : bytes) {
    crc = crc >> 8 ^ Tables[0][(crc ^ static_cast<unsigned char>(byte)) & 0xff];
  }
  return ~crc;
}

std::string Md5(std::string_view bytes) {
  constexpr size_t BlockSize = 64;
  Md5State state{0x67452301, 0xefcdab89, 0x98badcfe, 0x10325476};
  const uint64_t bits = uint64_t{bytes.size()} * 8;
  for (; bytes.size() >= BlockSize; bytes.remove_prefix(BlockSize)) {
    AddMd5Block(state, bytes.data());
  }
  std::string end{bytes};
  end += '\x80';
  while (end.size() % BlockSize != BlockSize - 8) end += '\0';
  AppendLittleEndian(end, bits, 8);
  for (size_t i = 0; i < end.size(); i += BlockSize) AddMd5Block(state, end.data() + i);

  std::string digest;
  for (const uint32_t part : state) AppendLittleEndian(digest, part, 4);
  std::string text;
  for (const char byte : digest) text += ToText(static_cast<unsigned char>(byte), "x2");
  return text;
}

}  // namespace engine
