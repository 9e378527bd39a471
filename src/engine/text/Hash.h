#pragma once

#include <cstdint>
#include <string>
#include <string_view>

namespace engine {

// The CRC-32 of ZIP files. To continue with further bytes, pass the previous result.
uint32_t Crc32(std::string_view bytes, uint32_t before = 0);

// Returns 32 lower-case hexadecimal digits. Use it to detect changes and not for security.
std::string Md5(std::string_view bytes);

}  // namespace engine
