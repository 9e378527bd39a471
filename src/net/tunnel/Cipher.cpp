/*
 * Seals and opens texts with ChaCha20-Poly1305 through one OpenSSL context, which keeps the key
 * and the direction. Both operations first let Run restart the context with a nonce made from the
 * number, and then finish it to produce or check the tag. As each call changes the context, calls
 * on one object must not overlap.
 */
#include "net/tunnel/Cipher.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace net::tunnel {

Cipher::Cipher(const std::array<uint8_t, 32>& key, Direction direction)
    : m_Context(EVP_CIPHER_CTX_new()) {
  if (!m_Context || EVP_CipherInit_ex(m_Context.get(), EVP_chacha20_poly1305(), nullptr, key.data(),
                                      nullptr, direction) != 1) {
    throw std::runtime_error("OpenSSL has no ChaCha20-Poly1305");
  }
}

bool Cipher::Run(uint64_t number, std::span<const uint8_t> known, std::span<uint8_t> text) {
  // The nonce is four zero bytes and then the number, lowest byte first: 258 gives 0 0 0 0 2 1 0 0
  // 0 0 0 0.
  std::array<uint8_t, 12> nonce = {};
  for (int i = 0; i < 8; ++i) nonce[4 + i] = uint8_t(number >> (8 * i));
  int size = 0;
  // The nulls and -1 keep the constructor's key and direction. The known data has no output: it is
  // authenticated, not encrypted.
  return EVP_CipherInit_ex(m_Context.get(), nullptr, nullptr, nullptr, nonce.data(), -1) == 1 &&
         (known.empty() || EVP_CipherUpdate(m_Context.get(), nullptr, &size, known.data(),
                                            int(known.size())) == 1) &&
         (text.empty() || EVP_CipherUpdate(m_Context.get(), text.data(), &size, text.data(),
                                           int(text.size())) == 1);
}

void Cipher::Seal(uint64_t number, std::span<const uint8_t> known, std::span<uint8_t> text,
                  uint8_t* tag) {
  int size = 0;
  uint8_t end[1];
  if (!Run(number, known, text) || EVP_CipherFinal_ex(m_Context.get(), end, &size) != 1 ||
      EVP_CIPHER_CTX_ctrl(m_Context.get(), EVP_CTRL_AEAD_GET_TAG, TagSize, tag) != 1) {
    throw std::runtime_error("OpenSSL cannot encrypt");
  }
}

bool Cipher::Open(uint64_t number, std::span<const uint8_t> known, std::span<uint8_t> text,
                  const uint8_t* tag) {
  int size = 0;
  uint8_t end[1];
  // The expected tag must be set before the final call, which compares it. By then the text is
  // already overwritten, even if the result is false.
  return Run(number, known, text) &&
         EVP_CIPHER_CTX_ctrl(m_Context.get(), EVP_CTRL_AEAD_SET_TAG, TagSize,
                             const_cast<uint8_t*>(tag)) == 1 &&
         EVP_CipherFinal_ex(m_Context.get(), end, &size) == 1;
}

void Cipher::Free::operator()(EVP_CIPHER_CTX* context) const {
  EVP_CIPHER_CTX_free(context);
}

}  // namespace net::tunnel
