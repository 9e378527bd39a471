#pragma once

#include <string>
#include <string_view>

namespace data {

// Decrypts text that was encrypted with a private key. The input is Base64 text of blocks, each as
// long as the key. The public key is PEM text. Throws if the text does not fit the key.
std::string Decrypt(std::string_view input, std::string_view publicKey);

}  // namespace data
