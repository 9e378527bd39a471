/*
 * Connects the handshake and the cipher to the classes of this namespace, which report errors as
 * false. After both sides call Initialize, the client's GenerateChallenge makes a message, the
 * server's ProcessChallenge answers it and opens its session, and the client's ProcessAnswer opens
 * the matching one. From then on, Encrypt and Decrypt protect datagrams that carry their own
 * numbers, so they may be lost or arrive out of order. CookieJar works apart from this: it ties a
 * cookie to an address and the time without storing anything.
 */
#include <openssl/crypto.h>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>

#include <algorithm>
#include <bitset>
#include <chrono>
#include <exception>

#include "net/tunnel/Cipher.h"
#include "net/tunnel/Noise.h"
#include "net/tunnel/Tunnel.h"

namespace cat {
namespace {

using net::tunnel::Cipher;
using net::tunnel::Key;

constexpr int NumberSize = 8;
static_assert(AuthenticatedEncryption::OVERHEAD_BYTES == Cipher::TagSize + NumberSize);
constexpr uint64_t WindowSize = 2048;  // how far datagrams may arrive out of order

// Reads exactly 32 bytes. Given a whole handshake message of 48 bytes, this yields the sender's
// new public key, which comes first.
Key ReadKey(const void* bytes) {
  Key key;
  std::memcpy(key.data(), bytes, key.size());
  return key;
}

// The key and cipher code throws when OpenSSL fails; callers here get false instead.
template <class Work>
bool Try(Work work) {
  try {
    return work();
  } catch (const std::exception&) {
    return false;
  }
}

// Remembers which of the latest datagrams have arrived.
class Arrivals {
 public:
  bool IsNew(uint64_t number) const {
    if (number >= m_End) return true;
    // The window holds one slot for each of the last 2048 numbers. With an end of 3000, 952 can
    // still be new, but 951 is too old, as its slot now belongs to 2999.
    return m_End - number <= WindowSize && !m_Seen[number % WindowSize];
  }
  void Add(uint64_t number) {
    // After a jump of a whole window no slot is still valid, so all are cleared at once instead of
    // stepping through each skipped number. In a shorter jump, from an end of 10 to number 12, the
    // loop clears slots 10 to 12, so 10 and 11 can still arrive late.
    if (number >= m_End + WindowSize) {
      m_Seen.reset();
      m_End = number;
    }
    while (m_End <= number) m_Seen[m_End++ % WindowSize] = false;
    m_Seen[number % WindowSize] = true;
  }

 private:
  uint64_t m_End = 0;  // the number after the latest one
  std::bitset<WindowSize> m_Seen;
};

}  // namespace

// The time taken does not depend on where the bytes differ, so it tells nothing about a secret
// value.
bool SecureEqual(const void* a, const void* b, int bytes) {
  return CRYPTO_memcmp(a, b, std::size_t(bytes)) == 0;
}

// Each direction has its own key, so both sides can count their datagrams from 0 without using a
// number twice with one key.
struct AuthenticatedEncryption::Session {
  Session(const Key& outgoing, const Key& incoming, const Key& transcript)
      : Out(outgoing, Cipher::Sealing), In(incoming, Cipher::Opening), Transcript(transcript) {}

  Cipher Out;
  Cipher In;
  Key Transcript;
  uint64_t Sent = 0;
  Arrivals Arrived;
};

AuthenticatedEncryption::AuthenticatedEncryption() = default;
AuthenticatedEncryption::~AuthenticatedEncryption() = default;
AuthenticatedEncryption& AuthenticatedEncryption::operator=(
    AuthenticatedEncryption&& other) noexcept = default;

// Appends the tag and the number to the text: 100 bytes become 124, with the tag at 100 and the
// number at 116, lowest byte first. The buffer needs room for these 24 bytes.
bool AuthenticatedEncryption::Encrypt(u8* buffer, unsigned bufferBytes, unsigned& messageBytes) {
  if (!m_Session || messageBytes + OVERHEAD_BYTES > bufferBytes) return false;
  return Try([&] {
    u8* const tag = buffer + messageBytes;
    // The number is used up even if sealing fails, so no later text can get it again.
    const uint64_t number = m_Session->Sent++;
    m_Session->Out.Seal(number, {}, {buffer, messageBytes}, tag);
    for (int i = 0; i < NumberSize; ++i) tag[Cipher::TagSize + i] = u8(number >> (8 * i));
    messageBytes += OVERHEAD_BYTES;
    return true;
  });
}

bool AuthenticatedEncryption::Decrypt(u8* buffer, unsigned& messageBytes) {
  if (!m_Session || messageBytes < OVERHEAD_BYTES) return false;
  const unsigned textBytes = messageBytes - OVERHEAD_BYTES;
  const u8* const tag = buffer + textBytes;
  uint64_t number = 0;
  for (int i = 0; i < NumberSize; ++i) number |= uint64_t(tag[Cipher::TagSize + i]) << (8 * i);
  // The number is not authenticated by itself, but it forms the nonce, so a changed number makes
  // the tag wrong.
  if (!m_Session->Arrived.IsNew(number) ||
      !m_Session->In.Open(number, {}, {buffer, textBytes}, tag)) {
    return false;
  }
  // Only a datagram with a right tag may be recorded. Otherwise a damaged number could move the
  // window far ahead, and real datagrams would count as too old.
  m_Session->Arrived.Add(number);
  messageBytes = textBytes;
  return true;
}

// The proof is the handshake's transcript hash, which both sides hold, so each can check the
// other's against its own.
bool AuthenticatedEncryption::GenerateProof(u8* proof, int proofBytes) const {
  if (!m_Session || proofBytes != int(m_Session->Transcript.size())) return false;
  std::ranges::copy(m_Session->Transcript, proof);
  return true;
}

bool AuthenticatedEncryption::ValidateProof(const u8* proof, int proofBytes) const {
  return m_Session && proofBytes == int(m_Session->Transcript.size()) &&
         SecureEqual(proof, m_Session->Transcript.data(), proofBytes);
}

CookieJar::CookieJar() {
  // Cookies are only as hard to predict as this secret, so the program ends if there are no random
  // bytes.
  if (RAND_bytes(m_Secret, sizeof(m_Secret)) != 1) std::terminate();
}

// Derives a key for the period from the secret, then takes the first 4 bytes of the address's HMAC
// under that key. The same address bytes and period give the same cookie again, so none has to be
// stored.
uint32_t CookieJar::Bake(const void* address, int bytes, int64_t period) const {
  Key secret;
  HMAC(EVP_sha256(), m_Secret, sizeof(m_Secret), reinterpret_cast<const u8*>(&period),
       sizeof(period), secret.data(), nullptr);
  Key mac;
  HMAC(EVP_sha256(), secret.data(), int(secret.size()), static_cast<const u8*>(address),
       std::size_t(bytes), mac.data(), nullptr);
  uint32_t cookie;
  std::memcpy(&cookie, mac.data(), sizeof(cookie));
  return cookie;
}

// Counts whole periods of 30 seconds: 95 seconds give 3. The steady clock is not affected by
// changes to the system time.
static int64_t PresentPeriod() {
  return std::chrono::steady_clock::now().time_since_epoch() / std::chrono::seconds(30);
}

uint32_t CookieJar::Generate(const void* address, int bytes) const {
  return Bake(address, bytes, PresentPeriod());
}

bool CookieJar::Verify(const void* address, int bytes, uint32_t cookie) const {
  const int64_t period = PresentPeriod();
  // Accepting the previous period too keeps a cookie valid for 30 to 60 seconds, depending on when
  // in its period it was made.
  return cookie == Bake(address, bytes, period) || cookie == Bake(address, bytes, period - 1);
}

struct ClientEasyHandshake::State {
  Key Server;
  net::tunnel::KeyPair Fresh;
  net::tunnel::Handshake Handshake;
};

ClientEasyHandshake::ClientEasyHandshake() = default;
ClientEasyHandshake::~ClientEasyHandshake() = default;

bool ClientEasyHandshake::Initialize(const void* serverPublicKey) {
  return Try([&] {
    const Key server = ReadKey(serverPublicKey);
    m_State.reset(
        new State{server, net::tunnel::KeyPair::Generate(), net::tunnel::Handshake(server)});
    return true;
  });
}

bool ClientEasyHandshake::GenerateChallenge(void* challenge) {
  if (!m_State) return false;
  return Try([&] {
    // Mixes in the secret of the new key and the server's fixed key, so only the holder of the
    // server's private key can answer. Writing advances the handshake, so another challenge needs
    // a new Initialize.
    const auto message =
        m_State->Handshake.Write(m_State->Fresh, m_State->Fresh.Private, m_State->Server);
    if (message) std::memcpy(challenge, message->data(), message->size());
    return message.has_value();
  });
}

bool ClientEasyHandshake::ProcessAnswer(const void* answer, AuthenticatedEncryption* encryption) {
  if (!m_State) return false;
  return Try([&] {
    net::tunnel::Message message;
    std::memcpy(message.data(), answer, message.size());
    // Reading changes the handshake even when it fails. Working on a copy lets the right answer
    // still succeed after a wrong one.
    net::tunnel::Handshake handshake = m_State->Handshake;
    if (!handshake.Read(message, m_State->Fresh.Private, ReadKey(answer))) return false;
    const net::tunnel::SessionKeys keys = handshake.Split();
    encryption->m_Session = std::make_unique<AuthenticatedEncryption::Session>(
        keys.FromClient, keys.FromServer, keys.Transcript);
    return true;
  });
}

struct ServerEasyHandshake::Keys : net::tunnel::KeyPair {};

ServerEasyHandshake::ServerEasyHandshake() = default;
ServerEasyHandshake::~ServerEasyHandshake() = default;

bool ServerEasyHandshake::Initialize(const void* publicKey, const void* privateKey) {
  return Try([&] {
    const auto pair = net::tunnel::KeyPair::FromPrivate(ReadKey(privateKey));
    // Refuses a public key that does not belong to the private one, since clients that use it
    // could not complete a handshake.
    if (!pair || pair->Public != ReadKey(publicKey)) return false;
    m_Keys.reset(new Keys{*pair});
    return true;
  });
}

bool ServerEasyHandshake::ProcessChallenge(const void* challenge, void* answer,
                                           AuthenticatedEncryption* encryption) {
  if (!m_Keys) return false;
  return Try([&] {
    net::tunnel::Message message;
    std::memcpy(message.data(), challenge, message.size());
    const Key client = ReadKey(challenge);
    // Each challenge gets its own handshake, and the fixed keys stay unchanged, so one object can
    // answer many clients.
    net::tunnel::Handshake handshake(m_Keys->Public);
    if (!handshake.Read(message, m_Keys->Private, client)) return false;
    const auto fresh = net::tunnel::KeyPair::Generate();
    const auto reply = handshake.Write(fresh, fresh.Private, client);
    if (!reply) return false;
    std::memcpy(answer, reply->data(), reply->size());
    // The keys must be split after the reply is written, as the client splits its own after
    // reading it.
    const net::tunnel::SessionKeys keys = handshake.Split();
    // The order is the reverse of the client's: what the server sends with, the client receives
    // with.
    encryption->m_Session = std::make_unique<AuthenticatedEncryption::Session>(
        keys.FromServer, keys.FromClient, keys.Transcript);
    return true;
  });
}

}  // namespace cat
