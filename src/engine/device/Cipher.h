#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

using CipherKey = std::array<uint8_t, 32>;

std::string RandomBytes(std::size_t count);

// AES-256-GCM. The result can only be decrypted with the same key and name. If anything was changed
// or cut off, decrypting gives none.
std::string Encrypt(const CipherKey& key, std::string_view name, std::string_view text);
std::optional<std::string> Decrypt(const CipherKey& key, std::string_view name,
                                   std::string_view encrypted);

}  // namespace engine
