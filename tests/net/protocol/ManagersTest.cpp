/*
 * Checks that the manager classes cover their systems without overlap, that a manager passes a
 * received message to the handler bound to its id, and that message ids turn into readable log
 * names. Managers are found through reflection, so a newly registered class changes the expected
 * counts.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/core/Application.h"
#include "engine/reflect/Class.h"
#include "net/protocol/FeatureManagers.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/base/BaseRecords.h"

namespace net {
namespace {

struct Hall : engine::Tracked {
  std::string Heard;

  void OnJoin(const Shared<EmptyResponse>& response) {
    Heard += response->Success ? "joined;" : "refused;";
  }
  void OnError(const Shared<Error>& error) { Heard += std::to_string(error->Status) + ";"; }
};

// Creates each class known below Base and files its full name by system id. A failed emplace means
// that two classes claim the same system.
template <class Base>
std::map<int, std::string> ManagersBySystem() {
  std::map<int, std::string> managers;
  for (const engine::Class* known : engine::Class::Below(typeid(Base))) {
    const auto manager = known->Create<Base>();
    manager->Init(nullptr);
    EXPECT_TRUE(managers.emplace(manager->SystemId.ToInt(), known->FullName()).second);
  }
  return managers;
}

TEST(Managers, ThereIsOneForEachSystemAndSide) {
  const auto clients = ManagersBySystem<ZarnUdpRakNetBaseClient>();
  const auto servers = ManagersBySystem<ZarnUdpRakNetBaseServer>();
  EXPECT_EQ(clients.size(), 31u);
  EXPECT_EQ(servers.size(), 17u);
  EXPECT_EQ(clients.at(27), "Zarn.Vorn.Network.UdpRakNet.Systems.Inventory.ClientManager");
  EXPECT_EQ(servers.at(33), "Zarn.Vorn.Network.UdpRakNet.Systems.Map.ServerManager");
}

TEST(Managers, HandTheRecordToTheLastHandlerBound) {
  engine::Application application;
  Lobby::Manager manager;
  auto hall = std::make_unique<Hall>();
  // Both handlers read these bytes: as an EmptyResponse the leading 0 is Success false, as an
  // Error the status is 0x03E9, or 1001.
  const uint8_t body[] = {0, 0, 3, 0xE9, 0, 0};

  BitStream stream(body);
  // Without a handler the stream isn't touched, so the next call can read it without another Load.
  EXPECT_FALSE(manager.OnReceive(2, stream));
  EXPECT_EQ(stream.BytesLeft(), 6u);
  manager.SetCallBack(Lobby::MessageId::JoinLobbyResponse, hall.get(), &Hall::OnJoin);
  EXPECT_TRUE(manager.OnReceive(2, stream));
  manager.SetCallBack(Lobby::MessageId::JoinLobbyResponse, hall.get(), &Hall::OnError);
  stream.Load(body);
  EXPECT_TRUE(manager.OnReceive(2, stream));
  EXPECT_EQ(hall->Heard, "refused;1001;");

  // The binding outlives its hall: the message still counts as handled, but nobody is called,
  // until UnsetCallback removes it.
  hall = nullptr;
  stream.Load(body);
  EXPECT_TRUE(manager.OnReceive(2, stream));
  manager.UnsetCallback(Lobby::MessageId::JoinLobbyResponse);
  EXPECT_FALSE(manager.OnReceive(2, stream));
}

TEST(MessageIds, HaveNamesForTheLog) {
  EXPECT_EQ(MessageName(VornUdpRakNetSystemId::InventorySystem, 21), "Inventory.SortItemResponse");
  EXPECT_EQ(MessageName(VornUdpRakNetSystemId::GamePlaySystem, 1),
            "Gameplay.UpdateMatchCompletedRequest");
  // An unknown message keeps its number behind the system's name.
  EXPECT_EQ(MessageName(VornUdpRakNetSystemId::MapSystem, 200), "Map.200");
  EXPECT_EQ(MessageName(50, 3), "message 3 of the unknown system 50");
}

}  // namespace
}  // namespace net
