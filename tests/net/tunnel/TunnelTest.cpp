/*
 * Tests the encrypted tunnel on three levels: the handshake and cipher against fixed bytes, a
 * connected pair of ends, and the text form of the keys. The link tests share a fixture whose
 * Connect runs the whole handshake and leaves one end in m_Client and the other in m_Server; Seal
 * then uses the first and Open the second. Fixed private keys let the handshake test compare exact
 * output.
 */
#include "net/tunnel/Tunnel.h"

#include <gmock/gmock.h>

#include <numeric>

#include "net/tunnel/Cipher.h"
#include "net/tunnel/KeyFiles.h"

namespace net::tunnel {
namespace {

// The private key counts up from first, so KeysFrom(1) starts 1, 2, 3. The dereference relies on
// such a key being accepted.
KeyPair KeysFrom(uint8_t first) {
  Key key;
  std::iota(key.begin(), key.end(), first);
  return *KeyPair::FromPrivate(key);
}

template <std::size_t Size>
std::string Hex(const std::array<uint8_t, Size>& bytes) {
  std::string text;
  for (const uint8_t byte : bytes) {
    text += "0123456789abcdef"[byte / 16];
    text += "0123456789abcdef"[byte % 16];
  }
  return text;
}

// The expected values were created by another implementation with the same keys.
TEST(TunnelTest, TheHandshakeIsNoiseNk) {
  const KeyPair own = KeysFrom(1), ofClient = KeysFrom(65), ofServer = KeysFrom(129);
  Handshake client(own.Public), server(own.Public);
  // In Noise NK the client knows the server's lasting key beforehand. The challenge combines that
  // key with the client's one-time key, and the answer combines both one-time keys. Each message
  // is a 32-byte public key and a 16-byte tag, hence 96 hex digits.
  const auto challenge = client.Write(ofClient, ofClient.Private, own.Public);
  EXPECT_EQ(Hex(*challenge),
            "64b101b1d0be5a8704bd078f9895001fc03e8e9f9522f188dd128d9846d48466"
            "bc8063687247c5b6c1d72850911ece9a");
  EXPECT_TRUE(server.Read(*challenge, own.Private, ofClient.Public));
  const auto answer = server.Write(ofServer, ofServer.Private, ofClient.Public);
  EXPECT_EQ(Hex(*answer),
            "883186b800b41d5cf0429695da9b3cc4f328ebcd184a6e482fa578c103f06c77"
            "9216f15e3817d490d8c68d4b5955eb8b");
  EXPECT_TRUE(client.Read(*answer, ofClient.Private, ofServer.Public));

  const std::pair<Key, std::string> sealed[] = {
      {client.Split().FromClient, "e4daffb83ec014695df95a2bc3517d1111ad0373ed"},
      {server.Split().FromServer, "5475ee76247250d898b62a804edc3edc3441f63035"}};
  for (const auto& [key, expected] : sealed) {
    std::array<uint8_t, 21> text = {'h', 'e', 'l', 'l', 'o'};
    // Seals in place: the 5 bytes of text become ciphertext, and the 16-byte tag fills the rest of
    // the 21.
    Cipher(key, Cipher::Sealing).Seal(0, {}, std::span(text).first(5), text.data() + 5);
    EXPECT_EQ(Hex(text), expected);
  }
}

class TunnelLinkTest : public testing::Test {
 protected:
  // The chain stops at the first step that fails. The server's keys are always KeysFrom(1), so the
  // argument decides whether the client expects the right server.
  bool Connect(const Key& expectedServerKey) {
    const KeyPair keys = KeysFrom(1);
    cat::ServerEasyHandshake server;
    cat::ClientEasyHandshake client;
    uint8_t challenge[cat::EasyHandshake::CHALLENGE_BYTES];
    uint8_t answer[cat::EasyHandshake::ANSWER_BYTES];
    return server.Initialize(keys.Public.data(), keys.Private.data()) &&
           client.Initialize(expectedServerKey.data()) && client.GenerateChallenge(challenge) &&
           server.ProcessChallenge(challenge, answer, &m_Server) &&
           client.ProcessAnswer(answer, &m_Client);
  }
  std::string Seal(std::string text) {
    // size keeps the length of the text while the buffer grows, because Encrypt needs room for its
    // overhead.
    unsigned size = unsigned(text.size());
    text.resize(size + cat::AuthenticatedEncryption::OVERHEAD_BYTES);
    EXPECT_TRUE(m_Client.Encrypt(reinterpret_cast<uint8_t*>(text.data()), text.size(), size));
    return text;
  }
  // Returns the content of a datagram. Empty if it is invalid or a duplicate.
  std::string Open(std::string datagram) {
    unsigned size = unsigned(datagram.size());
    // Decrypt overwrites its buffer and sets size to the length of the content. The datagram is a
    // copy, so a test can open the same one twice.
    if (!m_Server.Decrypt(reinterpret_cast<uint8_t*>(datagram.data()), size)) return "";
    return datagram.substr(0, size);
  }

  cat::AuthenticatedEncryption m_Client;
  cat::AuthenticatedEncryption m_Server;
};

TEST_F(TunnelLinkTest, ADatagramIsOpenedOnceAndInAnyOrder) {
  ASSERT_TRUE(Connect(KeysFrom(1).Public));
  std::vector<std::string> sent;
  for (int i = 0; i < 5000; ++i) sent.push_back(Seal("text " + std::to_string(i)));
  // Datagram 999 comes 2001 behind 3000 and must still open. Datagram 2 is 4997 behind 4999 and is
  // refused although it was never opened.
  for (const int i : {1, 0, 3000, 999, 2999, 4999, 3001}) {
    EXPECT_EQ(Open(sent[i]), "text " + std::to_string(i));
    EXPECT_EQ(Open(sent[i]), "");
  }
  EXPECT_EQ(Open(sent[2]), "") << "too old to know whether it came before";
}

TEST_F(TunnelLinkTest, NobodyElseCanMakeOrChangeADatagram) {
  ASSERT_TRUE(Connect(KeysFrom(1).Public));
  const std::string sealed = Seal("text");
  EXPECT_THAT(sealed, testing::Not(testing::HasSubstr("text")));
  for (std::size_t i = 0; i < sealed.size(); ++i) {
    std::string changed = sealed;
    changed[i] ^= 4;
    EXPECT_EQ(Open(changed), "");
    EXPECT_EQ(Open(sealed.substr(0, i)), "");
  }
  // The refused attempts must not count as the datagram's one opening.
  EXPECT_EQ(Open(sealed), "text");
}

TEST_F(TunnelLinkTest, OnlyTheOwnerOfTheKeyCanAnswer) {
  EXPECT_FALSE(Connect(KeysFrom(2).Public));
  EXPECT_FALSE(Connect({})) << "a key that would make every secret the same";
  EXPECT_EQ(Open("without a handshake, nothing is readable"), "");
}

TEST(TunnelKeyFilesTest, GiveBackTheKeysAndNothingElse) {
  const KeyPair keys = KeyPair::Generate();
  const std::string secret = WritePrivateKey(keys), open = WritePublicKey(keys.Public);
  EXPECT_EQ(ReadPublicKey(open), keys.Public);
  EXPECT_EQ(ReadPrivateKey(secret)->Public, keys.Public);
  EXPECT_EQ(ReadPublicKey(secret), std::nullopt);
  EXPECT_EQ(ReadPublicKey(open.substr(0, open.size() / 2)), std::nullopt);
  EXPECT_FALSE(ReadPrivateKey(open));
  EXPECT_FALSE(ReadPrivateKey(""));
}

}  // namespace
}  // namespace net::tunnel
