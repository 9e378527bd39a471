#pragma once

#include <cstdint>
#include <cstring>
#include <memory>

// The classes that RakNet's security needs, with the names that it expects. They must not throw,
// because RakNet's threads catch no exceptions. This header must compile as C++14, like RakNet.

#define CAT_AUDIT_PRINTF(...)
#define CAT_OBJCLR(object) std::memset(&(object), 0, sizeof(object))

namespace cat {

using u8 = uint8_t;

bool SecureEqual(const void* a, const void* b, int bytes);

struct EasyHandshake {
  static constexpr int PUBLIC_KEY_BYTES = 32;
  static constexpr int PRIVATE_KEY_BYTES = 32;
  static constexpr int CHALLENGE_BYTES = 48;
  static constexpr int ANSWER_BYTES = 48;
  static constexpr int PROOF_BYTES = 32;
  static constexpr int IDENTITY_BYTES = 1;  // clients have no keys of their own
};

// Encrypts and decrypts the datagrams of one connection. Each datagram has a number, so some may be
// lost or arrive in another order, and none is accepted twice.
class AuthenticatedEncryption {
 public:
  static constexpr int OVERHEAD_BYTES = 24;

  AuthenticatedEncryption();
  ~AuthenticatedEncryption();
  AuthenticatedEncryption& operator=(AuthenticatedEncryption&& other) noexcept;

  // Both work in place and change the length. They return false if that is impossible; the buffer
  // is then unusable.
  bool Encrypt(u8* buffer, unsigned bufferBytes, unsigned& messageBytes);
  bool Decrypt(u8* buffer, unsigned& messageBytes);
  // Proves to the other side that both have taken part in the same handshake.
  bool GenerateProof(u8* proof, int proofBytes) const;
  bool ValidateProof(const u8* proof, int proofBytes) const;

 private:
  friend class ClientEasyHandshake;
  friend class ServerEasyHandshake;
  struct Session;
  std::unique_ptr<Session> m_Session;
};

// Lets a server verify that a client can receive packets at its address, without storing anything
// about the client.
class CookieJar {
 public:
  CookieJar();
  uint32_t Generate(const void* address, int bytes) const;
  bool Verify(const void* address, int bytes, uint32_t cookie) const;

 private:
  uint32_t Bake(const void* address, int bytes, int64_t period) const;

  u8 m_Secret[32];
};

class ClientEasyHandshake {
 public:
  ClientEasyHandshake();
  ~ClientEasyHandshake();

  bool Initialize(const void* serverPublicKey);
  bool GenerateChallenge(void* challenge);
  // An invalid answer changes nothing, because the right one may still arrive.
  bool ProcessAnswer(const void* answer, AuthenticatedEncryption* encryption);

  bool SetIdentity(const void*, const void*) { return false; }
  bool ProcessAnswerWithIdentity(const void*, void*, AuthenticatedEncryption*) { return false; }

 private:
  struct State;
  std::unique_ptr<State> m_State;
};

class ServerEasyHandshake {
 public:
  ServerEasyHandshake();
  ~ServerEasyHandshake();

  // False if the two keys do not belong together.
  bool Initialize(const void* publicKey, const void* privateKey);
  void FillCookieJar(CookieJar*) {}  // not needed, because the jar creates its own secret
  bool ProcessChallenge(const void* challenge, void* answer, AuthenticatedEncryption* encryption);

  bool VerifyInitiatorIdentity(const void*, const void*, void*) { return false; }

 private:
  struct Keys;
  std::unique_ptr<Keys> m_Keys;
};

}  // namespace cat
