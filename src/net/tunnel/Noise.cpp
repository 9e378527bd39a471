/*
 * Runs both sides of the handshake on a hash of all that was exchanged and a chaining key that
 * collects the shared secrets. Each message carries a new public key and a tag, and Write and Read
 * mix them in the same order, so the two sides stay equal only if they saw the same bytes and have
 * matching keys. After one message in each direction, Split turns the chaining key into the
 * session keys.
 */
#include "net/tunnel/Noise.h"

#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>

#include <algorithm>
#include <memory>
#include <new>
#include <string_view>
#include <tuple>
#include <vector>

#include "net/tunnel/Cipher.h"

namespace net::tunnel {
namespace {

using PrivateKey = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;

PrivateKey Load(const Key& key) {
  return {EVP_PKEY_new_raw_private_key(EVP_PKEY_X25519, nullptr, key.data(), key.size()),
          &EVP_PKEY_free};
}

// Returns the shared secret of two key pairs (Diffie-Hellman). None if the public key is invalid.
std::optional<Key> Agree(const Key& privateKey, const Key& publicKey) {
  const PrivateKey own = Load(privateKey);
  const PrivateKey other = {
      EVP_PKEY_new_raw_public_key(EVP_PKEY_X25519, nullptr, publicKey.data(), publicKey.size()),
      &EVP_PKEY_free};
  const std::unique_ptr<EVP_PKEY_CTX, decltype(&EVP_PKEY_CTX_free)> context = {
      own ? EVP_PKEY_CTX_new(own.get(), nullptr) : nullptr, &EVP_PKEY_CTX_free};
  Key shared;
  std::size_t size = shared.size();
  // The derivation also fails for a public key of low order, which would give a secret that does
  // not depend on the private key.
  const bool isAgreed = context && other && EVP_PKEY_derive_init(context.get()) == 1 &&
                        EVP_PKEY_derive_set_peer(context.get(), other.get()) == 1 &&
                        EVP_PKEY_derive(context.get(), shared.data(), &size) == 1;
  return isAgreed ? std::optional(shared) : std::nullopt;
}

Key Hmac(const Key& key, std::span<const uint8_t> data) {
  Key result;
  // No length is asked for, because SHA-256 gives 32 bytes, exactly the size of a Key.
  if (!HMAC(EVP_sha256(), key.data(), int(key.size()), data.data(), data.size(), result.data(),
            nullptr)) {
    throw std::bad_alloc();
  }
  return result;
}

// Returns the first two keys that HKDF derives.
std::pair<Key, Key> Derive(const Key& chainingKey, std::span<const uint8_t> input) {
  // HKDF first condenses the input into a secret. The first key is the HMAC of the byte 1, the
  // second that of the first key followed by the byte 2, hence 32 + 1 = 33 bytes.
  const Key secret = Hmac(chainingKey, input);
  const uint8_t one = 1;
  const Key first = Hmac(secret, {&one, 1});
  std::array<uint8_t, 33> rest;
  std::ranges::copy(first, rest.begin());
  rest.back() = 2;
  return {first, Hmac(secret, rest)};
}

}  // namespace

KeyPair KeyPair::Generate() {
  const PrivateKey key = {EVP_PKEY_Q_keygen(nullptr, nullptr, "X25519"), &EVP_PKEY_free};
  KeyPair pair;
  std::size_t size = pair.Private.size();
  std::size_t publicSize = pair.Public.size();
  if (!key || EVP_PKEY_get_raw_private_key(key.get(), pair.Private.data(), &size) != 1 ||
      EVP_PKEY_get_raw_public_key(key.get(), pair.Public.data(), &publicSize) != 1) {
    throw std::bad_alloc();
  }
  return pair;
}

std::optional<KeyPair> KeyPair::FromPrivate(const Key& privateKey) {
  KeyPair pair{privateKey, {}};
  const PrivateKey key = Load(privateKey);
  std::size_t size = pair.Public.size();
  if (!key || EVP_PKEY_get_raw_public_key(key.get(), pair.Public.data(), &size) != 1) return {};
  return pair;
}

Handshake::Handshake(const Key& serverKey) {
  // Noise takes a name of at most 32 bytes as the first hash, padded with zeros. This one has
  // exactly 32, so it needs no padding.
  constexpr std::string_view Protocol = "Noise_NK_25519_ChaChaPoly_SHA256";
  static_assert(Protocol.size() == std::tuple_size_v<Key>);
  std::ranges::copy(Protocol, m_Hash.begin());
  m_ChainingKey = m_Hash;
  // Even an empty prologue changes the hash, so this call cannot be left out.
  MixHash({});  // the protocol's prologue is empty
  // A client that expects another server key starts from another hash, and the tags will not
  // match.
  MixHash(serverKey);
}

Handshake::~Handshake() {
  OPENSSL_cleanse(m_ChainingKey.data(), m_ChainingKey.size());
  OPENSSL_cleanse(m_CipherKey.data(), m_CipherKey.size());
}

// Replaces the hash with the hash of itself and the data, so the order of the calls matters.
void Handshake::MixHash(std::span<const uint8_t> data) {
  std::vector<uint8_t> text(m_Hash.begin(), m_Hash.end());
  text.insert(text.end(), data.begin(), data.end());
  if (EVP_Digest(text.data(), text.size(), m_Hash.data(), nullptr, EVP_sha256(), nullptr) != 1) {
    throw std::bad_alloc();
  }
}

// If the keys do not agree, the chaining key and the cipher key stay as they were.
bool Handshake::MixKey(const Key& privateKey, const Key& publicKey) {
  const std::optional<Key> shared = Agree(privateKey, publicKey);
  if (shared) std::tie(m_ChainingKey, m_CipherKey) = Derive(m_ChainingKey, *shared);
  return shared.has_value();
}

std::optional<Message> Handshake::Write(const KeyPair& fresh, const Key& sharedPrivate,
                                        const Key& sharedPublic) {
  // The tag covers the hash, so the public key must be mixed in before sealing. Number 0 can serve
  // in each message because MixKey has just made a new cipher key.
  MixHash(fresh.Public);
  if (!MixKey(sharedPrivate, sharedPublic)) return {};
  Message message;
  const auto proof = std::ranges::copy(fresh.Public, message.begin()).out;
  // Seals an empty text, which proves that this side has the keys.
  Cipher(m_CipherKey, Cipher::Sealing).Seal(0, m_Hash, {}, &*proof);
  MixHash({proof, message.end()});
  return message;
}

// Repeats the steps of Write. The hash changes even if the result is false, so a failed handshake
// cannot read another message.
bool Handshake::Read(std::span<const uint8_t, sizeof(Message)> message, const Key& sharedPrivate,
                     const Key& sharedPublic) {
  const auto proof = message.subspan(sizeof(Key));
  MixHash(message.first(sizeof(Key)));
  if (!MixKey(sharedPrivate, sharedPublic)) return false;
  if (!Cipher(m_CipherKey, Cipher::Opening).Open(0, m_Hash, {}, proof.data())) return false;
  MixHash(proof);
  return true;
}

// Both sides get the two keys in the same order; each caller picks which one it sends with.
SessionKeys Handshake::Split() const {
  const auto [fromClient, fromServer] = Derive(m_ChainingKey, {});
  return {fromClient, fromServer, m_Hash};
}

}  // namespace net::tunnel
