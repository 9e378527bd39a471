/*
 * Checks how the server hands arrived packets to the callbacks of its managers, and to which
 * players it sends. A ScriptedPeer stands in for the real transport: a test queues packets in
 * m_Script, one Step lets the server take them in order, and the callback on m_Map notes each
 * status in m_Heard. What the server sends ends up in m_Script.Sent. The last test uses no peer
 * and only asks which managers a build offers.
 */
#include <gmock/gmock.h>

#include "Machine.h"
#include "ScriptedPeer.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/transport/Notice.h"

namespace net {
namespace {

class HandOverTest : public testing::Test {
 protected:
  HandOverTest() {
    m_Machine.Config->NetworkListServer.Add(Endpoint("ZarnUdpRakNetServerModule", "", "", 1));
    m_Machine.Start();
    m_Machine.Run([&] {
      // UsePeers has to come before Connect, so that the server works on m_Script instead of a
      // real port.
      UsePeers([&] { return std::make_unique<ScriptedPeer>(m_Script); });
      m_Machine.Server->Connect(0, 0, nullptr);
      m_Map = m_Machine.Server->GetManager<Map::ServerManager>();
      m_Map->SetCallBack<Error>(5, [&](const Shared<Error>& error, const SystemAddress& sender) {
        // The status is noted before the special cases, so 13 and 99 appear in m_Heard although
        // the handler then throws or ends the server.
        m_Heard.push_back(error->Status);
        if (error->Status == 13) throw std::runtime_error("an unlucky number");
        if (error->Status == 99) m_Machine.Server->Shutdown();
      });
    });
  }

  void Arrive(const SystemAddress& sender, std::vector<uint8_t> bytes) {
    m_Script.Arriving.push_back({sender, std::move(bytes)});
  }
  void ArriveError(const SystemAddress& sender, uint8_t status) {
    // The bytes are the manager's, the message number 5, the status in four bytes with the highest
    // first, and a text length of 0 in two bytes.
    Arrive(sender, {134 + 33, 5, 0, 0, 0, status, 0, 0});
  }

  const SystemAddress m_Ann{0x0A000001, 5000, 0};
  const SystemAddress m_Bob{0x0A000002, 5000, 1};
  const SystemAddress m_Eve{0x0A000003, 5000, 2};
  Machine m_Machine{true};
  ScriptedPeer::Script m_Script;
  engine::Ref<ZarnUdpRakNetBaseServer> m_Map;
  std::vector<int> m_Heard;
};

TEST_F(HandOverTest, OnlyPlayersAreHeardAndABadPacketIsDropped) {
  // Eve never announces herself, so her status 1 must not be heard. Ann's 4 must not be heard
  // either, because it follows her DisconnectionNotification.
  ArriveError(m_Eve, 1);
  Arrive(m_Ann, {uint8_t(Notice::NewIncomingConnection)});
  ArriveError(m_Ann, 2);
  ArriveError(m_Ann, 13);
  // None of these packets may reach the callback or keep the server from reading on, which the
  // status 3 behind them proves.
  for (const std::vector<uint8_t>& bytes : {std::vector<uint8_t>{},
                                            {134},
                                            {255},
                                            {27, 1, 2, 3, 4, 134 + 33, 5},
                                            {134 + 33},
                                            {134 + 33, 6},
                                            {134 + 2, 5},
                                            {31},
                                            {32}}) {
    Arrive(m_Ann, bytes);
  }
  ArriveError(m_Ann, 3);
  Arrive(m_Ann, {uint8_t(Notice::DisconnectionNotification)});
  ArriveError(m_Ann, 4);
  m_Machine.Step(0.02);
  EXPECT_THAT(m_Heard, testing::ElementsAre(2, 13, 3));
  EXPECT_THAT(m_Machine.Log, testing::HasSubstr("Map.SpawnObjectBroadcast from 10.0.0.1|5000"));
  EXPECT_THAT(m_Machine.Log, testing::HasSubstr("an unlucky number"));
}

TEST_F(HandOverTest, AHandlerMayEndTheServer) {
  Arrive(m_Ann, {uint8_t(Notice::NewIncomingConnection)});
  ArriveError(m_Ann, 99);
  // This packet is already queued when 99 ends the server, so it shows that nothing is handed over
  // afterwards.
  ArriveError(m_Ann, 5);
  m_Machine.Step(0.02);
  EXPECT_THAT(m_Heard, testing::ElementsAre(99));
  EXPECT_FALSE(m_Map);
}

TEST_F(HandOverTest, ABroadcastGoesToAllPlayersButOne) {
  for (const SystemAddress& player : {m_Ann, m_Bob}) {
    Arrive(player, {uint8_t(Notice::NewIncomingConnection)});
  }
  m_Machine.Step(0.02);
  const std::vector<uint8_t> bytes = {134 + 33, 7, 0, 0, 0, 1, 0, 1, 'x'};
  const Error error(1, "x");
  m_Machine.Run([&] {
    // The address names the player to leave out. The default one matches nobody, so Ann and Bob
    // both get the packet, while the next call reaches only Bob.
    m_Map->BroadcastData(7, SystemAddress(), error);
    m_Map->BroadcastData(7, m_Ann, error, Reliability::UnreliableSequenced);
    m_Map->SendData(7, m_Ann, error);
    SystemAddress simulated;
    // Nothing may go out for this index, so Sent holds four entries: two, one and one from the
    // calls above.
    simulated.systemIndex = 65000;
    m_Map->SendData(7, simulated, error);
  });
  EXPECT_THAT(m_Script.Sent,
              testing::ElementsAre(std::pair(m_Ann, bytes), std::pair(m_Bob, bytes),
                                   std::pair(m_Bob, bytes), std::pair(m_Ann, bytes)));
}

TEST(ManagerTableTest, CheatsAreServedOnlyDuringDevelopment) {
  for (const auto build : {framework::ZarnBuildMode::Production, framework::ZarnBuildMode::Qa}) {
    Machine machine(true);
    machine.Config->NetworkListServer.Add(Endpoint("ZarnUdpRakNetServerModule", "", "", 1));
    machine.Start();
    machine.Run([&] {
      framework::ZarnFrameWorkStatic::Current().ModeBuild = build;
      const auto cheats = machine.Server->GetManager(VornUdpRakNetSystemId::DebugingToolSystem);
      EXPECT_EQ(bool(cheats), build == framework::ZarnBuildMode::Qa);
    });
  }
}

}  // namespace
}  // namespace net
