#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

using CipherKey = std::array<uint8_t, 32>;

std::string RandomBytes(std::size_t count);

// AES-256-GCM. The result holds what is needed to decrypt it under the same key and name; anything
// changed, cut or given another name decrypts to none.
std::string Encrypt(const CipherKey& key, std::string_view name, std::string_view text);
std::optional<std::string> Decrypt(const CipherKey& key, std::string_view name,
                                   std::string_view encrypted);

}  // namespace engine
