/*
 * Checks the exact bytes on the wire by playing one end of a connection with plain RakNet, while a
 * Machine runs the program's own code at the other end. One test is a foreign client, the other a
 * foreign server. The test's thread drives both ends, so Stranger::Receive also steps the Machine
 * while it waits. A Stranger answers whoever sent the last packet it received, so each test takes
 * in the connection notice before it sends.
 */
#include <gmock/gmock.h>
#include <raknet/MessageIdentifiers.h>
#include <raknet/RakPeerInterface.h>

#include <chrono>
#include <thread>

#include "Machine.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/base/BaseRecords.h"

namespace net {
namespace {

using Bytes = std::vector<uint8_t>;

// A foreign program that uses only the transport library and bytes written by hand.
class Stranger {
 public:
  Stranger() {
    // Port 0 lets the system pick a free port, which Port() reports after Startup.
    RakNet::SocketDescriptor socket(0, nullptr);
    m_Peer->SetIncomingPassword("open sesame", 11);
    m_Peer->SetMaximumIncomingConnections(1);
    m_Peer->Startup(1, &socket, 1);
  }
  ~Stranger() { RakNet::RakPeerInterface::DestroyInstance(m_Peer); }

  uint16_t Port() const { return m_Peer->GetMyBoundAddress().GetPort(); }
  void Connect(uint16_t port) { m_Peer->Connect("127.0.0.1", port, "open sesame", 11); }
  void Send(const Bytes& bytes) {
    m_Peer->Send(reinterpret_cast<const char*>(bytes.data()), int(bytes.size()), HIGH_PRIORITY,
                 RELIABLE_ORDERED, 0, m_Other, false);
  }
  // Returns the next packet. Empty if none arrives within 5 s.
  Bytes Receive(Machine& machine) {
    for (int i = 0; i < 2500; ++i) {
      machine.Step(0.002);
      if (RakNet::Packet* packet = m_Peer->Receive()) {
        const Bytes bytes(packet->data, packet->data + packet->length);
        m_Other = packet->systemAddress;
        m_Peer->DeallocatePacket(packet);
        return bytes;
      }
      // RakNet's own thread needs real time to deliver; 2500 rounds of 2 ms make up the 5 s.
      std::this_thread::sleep_for(std::chrono::milliseconds(2));
    }
    return {};
  }

 private:
  RakNet::RakPeerInterface* m_Peer = RakNet::RakPeerInterface::GetInstance();
  RakNet::SystemAddress m_Other;
};

TEST(WireBytesTest, AStrangersClientIsServed) {
  Machine server(true);
  server.Config->NetworkListServer.Add(Endpoint("ZarnUdpRakNetServerModule", "", "", 0));
  server.Start();
  uint16_t port = 0;
  server.Run([&] {
    server.Server->Connect(0, 0, nullptr);
    // The port is read from the log of the server. stoi stops at the first character after the
    // digits.
    port = uint16_t(std::stoi(server.Log.substr(server.Log.find("port ") + 5)));
  });
  const auto gameplay = server.Server->GetManager<Gameplay::ServerManager>();
  gameplay->SetCallBack<Error>(Gameplay::MessageId::StartRescueRequest,
                               [&](const Shared<Error>& error, const SystemAddress& sender) {
                                 gameplay->SendData(Gameplay::MessageId::RegisterResponse, sender,
                                                    EmptyResponse(false, error));
                               });
  Stranger client;
  client.Connect(port);
  ASSERT_EQ(client.Receive(server)[0], ID_CONNECTION_REQUEST_ACCEPTED);
  // The body is a big-endian number, the text length 2 and the two UTF-8 bytes of one letter. The
  // answer repeats these eight bytes behind the 0 and 1 that EmptyResponse puts first.
  client.Send({0x8D, 40, 0xFF, 0xFF, 0xFF, 0xFE, 0, 2, 0xC3, 0xA9});
  EXPECT_EQ(client.Receive(server),
            (Bytes{0x8D, 17, 0, 1, 0xFF, 0xFF, 0xFF, 0xFE, 0, 2, 0xC3, 0xA9}));
}

TEST(WireBytesTest, AStrangersServerIsUnderstood) {
  Stranger server;
  Machine phone(false);
  phone.Config->NetworkListClient.Add(
      Endpoint("ZarnUdpRakNetClientModule", "", "127.0.0.1", server.Port()));
  phone.Start();
  const auto room = phone.Client->GetManager<Room::Manager>();
  room->SetCallBack<EmptyResponse>(
      Room::MessageId::LeaveRoomResponse, [&](const Shared<EmptyResponse>& response) {
        room->SendData(Room::MessageId::KickRequest, *response->ErrorData, 0);
      });
  phone.Run([&] { phone.Client->Connect(0); });
  ASSERT_EQ(server.Receive(phone)[0], ID_NEW_INCOMING_CONNECTION);
  // 0x03E9 is 1001. The phone must find the error behind a 2 as well as behind a 1, and ignore the
  // two spare bytes at the end.
  server.Send({0x89, 12, 0, 2, 0, 0, 3, 0xE9, 0, 1, 'x', 99, 99});
  EXPECT_EQ(server.Receive(phone), (Bytes{0x89, 34, 0, 0, 3, 0xE9, 0, 1, 'x'}));
}

}  // namespace
}  // namespace net
