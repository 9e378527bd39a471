#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// CRC-32 as in ZIP files. Bytes that come in pieces: hand in the result for those before.
uint32_t Crc32(std::string_view bytes, uint32_t before = 0);

// 32 small hexadecimal digits. Finds changes and names things; it protects nothing.
std::string Md5(std::string_view bytes);

}  // namespace engine
