#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <span>

typedef struct evp_cipher_ctx_st EVP_CIPHER_CTX;

namespace net::tunnel {

// ChaCha20-Poly1305 with one key. Use each number for one text only.
class Cipher {
 public:
  enum Direction { Opening, Sealing };
  static constexpr int TagSize = 16;

  Cipher(const std::array<uint8_t, 32>& key, Direction direction);

  // Encrypts the text in place, and writes its authentication tag.
  void Seal(uint64_t number, std::span<const uint8_t> known, std::span<uint8_t> text, uint8_t* tag);
  // Decrypts the text in place. False if the tag is wrong; the text is then unusable.
  bool Open(uint64_t number, std::span<const uint8_t> known, std::span<uint8_t> text,
            const uint8_t* tag);

 private:
  bool Run(uint64_t number, std::span<const uint8_t> known, std::span<uint8_t> text);

  struct Free {
    void operator()(EVP_CIPHER_CTX* context) const;
  };
  std::unique_ptr<EVP_CIPHER_CTX, Free> m_Context;
};

}  // namespace net::tunnel
