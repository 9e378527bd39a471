#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>

// The handshake Noise_NK_25519_ChaChaPoly_SHA256: a client that knows the server's key agrees with
// it on two keys for their datagrams. See noiseprotocol.org for the words used here.
namespace net::tunnel {

using Key = std::array<uint8_t, 32>;
// A fresh public key, and the proof that its sender follows the handshake.
using Message = std::array<uint8_t, 48>;

struct KeyPair {
  Key Private = {};
  Key Public = {};

  static KeyPair Generate();
  static std::optional<KeyPair> FromPrivate(const Key& privateKey);
};

struct SessionKeys {
  Key FromClient = {};
  Key FromServer = {};
  Key Transcript = {};  // the same on both sides, and in no other handshake
};

// What both sides have hashed and agreed on so far.
class Handshake {
 public:
  explicit Handshake(const Key& serverKey);
  ~Handshake();

  // A message with the sender's fresh key, after mixing in what two keys have in common.
  std::optional<Message> Write(const KeyPair& fresh, const Key& sharedPrivate,
                               const Key& sharedPublic);
  // False for a message that was not made in this handshake.
  bool Read(std::span<const uint8_t, sizeof(Message)> message, const Key& sharedPrivate,
            const Key& sharedPublic);
  SessionKeys Split() const;

 private:
  void MixHash(std::span<const uint8_t> data);
  bool MixKey(const Key& privateKey, const Key& publicKey);

  Key m_Hash;
  Key m_ChainingKey;
  Key m_CipherKey = {};
};

}  // namespace net::tunnel
