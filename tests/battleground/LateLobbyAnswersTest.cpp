#include "BattleTest.h"
#include "hall/features/ChannelFeature.h"
#include "hall/features/ProfileFeature.h"
#include "net/protocol/authentication/AuthenticationRecords.h"
#include "net/protocol/lobby/ChannelRecords.h"
#include "net/protocol/social/FriendRecords.h"
#include "net/transport/ZarnUdpRakNetConstant.h"
#include "online/requests/Requests.h"

namespace battleground {
namespace {

using LateLobbyAnswersTest = BattleTest;
using peer::Systems;

// The connection to the lobby continues when the hall has ended, and so may handlers of the hall.
// If one of them still ran, it would change the scene, or use freed memory, which the sanitizers
// report.
TEST_F(LateLobbyAnswersTest, ReachNothingOfAHallThatHasEnded) {
  Phone& ann = Enter();
  hall::Hall& hall = ann.GetHall();
  const engine::Ref channels(&hall.Get<hall::ChannelFeature>().Manager());
  const engine::Ref profiles(&hall.Get<hall::ProfileFeature>().Manager());
  OpenMatch({.Parties = {{&ann}}, .Bots = 1, .Configure = EmptyMap});
  ASSERT_FALSE(channels || profiles);

  net::ChannelMoveResponse move;
  move.Success = true;
  move.Ip = "127.0.0.99";
  peer::LobbyPeer& lobby = Lobby();
  lobby.Tell(1, {Systems::LobbySystem, net::Lobby::MessageId::GetUserProfileResponse},
             net::GetUserProfileResponse());
  lobby.Tell(1, {Systems::FriendSystem, net::FriendSystem::MessageId::FriendSearchResponse},
             net::FriendSearchResponse());
  lobby.Tell(1, {Systems::ChannelSystem, net::Channel::MessageId::ChannelListResponse},
             net::ChannelListResponse());
  lobby.Tell(1, {Systems::ChannelSystem, net::Channel::MessageId::ChannelMoveResponse}, move);
  lobby.Tell(1, {Systems::AuthenticationSystem, net::Authentication::MessageId::LoginTokenResponse},
             net::LoginTokenResponse());
  ann.Wait(2);
  EXPECT_EQ(net::ZarnUdpRakNetConstant::NetworkAddress()[net::LobbyChannel].Ip, "127.0.0.1");
  EXPECT_TRUE(online::ClientModule()->IsConnected(net::LobbyChannel));
}

}  // namespace
}  // namespace battleground
