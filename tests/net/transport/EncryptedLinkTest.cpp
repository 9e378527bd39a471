#include <arpa/inet.h>
#include <gmock/gmock.h>

#include <chrono>
#include <filesystem>
#include <thread>

#include "../../FreePort.h"
#include "Machine.h"
#include "engine/device/Files.h"
#include "net/transport/BitStream.h"
#include "net/transport/Notice.h"
#include "net/transport/Peer.h"
#include "net/tunnel/KeyFiles.h"

namespace net {
namespace {

using testing::HasSubstr;
using testing::Not;
using namespace tunnel;

constexpr uint32_t Loopback = 0x7F000001;

template <class Test>
bool WaitFor(Test test, double seconds = 10) {
  const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
  while (!test()) {
    if (std::chrono::steady_clock::now() > end) return false;
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return true;
}

// Forwards the datagrams between a client and a server, and reads all of them.
class Relay {
 public:
  // If true, datagrams are lost, repeated, reordered, changed and forged after the connection has
  // been set up.
  bool IsHostile = false;
  std::string Heard;

  explicit Relay(uint16_t serverPort) : m_ServerPort(serverPort) {}
  ~Relay() {
    close(m_ToClient);
    close(m_ToServer);
  }

  uint16_t Port() const { return m_Port; }
  void Step() {
    Pass(m_ToClient, m_ToServer, m_ClientPort, m_ServerPort);
    uint16_t server = 0;
    Pass(m_ToServer, m_ToClient, server, m_ClientPort);
  }

 private:
  static int Open(uint16_t port) {
    const int handle = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK, 0);
    const sockaddr_in address = At(port);
    bind(handle, reinterpret_cast<const sockaddr*>(&address), sizeof(address));
    return handle;
  }
  static sockaddr_in At(uint16_t port) {
    return {.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(Loopback)}};
  }
  void Pass(int from, int to, uint16_t& sender, const uint16_t& receiver) {
    char bytes[2000];
    sockaddr_in address;
    socklen_t length = sizeof(address);
    for (;;) {
      const auto size =
          recvfrom(from, bytes, sizeof(bytes), 0, reinterpret_cast<sockaddr*>(&address), &length);
      if (size < 0) return;
      sender = ntohs(address.sin_port);
      const std::string datagram(bytes, std::size_t(size));
      Heard += datagram;
      for (const std::string& sent : IsHostile ? Spoil(datagram) : std::vector{datagram}) {
        const sockaddr_in target = At(receiver);
        sendto(to, sent.data(), sent.size(), 0, reinterpret_cast<const sockaddr*>(&target),
               sizeof(target));
      }
    }
  }
  std::vector<std::string> Spoil(const std::string& datagram) {
    std::string changed = datagram;
    changed[std::size_t(m_Count) % changed.size()] ^= 1;
    switch (++m_Count % 5) {
      case 0:
        return {};
      case 1:
        return {changed, datagram, datagram};
      case 2:
        m_Late.push_back(datagram);
        return {};
      case 3: {
        auto all = std::exchange(m_Late, {});
        all.insert(all.begin(), datagram);
        return all;
      }
      default:
        return {std::string(datagram.size(), 'x'), datagram};
    }
  }

  const uint16_t m_ServerPort;
  const uint16_t m_Port = tests::FreePort();
  const int m_ToClient = Open(m_Port);
  const int m_ToServer = Open(0);
  uint16_t m_ClientPort = 0;
  int m_Count = 0;
  std::vector<std::string> m_Late;
};

TEST(EncryptedLinkTest, SurvivesABadNetworkAndTellsAListenerNothing) {
  const KeyPair keys = KeyPair::Generate();
  const auto server = NewRakNetPeer(), client = NewRakNetPeer();
  ASSERT_EQ(server->Start({.MaxIncoming = 2, .Password = "open sesame", .Keys = keys}), "");
  ASSERT_EQ(client->Start({}), "");
  Relay relay(server->Port());
  const SystemAddress address = {Loopback, relay.Port()};
  client->Connect(address, "open sesame", 50, 100, keys.Public);

  std::vector<std::string> received;
  const auto step = [&] {
    relay.Step();
    BitStream packet;
    SystemAddress sender;
    while (client->Receive(packet, sender)) {
    }
    while (server->Receive(packet, sender)) {
      server->Admit(sender);
      const auto bytes = packet.Bytes();
      if (bytes[0] >= FirstMessageByte) received.emplace_back(bytes.begin() + 1, bytes.end());
    }
  };
  ASSERT_TRUE(WaitFor([&] { return step(), client->IsConnected(address); }));

  relay.IsHostile = true;
  std::vector<std::string> sent;
  for (int i = 0; i < 100; ++i) sent.push_back("our secret " + std::to_string(i));
  sent.push_back(std::string(300'000, 's'));
  for (const std::string& text : sent) {
    const std::string packet = char(FirstMessageByte) + text;
    client->Send({reinterpret_cast<const uint8_t*>(packet.data()), packet.size()}, Priority::High,
                 Reliability::ReliableOrdered, 0, address);
  }
  EXPECT_TRUE(WaitFor([&] { return step(), received.size() == sent.size(); }, 60));
  EXPECT_TRUE(received == sent);
  EXPECT_TRUE(client->IsConnected(address));
  EXPECT_GT(relay.Heard.size(), 300'000);
  for (const char* secret : {"open sesame", "our secret", "ssssssss"})
    EXPECT_EQ(relay.Heard.find(secret), std::string::npos) << secret;
}

class EncryptionSettingsTest : public testing::Test {
 protected:
  EncryptionSettingsTest() {
    std::filesystem::create_directories(m_Folder);
    const KeyPair school = KeyPair::Generate(), other = KeyPair::Generate();
    Write("Private", WritePrivateKey(school));
    Write("Public", WritePublicKey(school.Public));
    Write("OtherPublic", WritePublicKey(other.Public));
    Write("Damaged", "-----BEGIN PUBLIC KEY-----\n");
  }
  ~EncryptionSettingsTest() override { std::filesystem::remove_all(m_Folder); }

  void Write(const std::string& name, const std::string& text) {
    engine::ReplaceFile(m_Folder + "/" + name + ".txt", text);
  }
  // Connects with these keys. An empty key means no encryption. Returns the log lines of both
  // sides.
  std::string Connect(const std::string& serverKey, const std::string& clientKey) {
    const uint16_t port = tests::FreePort();
    Machine server(true, {}, {m_Folder}), phone(false, {}, {m_Folder});
    auto listening = Endpoint("ZarnUdpRakNetServerModule", "players", "", port);
    listening.Crypto = !serverKey.empty();
    listening.PublicKey = "Public";
    listening.PrivateKey = serverKey;
    server.Config->NetworkListServer.Add(listening);
    auto calling = Endpoint("ZarnUdpRakNetClientModule", "battle", "127.0.0.1", port);
    calling.Crypto = !clientKey.empty();
    calling.PublicKey = clientKey;
    phone.Config->NetworkListClient.Add(calling);
    server.Start();
    server.Run([&] { server.Server->Connect(1000, 0, nullptr); });
    phone.Start();
    bool isOver = false;
    phone.Run([&] {
      phone.Client->Connect(
          0, 3, 200, [&] { isOver = true; }, [&] { isOver = true; });
    });
    WaitFor([&] {
      server.Step(0.001);
      phone.Step(0.001);
      return isOver;
    });
    return server.Log + phone.Log;
  }

  const std::string m_Folder = testing::TempDir() + "/keys" + std::to_string(getpid());
};

TEST_F(EncryptionSettingsTest, ConnectOnlyWhatFitsAndSayWhatDoesNot) {
  const struct {
    std::string ServerKey, ClientKey, Log;
  } cases[] = {
      {"Private", "Public", "is connected"},
      {"", "", "is connected"},
      {"Private", "OtherPublic", "the server has another key than the one that is configured"},
      {"Private", "", "the server wants an encrypted connection"},
      {"", "Public", "the server does not encrypt, and this connection must be"},
      {"Private", "Missing", "\"Missing\" holds no public key"},
      {"Private", "Damaged", "\"Damaged\" holds no public key"},
      {"Missing", "Public",
       "The server cannot listen for players: \"Missing\" holds no private key"},
  };
  for (const auto& [serverKey, clientKey, log] : cases) {
    const std::string told = Connect(serverKey, clientKey);
    EXPECT_THAT(told, HasSubstr(log));
    if (log != "is connected") EXPECT_THAT(told, Not(HasSubstr("is connected")));
  }
}

}  // namespace
}  // namespace net
