#pragma once

#include <string>
#include <string_view>

namespace data {

// Reads what the owner of a key pair has encrypted with the private key: Base64 text of blocks that
// are each as long as the key. The public key is PEM text. Throws when they do not fit.
std::string Decrypt(std::string_view input, std::string_view publicKey);

}  // namespace data
