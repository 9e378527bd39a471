/*
 * Declares one manager type for each side of a feature that has one. The two templates bind a
 * system id at compile time, and the one-argument Init passes it on to the base together with the
 * module. The classes have no members of their own, but they must be separate types, because
 * ManagerOf looks a manager up by its type. It also takes the module from the base class: a type
 * derived from ZarnUdpRakNetBaseServer is sought in the server module, any other in the client
 * module.
 */
#pragma once

#include "net/protocol/VornUdpRakNetSystemId.h"
#include "net/transport/ZarnUdpRakNetBaseClient.h"
#include "net/transport/ZarnUdpRakNetBaseServer.h"

namespace net {

// The manager of a feature. It only adds the feature's system id to its base.
template <ZarnUdpRakNetSystemId systemId>
class ClientManagerOf : public ZarnUdpRakNetBaseClient {
 public:
  using ZarnUdpRakNetBaseClient::Init;
  // This override would hide the base's Init with two arguments, so the using line above brings
  // that one back; without it the inner call would not compile. The call picks the overload by its
  // argument count and does not recurse.
  void Init(engine::Ref<ZarnUdpRakNetClientModule> module) override { Init(module, systemId); }
};
template <ZarnUdpRakNetSystemId systemId>
class ServerManagerOf : public ZarnUdpRakNetBaseServer {
 public:
  using ZarnUdpRakNetBaseServer::Init;
  // Works as on the client side, but takes the server module, so a server manager cannot be set up
  // with a client module.
  void Init(engine::Ref<ZarnUdpRakNetServerModule> module) override { Init(module, systemId); }
};

namespace Achievement {
// Each system id makes its own instance of the template, so managers of different features share
// only ZarnUdpRakNetBaseClient as a base.
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::AchievementSystem> {};
// Both sides pass the same system id, so one id stands for the feature at either end of a
// connection.
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::AchievementSystem> {};
}  // namespace Achievement
namespace Ads {
// There is no server class for this feature, so code that needs ManagerOf with a ServerManager
// does not compile for it.
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::AdsSystem> {};
}  // namespace Ads
namespace AreaEffect {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::AreaEffectSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::AreaEffectSystem> {};
}  // namespace AreaEffect
namespace Authentication {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::AuthenticationSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::AuthenticationSystem> {};
}  // namespace Authentication
namespace Channel {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::ChannelSystem> {};
}  // namespace Channel
namespace Chat {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::ChatSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::ChatSystem> {};
}  // namespace Chat
namespace DebugingTool {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::DebugingToolSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::DebugingToolSystem> {};
}  // namespace DebugingTool
namespace Dropout {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::DropoutSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::DropoutSystem> {};
}  // namespace Dropout
namespace FriendSystem {
// The namespace and the system id share the name FriendSystem; the qualified id keeps them apart.
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::FriendSystem> {};
}  // namespace FriendSystem
namespace Gacha {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::GachaSystem> {};
}  // namespace Gacha
namespace GameSupervisor {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::GameSupervisorSystem> {};
}  // namespace GameSupervisor
namespace Gameplay {
// The id is spelled GamePlaySystem, with a capital P, unlike the namespace.
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::GamePlaySystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::GamePlaySystem> {};
}  // namespace Gameplay
namespace Inventory {
// The client class is not called Manager as in the other features, so callers have to write
// Inventory::ClientManager.
class ClientManager : public ClientManagerOf<VornUdpRakNetSystemId::InventorySystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::InventorySystem> {};
}  // namespace Inventory
namespace DovelShop {
// The id is ShopSystem, so a search for the feature's name does not find it; the table in
// MessageIds.cpp makes the same pairing.
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::ShopSystem> {};
}  // namespace DovelShop
namespace Lobby {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::LobbySystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::LobbySystem> {};
}  // namespace Lobby
namespace MailBox {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::MailBoxSystem> {};
}  // namespace MailBox
namespace Map {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::MapSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::MapSystem> {};
}  // namespace Map
namespace Marketplace {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::MarketplaceSystem> {};
}  // namespace Marketplace
namespace MatchMaking {
// Message ids of this feature live in the same namespace, as MatchMaking::MessageId, in another
// header.
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::MatchMakingSystem> {};
}  // namespace MatchMaking
namespace Monster {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::MonsterSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::MonsterSystem> {};
}  // namespace Monster
namespace Navigation {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::NavigationSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::NavigationSystem> {};
}  // namespace Navigation
namespace Onboarding {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::OnboardingSystem> {};
}  // namespace Onboarding
namespace Ping {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::PingSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::PingSystem> {};
}  // namespace Ping
namespace Playzone {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::PlayzoneSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::PlayzoneSystem> {};
}  // namespace Playzone
namespace Report {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::ReportSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::ReportSystem> {};
}  // namespace Report
namespace Result {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::ResultSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::ResultSystem> {};
}  // namespace Result
namespace Room {
// A caller gets this one with ManagerOf<net::Room::Manager>(), which gives none when there is no
// client module.
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::RoomSystem> {};
}  // namespace Room
namespace SchoolPass {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::SchoolPassSystem> {};
}  // namespace SchoolPass
namespace Spawn {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::SpawnSystem> {};
class ServerManager : public ServerManagerOf<VornUdpRakNetSystemId::SpawnSystem> {};
}  // namespace Spawn
namespace User {
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::UserSystem> {};
}  // namespace User
namespace VoiceChat {
// A new feature needs a class here, a registration line, a list of message ids and a row in the
// table for message names.
class Manager : public ClientManagerOf<VornUdpRakNetSystemId::VoiceChatSystem> {};
}  // namespace VoiceChat

}  // namespace net
