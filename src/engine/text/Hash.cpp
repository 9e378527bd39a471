/*
 * Computes two checksums of bytes. Crc32 works with tables made at compile time, taking eight
 * bytes per step and the rest one by one. Md5 leaves the calculation to OpenSSL and writes the
 * digest as text.
 */
#include "engine/text/Hash.h"

#include <openssl/evp.h>

#include <array>
#include <stdexcept>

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
      // Extends the entry of the previous table by one zero byte.
      tables[n][byte] = crc >> 8 ^ tables[0][crc & 0xff];
    }
  }
  return tables;
}

constexpr CrcTables Tables = MakeCrcTables();

uint32_t ReadLittleEndian(const char* bytes) {
  uint32_t number = 0;
  // Without the cast, a byte from 0x80 up could be negative and would overwrite the higher bits.
  for (int i = 3; i >= 0; --i) number = number << 8 | static_cast<unsigned char>(bytes[i]);
  return number;
}

}  // namespace

uint32_t Crc32(std::string_view bytes, uint32_t before) {
  // Undoes the inversion at the end of the previous call, so that the calculation continues as if
  // there had been no break. Empty input returns before unchanged.
  uint32_t crc = ~before;
  for (; bytes.size() >= 8; bytes.remove_prefix(8)) {
    // The state has 32 bits, so it only affects the first four bytes. The first byte has seven
    // behind it and therefore uses table 7.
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
  std::array<unsigned char, 16> digest;
  if (!EVP_Digest(bytes.data(), bytes.size(), digest.data(), nullptr, EVP_md5(), nullptr)) {
    throw std::runtime_error("OpenSSL has no MD5");
  }
  std::string text;
  // Two digits are needed for small bytes too: 10 becomes "0a".
  for (const unsigned char byte : digest) text += ToText(byte, "x2");
  return text;
}

}  // namespace engine
