/*
 * Compares the real transport with its twin in memory and checks two matters of timing. PeerStory
 * plays one fixed sequence of connections, refusals and closures, and writes what each peer hears
 * into a text. The text from real sockets must equal the one from MemoryNetwork. The other tests
 * look at sequenced packets on a busy line and at a phone that sleeps past the time limit.
 */
#include "net/transport/Peer.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "Datagrams.h"
#include "engine/core/Application.h"
#include "net/transport/BitStream.h"
#include "net/transport/MemoryNetwork.h"
#include "net/transport/Notice.h"

namespace net {
namespace {

// Records the transport events of a server and two clients that connect and disconnect.
class PeerStory {
 public:
  std::string Tell() {
    // Port 0 lets the system choose a free port, which Port() then tells. With one place, a second
    // client can be refused.
    m_Server->Start({.Port = 0, .MaxIncoming = 1, .Password = "secret"});
    m_Client->Start({});
    m_Other->Start({});
    m_Address = {0x7F000001, m_Server->Port()};

    Connect(*m_Client, "secret", "server 19 ");
    // Needs the address that Listen took from the server's last packet, so it has to follow the
    // wait in Connect.
    m_Server->Admit(m_Player);
    Note(m_Client->Connect(m_Address, "secret", 6, 100) == Peer::Attempt::AlreadyConnected);
    Connect(*m_Other, "secret", "other 20 ");
    // The connection is closed right after this call, and the packet must still arrive before the
    // closure: "server 134 server 21".
    m_Client->Send(std::vector{FirstMessageByte}, Priority::High, Reliability::ReliableOrdered, 0,
                   m_Address);
    m_Client->Close(m_Address);
    // The connection counts as ended at once, but a new attempt is turned away until the closing
    // is complete.
    Note(m_Client->IsConnected(m_Address));
    Note(m_Client->Connect(m_Address, "secret", 6, 100) == Peer::Attempt::Closing);
    Wait("client 21 ");
    Connect(*m_Other, "secret", "server 19 ");
    m_Server->Close(m_Player);
    Wait("other 21 ");
    Connect(*m_Other, "wrong", "other 24 ");
    Connect(*m_Client, "secret", "server 19 ");
    // The client from the line above was not admitted, unlike at the start, and here the newcomer
    // gets the only place instead of a refusal.
    Connect(*m_Other, "secret", "server 19 ");  // takes the place of the other one
    m_Server->Shutdown(300);
    Wait("other 21 ");
    Connect(*m_Other, "secret", "other 17 ");
    return m_Told;
  }

 private:
  void Note(bool truth) { m_Told += truth ? "yes " : "no "; }
  // An attempt is refused while an earlier connection is still closing, so time has to pass until
  // one is accepted.
  void Connect(Peer& peer, const std::string& password, const std::string& last) {
    while (peer.Connect(m_Address, password, 2, 50) == Peer::Attempt::Closing) Step();
    Wait(last);
  }
  // The events of each peer are in order, but the order between the peers is random.
  void Wait(const std::string& last) {
    m_Heard[0] = m_Heard[1] = m_Heard[2] = "";
    for (int i = 0;
         i < 3000 && (m_Heard[0] + m_Heard[1] + m_Heard[2]).find(last) == std::string::npos; ++i) {
      Step();
    }
    // The awaited event may come before those of the other peers. The extra steps collect these
    // too, and joining the texts in a fixed order makes two stories comparable.
    for (int i = 0; i < 40; ++i) Step();
    m_Told += m_Heard[0] + m_Heard[1] + m_Heard[2] + "/ ";
  }
  void Step() {
    // Real sockets need real time and the twin needs the time of the application, so both advance
    // by a millisecond.
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    engine::Application::Current().Step(0.001);
    Listen(*m_Server, 0, "server ");
    Listen(*m_Client, 1, "client ");
    Listen(*m_Other, 2, "other ");
  }
  void Listen(Peer& peer, int index, const std::string& name) {
    BitStream packet;
    SystemAddress sender;
    while (peer.Receive(packet, sender)) {
      if (index == 0) m_Player = sender;
      m_Heard[index] += name + std::to_string(packet.Bytes()[0]) + " ";
    }
  }

  std::unique_ptr<Peer> m_Server = NewPeer();
  std::unique_ptr<Peer> m_Client = NewPeer();
  std::unique_ptr<Peer> m_Other = NewPeer();
  SystemAddress m_Address;
  SystemAddress m_Player;
  std::string m_Heard[3];
  std::string m_Told;
};

TEST(PeerTest, TheTwinInMemoryGivesTheSameNotices) {
  MemoryNetwork network;
  engine::Application application;
  const engine::Application::Scope scope(application);
  const std::string real = PeerStory().Tell();
  // The peers are made along with PeerStory, so joining here affects the second story only.
  network.Join();
  EXPECT_EQ(PeerStory().Tell(), real);
  EXPECT_EQ(real,
            "server 19 client 16 / yes other 20 / no yes server 134 server 21 client 21 / "
            "server 19 other 16 / server 21 other 21 / other 24 / server 19 client 16 / "
            "server 22 server 19 other 16 / other 21 / other 17 / ");
}

TEST(PeerTest, PositionsDoNotQueueBehindWhatTheLineStillCarries) {
  engine::Application application;
  const engine::Application::Scope scope(application);
  const auto server = NewPeer(), client = NewPeer();
  server->Start({.MaxIncoming = 1, .IsPacedByFrames = true});
  client->Start({.IsPacedByFrames = true});
  const SystemAddress address{0x7F000001, server->Port()};
  client->Connect(address, "", 10, 100);
  SystemAddress player;
  // Plays one frame of a peer. Reading lies between BeginFrame and EndFrame because both peers are
  // paced by frames.
  const auto run = [&](Peer& peer) {
    std::string heard;
    BitStream packet;
    SystemAddress sender;
    peer.BeginFrame();
    while (peer.Receive(packet, sender)) {
      if (&peer == server.get()) player = sender;
      if (packet.Bytes()[0] == FirstMessageByte) heard += char(packet.Bytes()[1]);
    }
    peer.EndFrame();
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return heard;
  };
  const auto send = [&](char name, std::size_t size, Reliability reliability) {
    // The name fills the packet and the first byte is then replaced, so run finds the name in the
    // second byte.
    std::vector<uint8_t> bytes(size, uint8_t(name));
    bytes[0] = FirstMessageByte;
    server->Send(bytes, Priority::High, reliability, 0, player);
  };
  for (int i = 0; i < 3000 && !(player.IsReal() && server->IsConnected(player)); ++i) {
    run(*client);
    run(*server);
  }
  server->Admit(player);

  send('a', 1200, Reliability::ReliableOrdered);
  // The client gets no frame here, so the large packet is still on its way when b is sent. As a
  // sequenced packet b is left out instead of queued, and only c, sent on a clear line, follows a.
  for (int i = 0; i < 3; ++i) run(*server);
  send('b', 10, Reliability::UnreliableSequenced);
  std::string heard;
  for (int i = 0; i < 300; ++i) {
    heard += run(*client);
    run(*server);
  }
  send('c', 10, Reliability::UnreliableSequenced);
  for (int i = 0; i < 300; ++i) {
    run(*server);
    heard += run(*client);
  }
  EXPECT_EQ(heard, "ac");
}

TEST(PeerTest, WhoeverWakesTooLateIsNotDeceivedByWhatHasArrivedMeanwhile) {
  for (const int late : {-1, 1}) {
    Endpoint server, phone;
    server.SendMessage("news");
    server.Step();
    // The datagram was sent in time but is taken only after the sleep. One second before the limit
    // its message is received; one second after it, the phone must count as dead and receive
    // nothing.
    phone.Sleep(Endpoint::SecondsUntilLost + late);
    for (const std::string& datagram : server.Sent) phone.Take(datagram);
    EXPECT_EQ(phone.Received.size(), late < 0);
    EXPECT_EQ(phone.IsDead(), late > 0);
  }
}

}  // namespace
}  // namespace net
