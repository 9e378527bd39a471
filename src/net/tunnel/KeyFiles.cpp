/*
 * Converts X25519 keys between raw bytes and PEM text. Writing wraps the bytes in an OpenSSL key
 * and prints it to a memory buffer; reading parses the text, checks the type of the key and takes
 * out its raw bytes. The Read functions report an unusable text as an empty optional, and the Load
 * functions fetch the text from the assets and turn that result into an exception.
 */
#include "net/tunnel/KeyFiles.h"

#include <openssl/bio.h>
#include <openssl/evp.h>
#include <openssl/pem.h>

#include <memory>
#include <stdexcept>

#include "engine/content/Assets.h"
#include "engine/content/TextAsset.h"

namespace net::tunnel {
namespace {

using Bio = std::unique_ptr<BIO, decltype(&BIO_free_all)>;
using AnyKey = std::unique_ptr<EVP_PKEY, decltype(&EVP_PKEY_free)>;

template <class Write>
std::string WriteText(Write write) {
  const Bio memory(BIO_new(BIO_s_mem()), &BIO_free_all);
  char* text = nullptr;
  if (!memory || write(memory.get()) != 1) throw std::runtime_error("OpenSSL cannot write a key");
  // The characters still belong to the buffer, so they are copied into the result before the
  // buffer is freed on return.
  const long size = BIO_get_mem_data(memory.get(), &text);
  return {text, std::size_t(size)};
}

// Returns the 32 bytes of the key. None if the text contains no X25519 key.
template <class ReadPem, class ReadBytes>
std::optional<Key> ReadText(const std::string& text, ReadPem readPem, ReadBytes readBytes) {
  // The buffer reads the string in place, without a copy, so the string has to outlive it.
  const Bio memory(BIO_new_mem_buf(text.data(), int(text.size())), &BIO_free_all);
  // Without this, OpenSSL would ask for the password of an encrypted file at the terminal.
  const auto refuse = [](char*, int, int, void*) { return -1; };
  const AnyKey key(readPem(memory.get(), nullptr, refuse, nullptr), &EVP_PKEY_free);
  Key bytes;
  std::size_t size = bytes.size();
  // The type must be checked because other kinds of keys, such as Ed25519, also have 32 raw bytes
  // and would pass for X25519.
  const bool isRight = key && EVP_PKEY_get_base_id(key.get()) == EVP_PKEY_X25519 &&
                       readBytes(key.get(), bytes.data(), &size) == 1;
  return isRight ? std::optional(bytes) : std::nullopt;
}

std::string LoadText(const std::string& asset) {
  const auto text = engine::Assets::Current().Load<engine::TextAsset>(asset);
  return text ? text->Text : "";
}

}  // namespace

std::string WritePublicKey(const Key& key) {
  const AnyKey wrapped(
      EVP_PKEY_new_raw_public_key(EVP_PKEY_X25519, nullptr, key.data(), key.size()),
      &EVP_PKEY_free);
  return WriteText([&](BIO* out) { return PEM_write_bio_PUBKEY(out, wrapped.get()); });
}

std::string WritePrivateKey(const KeyPair& keys) {
  const AnyKey wrapped(EVP_PKEY_new_raw_private_key(EVP_PKEY_X25519, nullptr, keys.Private.data(),
                                                    keys.Private.size()),
                       &EVP_PKEY_free);
  return WriteText([&](BIO* out) {
    // Without a cipher, the PEM text holds the private key unencrypted. ReadText would refuse an
    // encrypted one.
    return PEM_write_bio_PrivateKey(out, wrapped.get(), nullptr, nullptr, 0, nullptr, nullptr);
  });
}

std::optional<Key> ReadPublicKey(const std::string& text) {
  return ReadText(text, &PEM_read_bio_PUBKEY, &EVP_PKEY_get_raw_public_key);
}

std::optional<KeyPair> ReadPrivateKey(const std::string& text) {
  const auto key = ReadText(text, &PEM_read_bio_PrivateKey, &EVP_PKEY_get_raw_private_key);
  // The public half is computed from the private one, so the two halves match.
  return key ? KeyPair::FromPrivate(*key) : std::nullopt;
}

Key LoadPublicKey(const std::string& asset) {
  if (const auto key = ReadPublicKey(LoadText(asset))) return *key;
  throw std::runtime_error("\"" + asset + "\" holds no public key for an encrypted connection");
}

KeyPair LoadPrivateKey(const std::string& asset) {
  if (const auto keys = ReadPrivateKey(LoadText(asset))) return *keys;
  throw std::runtime_error("\"" + asset + "\" holds no private key for encrypted connections");
}

}  // namespace net::tunnel
