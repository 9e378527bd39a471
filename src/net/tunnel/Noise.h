#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <span>

// The handshake Noise_NK_25519_ChaChaPoly_SHA256. A client that knows the server's public key
// agrees with the server on two keys for their datagrams. noiseprotocol.org explains the terms.
namespace net::tunnel {

using Key = std::array<uint8_t, 32>;
// A new public key, and the proof that its sender takes part in this handshake.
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
  Key Transcript = {};  // hash of the handshake, the same on both sides
};

// The state of a handshake on one side.
class Handshake {
 public:
  explicit Handshake(const Key& serverKey);
  ~Handshake();

  // Creates a message with the sender's new key, after mixing in the shared secret of two keys.
  std::optional<Message> Write(const KeyPair& fresh, const Key& sharedPrivate,
                               const Key& sharedPublic);
  // False if the message does not belong to this handshake.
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
