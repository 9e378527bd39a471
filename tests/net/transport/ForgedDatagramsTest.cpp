#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <functional>
#include <random>
#include <thread>
#include <utility>

#include "Datagrams.h"
#include "net/transport/BitStream.h"
#include "net/transport/Notice.h"
#include "net/transport/Peer.h"
#include "net/tunnel/Tunnel.h"

namespace net {
namespace {

using std::string;

string Big(uint32_t value, int bytes) {
  string text;
  while (bytes-- > 0) text += char(value >> bytes * 8);
  return text;
}
string Little24(uint32_t value) {
  return {char(value), char(value >> 8), char(value >> 16)};
}
string Data(uint32_t number, const string& message) {
  return "\x84" + Little24(number) + message;
}
string Fragment(uint32_t count, uint32_t id, uint32_t index, uint32_t bits = 8) {
  return "\x10" + Big(bits, 2) + Big(count, 4) + Big(id, 2) + Big(index, 4) +
         string((bits + 7) / 8, 'x');
}
string Range(char kind, uint32_t first, uint32_t last) {
  return kind + Big(1, 2) + '\0' + Little24(first) + Little24(last);
}

string Unreliable(const string& message) {
  return '\0' + Big(uint32_t(message.size()) * 8, 2) + message;
}
string ConnectionRequest(const string& password) {
  return Unreliable('\x09' + string(17, '\0') + password);
}

string Written(const SystemAddress& address) {
  return '\x04' + Big(~address.Ip, 4) + Big(address.Port, 2);
}

constexpr uint32_t Loopback = 0x7F000001;

// Connects from a plain socket with its own address on this machine and identifies as the stranger
// with this number. Then sends the other datagrams.
void OpenAsStranger(uint16_t port, uint32_t from, uint32_t number,
                    std::vector<string> datagrams = {}, const string& handshake = "") {
  const string magic =
      Big(0x00FFFF00, 4) + string(4, '\xfe') + string(4, '\xfd') + Big(0x12345678, 4);
  datagrams.insert(datagrams.begin(), '\x07' + magic + handshake + Written({Loopback, port}) +
                                          Big(1400, 2) + Big(1, 4) + Big(number, 4));
  const sockaddr_in self{AF_INET, 0, {htonl(from)}, {}};
  const sockaddr_in address{AF_INET, htons(port), {htonl(Loopback)}, {}};
  const int stranger = socket(AF_INET, SOCK_DGRAM, 0);
  bind(stranger, reinterpret_cast<const sockaddr*>(&self), sizeof self);
  for (const string& datagram : datagrams) {
    sendto(stranger, datagram.data(), datagram.size(), 0,
           reinterpret_cast<const sockaddr*>(&address), sizeof address);
  }
  close(stranger);
}

// Returns the first byte of each packet that the server receives, up to the connection of a player.
std::vector<int> ListenUntilConnected(Peer& server) {
  std::vector<int> heard;
  BitStream packet;
  SystemAddress sender;
  for (int i = 0; i < 10'000; ++i) {
    while (server.Receive(packet, sender)) {
      heard.push_back(packet.Bytes()[0]);
      if (Notice(heard.back()) == Notice::NewIncomingConnection) return heard;
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  return heard;
}

TEST(ForgedDatagrams, AStrangerReachesNeitherTheGameNorThePlayersAtItsAddress) {
  const int game = FirstMessageByte, connected = int(Notice::NewIncomingConnection);
  const string message = Unreliable({char(game), 1});
  const string localNotice = Unreliable({char(Notice::ConnectionAttemptFailed)});
  const string acceptance = Unreliable(char(Notice::ConnectionRequestAccepted) + string(200, '\0'));
  const struct {
    const char* Name;
    string Messages;
    std::vector<int> Heard;
  } cases[] = {{"the right password", ConnectionRequest("secret") + message, {game, connected}},
               {"a wrong password", ConnectionRequest("wrong") + message, {connected}},
               {"no password", message, {connected}},
               {"an answer that the server has not asked for",
                ConnectionRequest("secret") + acceptance,
                {connected}},
               {"a notice that only the transport itself may give",
                localNotice + ConnectionRequest("secret") + message,
                {connected}}};
  for (const auto& attack : cases) {
    const auto server = NewRakNetPeer(), player = NewRakNetPeer();
    ASSERT_EQ(server->Start({.MaxIncoming = 2, .Password = "secret"}), "");
    ASSERT_EQ(player->Start({}), "");
    OpenAsStranger(server->Port(), Loopback, 1, {Data(0, attack.Messages)});
    player->Connect({Loopback, server->Port()}, "secret", 20, 500);
    EXPECT_EQ(ListenUntilConnected(*server), attack.Heard) << attack.Name;
  }
}

TEST(ForgedDatagrams, HalfOpenConnectionsKeepNobodyOut) {
  constexpr int Class = 12;
  const auto server = NewRakNetPeer();
  ASSERT_EQ(server->Start({.MaxConnections = Class + 4, .MaxIncoming = Class}), "");
  std::vector<std::unique_ptr<Peer>> players(Class);
  uint32_t strangers = 0;
  for (; strangers < 100; ++strangers) OpenAsStranger(server->Port(), Loopback + 1, strangers);
  for (auto& player : players) {
    player = NewRakNetPeer();
    ASSERT_EQ(player->Start({}), "");
    player->Connect({Loopback, server->Port()}, "", 20, 500);
  }
  const auto isIn = [&](const auto& player) {
    return player->IsConnected({Loopback, server->Port()});
  };
  // Ends before the ten seconds after which half-open connections time out.
  for (int i = 0; i < 800 && !std::ranges::all_of(players, isIn); ++i) {
    OpenAsStranger(server->Port(), Loopback + 1, strangers++);
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
  }
  EXPECT_EQ(std::ranges::count_if(players, isIn), Class);
}

// With each connection, the client tells under which address it sees the server.
TEST(ForgedDatagrams, AStrangerCannotPassOffAPlayersAddressAsTheServers) {
  const auto server = NewRakNetPeer(), player = NewRakNetPeer();
  ASSERT_EQ(server->Start({.MaxIncoming = 2}), "");
  ASSERT_EQ(player->Start({}), "");
  string lie = '\x13' + Written({Loopback, player->Port()});
  for (int i = 0; i < MAXIMUM_NUMBER_OF_INTERNAL_IDS; ++i) lie += Written({Loopback, 1});
  OpenAsStranger(server->Port(), Loopback, 1,
                 {Data(0, ConnectionRequest("") + Unreliable(lie + string(16, '\0')))});
  ListenUntilConnected(*server);

  player->Connect({Loopback, server->Port()}, "", 20, 500);
  ListenUntilConnected(*server);
  const std::vector<uint8_t> answer = {FirstMessageByte, 1};
  server->Send(answer, Priority::High, Reliability::ReliableOrdered, 0, {Loopback, player->Port()});
  BitStream packet;
  SystemAddress sender;
  for (int i = 0; i < 1000 && packet.Bytes().size() != answer.size(); ++i) {
    while (player->Receive(packet, sender) && packet.Bytes().size() != answer.size()) {
    }
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  EXPECT_THAT(packet.Bytes(), testing::ElementsAreArray(answer));
}

TEST(ForgedDatagrams, AHandshakeFromAForgedAddressTakesNoPlace) {
  // Each connection that was replaced by another one causes a notice.
  const auto countOfPlacesTaken = [](const std::optional<tunnel::KeyPair>& keys) {
    string handshake;
    if (keys) {
      cat::ClientEasyHandshake client;
      string challenge(cat::EasyHandshake::CHALLENGE_BYTES, 0);
      client.Initialize(keys->Public.data());
      client.GenerateChallenge(challenge.data());
      // An attacker with a forged address cannot read the answers, so the cookie is unknown.
      handshake = Big(0x12345678, 4) + '\x01' + challenge;
    }
    const auto server = NewRakNetPeer();
    EXPECT_EQ(server->Start({.MaxConnections = 2, .MaxIncoming = 2, .Keys = keys}), "");
    for (uint32_t i = 0; i < 10; ++i) OpenAsStranger(server->Port(), Loopback, i, {}, handshake);
    std::this_thread::sleep_for(std::chrono::milliseconds(500));
    int count = 0;
    BitStream packet;
    SystemAddress sender;
    while (server->Receive(packet, sender)) ++count;
    return count;
  };
  EXPECT_GT(countOfPlacesTaken(std::nullopt), 0);
  EXPECT_EQ(countOfPlacesTaken(tunnel::KeyPair::Generate()), 0);
}

TEST(ForgedDatagrams, AClientThatAcknowledgesNoAnswersIsDisconnected) {
  Endpoint victim;
  for (uint32_t i = 0; i < 40'000 && !victim.IsDead(); ++i) {
    victim.Take(Data(i, Unreliable("question")));
    victim.SendMessage("answer");
    if (i % 100 == 0) victim.Step();
  }
  EXPECT_TRUE(victim.IsDead());
}

TEST(ForgedDatagrams, EndTheConnectionOfTheirSender) {
  const struct {
    const char* Name;
    uint32_t Count;
    std::function<string(uint32_t)> Datagram;
  } attacks[] = {
      {"four billion fragments", 1, [](uint32_t) { return Data(0, Fragment(0xFFFFFFFF, 1, 0)); }},
      {"25 million fragments", 1, [](uint32_t) { return Data(0, Fragment(25'000'000, 1, 0)); }},
      {"a count that changes", 2,
       [](uint32_t i) { return Data(i, Fragment(i ? 400 : 2, 1, i * 2)); }},
      {"messages that never end", 300, [](uint32_t i) { return Data(i, Fragment(2000, i, 0)); }},
      {"fragments that end within a byte", 2,
       [](uint32_t i) { return Data(i, Fragment(2, 1, i, 1)); }},
      {"a huge acknowledgement", 1, [](uint32_t) { return Range('\xc0', 0, 0xFFFFFE); }},
      {"a loss report without end", 1, [](uint32_t) { return Range('\xa0', 0, 0xFFFFFF); }},
      {"a huge gap in message numbers", 1,
       [](uint32_t) { return Data(0, "\x40" + Big(8, 2) + Little24(999'999) + "x"); }},
      {"ordered messages whose first never comes", 4000, [](uint32_t i) {
         return Data(
             i, "\x60" + Big(9600, 2) + Little24(i) + Little24(i + 1) + '\0' + string(1200, 'x'));
       }}};
  for (const auto& attack : attacks) {
    Endpoint victim;
    for (uint32_t i = 0; i < attack.Count; ++i) victim.Take(attack.Datagram(i));
    EXPECT_TRUE(victim.IsDead()) << attack.Name;
    EXPECT_TRUE(victim.Received.empty()) << attack.Name;
  }
}

// The first message never comes, so the others have to wait. The victim has seen no password.
TEST(ForgedDatagrams, AStrangerMayOnlyHoldAFewMessages) {
  const auto kept = [](bool isAdmitted) {
    Endpoint victim(isAdmitted);
    uint32_t count = 0;
    for (; count < 100 && !victim.IsDead(); ++count) {
      victim.Take(Data(count, "\x60" + Big(8000, 2) + Little24(count) + Little24(count + 1) + '\0' +
                                  string(1000, 'x')));
    }
    return count;
  };
  EXPECT_EQ(kept(true), 100);
  EXPECT_LT(kept(false), 20);
}

TEST(ForgedDatagrams, AFragmentThatComesTwiceCountsOnce) {
  Endpoint victim;
  for (const uint32_t i : {0, 1, 2}) victim.Take(Data(i, Fragment(2, 7, i / 2)));
  EXPECT_EQ(victim.Received, std::vector<string>{"xx"});
  EXPECT_FALSE(victim.IsDead());
}

// The total size of the messages is larger than what one connection may hold at a time.
TEST(ForgedDatagrams, HonestLargeMessagesArriveUnderLoss) {
  Endpoint sender, receiver;
  std::vector<string> messages;
  for (char letter = 'a'; letter < 'g'; ++letter) {
    messages.emplace_back(1'000'000, letter);
    messages.emplace_back(10, letter);
  }
  for (const string& message : messages) sender.SendMessage(message);
  std::minstd_rand random(1);
  for (int step = 0; step < 200'000 && receiver.Received.size() < messages.size(); ++step) {
    for (const auto& [from, to] : {std::pair(&sender, &receiver), {&receiver, &sender}}) {
      from->Step();
      for (const string& datagram : std::exchange(from->Sent, {})) {
        if (random() % 10 != 0) to->Take(datagram);
      }
    }
  }
  EXPECT_FALSE(sender.IsDead() || receiver.IsDead());
  EXPECT_TRUE(receiver.Received == messages);
}

}  // namespace
}  // namespace net
