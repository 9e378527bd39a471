/*
 * Recovers text with OpenSSL from Base64 input that was made with an RSA private key. The input is
 * decoded, the key is parsed once, and each key-sized block is recovered and appended in order. A
 * failure in any of these steps throws, so the caller never gets part of a text.
 */
#include "data/masterdata/Decrypt.h"

#include <openssl/err.h>
#include <openssl/evp.h>
#include <openssl/pem.h>
#include <openssl/rsa.h>

#include <memory>
#include <optional>
#include <stdexcept>

#include "engine/text/Base64.h"

namespace data {
namespace {

// Puts OpenSSL's oldest queued error into the exception. The queue outlives this call, so the rest
// is cleared, or it would show up as the reason of a later failure.
void Require(bool isDone, const char* what) {
  if (isDone) return;
  char reason[256];
  ERR_error_string_n(ERR_get_error(), reason, sizeof reason);
  ERR_clear_error();
  throw std::runtime_error(std::string(what) + ": " + reason);
}

const uint8_t* Bytes(std::string_view text) {
  return reinterpret_cast<const uint8_t*>(text.data());
}

}  // namespace

std::string Decrypt(std::string_view input, std::string_view publicKey) {
  const std::optional<std::string> encrypted = engine::DecodeBase64(input);
  if (!encrypted) throw std::runtime_error("an encrypted text is no Base64");

  const std::unique_ptr<BIO, decltype(&BIO_free)> pem(
      BIO_new_mem_buf(publicKey.data(), int(publicKey.size())), &BIO_free);
  const std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)> key(
      PEM_read_bio_PUBKEY(pem.get(), nullptr, nullptr, nullptr), &EVP_PKEY_free);
  Require(key && EVP_PKEY_base_id(key.get()) == EVP_PKEY_RSA, "the public key cannot be read");
  const std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)> context(
      EVP_PKEY_CTX_new(key.get(), nullptr), &EVP_PKEY_CTX_free);
  Require(context && EVP_PKEY_verify_recover_init(context.get()) == 1 &&
              EVP_PKEY_CTX_set_rsa_padding(context.get(), RSA_PKCS1_PADDING) == 1,
          "the public key cannot be used");

  const auto blockSize = std::size_t(EVP_PKEY_size(key.get()));
  std::string text;
  std::string block(blockSize, '\0');
  for (std::size_t start = 0; start < encrypted->size(); start += blockSize) {
    const std::string_view from = std::string_view(*encrypted).substr(start, blockSize);
    // The call reads this as the room in the buffer and then writes the recovered length into it,
    // so it is set again for each block. Padding makes that length shorter than the block: with a
    // 2048-bit key, 256 bytes give at most 245.
    std::size_t size = block.size();
    Require(EVP_PKEY_verify_recover(context.get(), reinterpret_cast<uint8_t*>(block.data()), &size,
                                    Bytes(from), from.size()) == 1,
            "a text is not encrypted for this key");
    text.append(block, 0, size);
  }
  return text;
}

}  // namespace data
