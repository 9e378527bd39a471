#pragma once

#include <optional>
#include <string>

#include "net/tunnel/Noise.h"

// Reads and writes keys as text in the common PEM format.
namespace net::tunnel {

std::string WritePublicKey(const Key& key);
std::string WritePrivateKey(const KeyPair& keys);
// None if the text is not a public key.
std::optional<Key> ReadPublicKey(const std::string& text);
std::optional<KeyPair> ReadPrivateKey(const std::string& text);

// Load a key from the content. They throw an error that names the missing or damaged file.
Key LoadPublicKey(const std::string& asset);
KeyPair LoadPrivateKey(const std::string& asset);

}  // namespace net::tunnel
