#pragma once

#include <optional>
#include <string>

#include "net/tunnel/Noise.h"

// Keys as texts, in the form that other tools read, too (PEM).
namespace net::tunnel {

std::string WritePublicKey(const Key& key);
std::string WritePrivateKey(const KeyPair& keys);
// None for any other text.
std::optional<Key> ReadPublicKey(const std::string& text);
std::optional<KeyPair> ReadPrivateKey(const std::string& text);

// From the content. These throw an error that names the missing or damaged file.
Key LoadPublicKey(const std::string& asset);
KeyPair LoadPrivateKey(const std::string& asset);

}  // namespace net::tunnel
