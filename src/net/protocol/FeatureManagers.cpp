/*
 * Registers the managers of the features by class and by text name. The macro builds both from the
 * same two arguments: Room and Manager give the class Room::Manager and a name that ends in
 * ".Room.Manager". Renaming a namespace or class therefore changes its registered name as well.
 * The class is written relative to net, so the lines have to stay inside that namespace.
 */
#include "net/protocol/FeatureManagers.h"

#include "engine/reflect/Describe.h"

// Every network module creates one instance of each manager that is registered here.
#define REGISTER_MANAGER(feature, manager) \
  REGISTER_CLASS(feature::manager, "Zarn.Vorn.Network.UdpRakNet.Systems." #feature "." #manager)

namespace net {

REGISTER_MANAGER(Achievement, Manager);
REGISTER_MANAGER(Achievement, ServerManager);
// A feature with a single line has a manager for the client side only.
REGISTER_MANAGER(Ads, Manager);
REGISTER_MANAGER(AreaEffect, Manager);
REGISTER_MANAGER(AreaEffect, ServerManager);
REGISTER_MANAGER(Authentication, Manager);
REGISTER_MANAGER(Authentication, ServerManager);
REGISTER_MANAGER(Channel, Manager);
REGISTER_MANAGER(Chat, Manager);
REGISTER_MANAGER(Chat, ServerManager);
REGISTER_MANAGER(DebugingTool, Manager);
REGISTER_MANAGER(DebugingTool, ServerManager);
REGISTER_MANAGER(Dropout, Manager);
REGISTER_MANAGER(Dropout, ServerManager);
REGISTER_MANAGER(FriendSystem, Manager);
REGISTER_MANAGER(Gacha, Manager);
REGISTER_MANAGER(GameSupervisor, Manager);
REGISTER_MANAGER(Gameplay, Manager);
REGISTER_MANAGER(Gameplay, ServerManager);
// The client class is called ClientManager here, so its registered name ends in
// ".Inventory.ClientManager".
REGISTER_MANAGER(Inventory, ClientManager);
REGISTER_MANAGER(Inventory, ServerManager);
// The name follows the namespace DovelShop, although the system id of this manager is ShopSystem.
REGISTER_MANAGER(DovelShop, Manager);
REGISTER_MANAGER(Lobby, Manager);
REGISTER_MANAGER(Lobby, ServerManager);
REGISTER_MANAGER(MailBox, Manager);
REGISTER_MANAGER(Map, Manager);
REGISTER_MANAGER(Map, ServerManager);
REGISTER_MANAGER(Marketplace, Manager);
REGISTER_MANAGER(MatchMaking, Manager);
REGISTER_MANAGER(Monster, Manager);
REGISTER_MANAGER(Monster, ServerManager);
REGISTER_MANAGER(Navigation, Manager);
REGISTER_MANAGER(Navigation, ServerManager);
REGISTER_MANAGER(Onboarding, Manager);
REGISTER_MANAGER(Ping, Manager);
REGISTER_MANAGER(Ping, ServerManager);
REGISTER_MANAGER(Playzone, Manager);
REGISTER_MANAGER(Playzone, ServerManager);
REGISTER_MANAGER(Report, Manager);
REGISTER_MANAGER(Report, ServerManager);
REGISTER_MANAGER(Result, Manager);
REGISTER_MANAGER(Result, ServerManager);
REGISTER_MANAGER(Room, Manager);
REGISTER_MANAGER(SchoolPass, Manager);
REGISTER_MANAGER(Spawn, Manager);
REGISTER_MANAGER(Spawn, ServerManager);
REGISTER_MANAGER(User, Manager);
REGISTER_MANAGER(VoiceChat, Manager);

}  // namespace net
