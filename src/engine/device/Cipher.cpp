/*
 * Encrypts with a random nonce in front and the tag at the end, so Decrypt can cut a text into its
 * parts without further data. The name is authenticated but not stored. A failing library call
 * throws, while a text that is too short or does not match its tag gives none.
 */
#include "engine/device/Cipher.h"

#include <openssl/evp.h>
#include <openssl/rand.h>

#include <memory>
#include <stdexcept>

namespace engine {
namespace {

// The parts of an encrypted text are nonce, text and tag.
constexpr std::size_t NonceSize = 12;
constexpr std::size_t TagSize = 16;

using Context = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const uint8_t* Bytes(std::string_view text) {
  return reinterpret_cast<const uint8_t*>(text.data());
}
uint8_t* Bytes(std::string& text) {
  return reinterpret_cast<uint8_t*>(text.data());
}

void Require(bool isDone) {
  if (!isDone) throw std::runtime_error("the cipher library fails");
}

}  // namespace

std::string RandomBytes(std::size_t count) {
  std::string bytes(count, '\0');
  Require(RAND_bytes(Bytes(bytes), int(count)) == 1);
  return bytes;
}

std::string Encrypt(const CipherKey& key, std::string_view name, std::string_view text) {
  const Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  // A new nonce for each text, because GCM loses its protection if one is used twice with the same
  // key.
  std::string result = RandomBytes(NonceSize);
  // A text of 5 bytes gives 12 + 5 + 16 = 33.
  result.resize(NonceSize + text.size() + TagSize);
  uint8_t* encrypted = Bytes(result) + NonceSize;
  int size = 0;
  EVP_CIPHER_CTX* c = context.get();
  // The nonce is read from the start of the result. The update without an output takes in the
  // name. The tag exists only after the final step, which adds no bytes in GCM.
  Require(EVP_EncryptInit_ex(c, EVP_aes_256_gcm(), nullptr, key.data(), Bytes(result)) == 1 &&
          EVP_EncryptUpdate(c, nullptr, &size, Bytes(name), int(name.size())) == 1 &&
          EVP_EncryptUpdate(c, encrypted, &size, Bytes(text), int(text.size())) == 1 &&
          EVP_EncryptFinal_ex(c, encrypted + size, &size) == 1 &&
          EVP_CIPHER_CTX_ctrl(c, EVP_CTRL_GCM_GET_TAG, TagSize, encrypted + text.size()) == 1);
  return result;
}

std::optional<std::string> Decrypt(const CipherKey& key, std::string_view name,
                                   std::string_view encrypted) {
  // Even an empty text has 28 bytes when encrypted.
  if (encrypted.size() < NonceSize + TagSize) return std::nullopt;
  const Context context(EVP_CIPHER_CTX_new(), &EVP_CIPHER_CTX_free);
  std::string tag(encrypted.substr(encrypted.size() - TagSize));
  const std::string_view middle =
      encrypted.substr(NonceSize, encrypted.size() - NonceSize - TagSize);
  std::string text(middle.size(), '\0');
  int size = 0;
  EVP_CIPHER_CTX* c = context.get();
  // The tag must be set before the final step, which compares it.
  Require(EVP_DecryptInit_ex(c, EVP_aes_256_gcm(), nullptr, key.data(), Bytes(encrypted)) == 1 &&
          EVP_DecryptUpdate(c, nullptr, &size, Bytes(name), int(name.size())) == 1 &&
          EVP_DecryptUpdate(c, Bytes(text), &size, Bytes(middle), int(middle.size())) == 1 &&
          EVP_CIPHER_CTX_ctrl(c, EVP_CTRL_GCM_SET_TAG, TagSize, tag.data()) == 1);
  // Until this succeeds, the text is unverified and must not be returned.
  if (EVP_DecryptFinal_ex(c, Bytes(text) + text.size(), &size) != 1) return std::nullopt;
  return text;
}

}  // namespace engine
