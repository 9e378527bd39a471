#include "net/transport/RequestBudget.h"

#include <algorithm>

#include "net/protocol/MessageIds.h"
#include "net/protocol/VornUdpRakNetSystemId.h"

namespace net {
namespace {

struct Cost {
  ZarnUdpRakNetId Id;
  double Units;
};

constexpr Cost Costs[] = {
    // The answer describes all players, or everything nearby.
    {{VornUdpRakNetSystemId::GamePlaySystem, Gameplay::MessageId::RegisterRequest}, 100},
    {{VornUdpRakNetSystemId::GamePlaySystem, Gameplay::MessageId::UpdateGameStateRequest}, 50},
    {{VornUdpRakNetSystemId::GamePlaySystem, Gameplay::MessageId::SpectatorRequest}, 50},
    // The server informs all players.
    {{VornUdpRakNetSystemId::GamePlaySystem, Gameplay::MessageId::ChangeClassRequest}, 20},
    {{VornUdpRakNetSystemId::InventorySystem, Inventory::MessageId::EquipItemRequest}, 20},
    {{VornUdpRakNetSystemId::InventorySystem, Inventory::MessageId::UnequipItemRequest}, 20},
    {{VornUdpRakNetSystemId::SpawnSystem, Spawn::MessageId::PlayerOpenBoxRequest}, 20},
    // The server informs the party. The high cost also protects it from spam.
    {{VornUdpRakNetSystemId::ChatSystem, Chat::MessageId::ExpressionRequest}, 20},
    {{VornUdpRakNetSystemId::PingSystem, Ping::MessageId::PingRequest}, 20},
    // The lobby informs everybody in the hall.
    {{VornUdpRakNetSystemId::ChatSystem, Chat::MessageId::ChatRequest}, 20},
    // The lobby searches through all accounts, or describes many.
    {{VornUdpRakNetSystemId::LobbySystem, Lobby::MessageId::JoinLobbyRequest}, 5},
    {{VornUdpRakNetSystemId::UserSystem, User::MessageId::LeaderboardRequest}, 50},
    {{VornUdpRakNetSystemId::FriendSystem, FriendSystem::MessageId::FriendSearchRequest}, 50},
    // Comparing passwords is slow on purpose, and each search for a match can start a server.
    {{VornUdpRakNetSystemId::AuthenticationSystem, Authentication::MessageId::LoginRequest}, 100},
    {{VornUdpRakNetSystemId::RoomSystem, Room::MessageId::FindMatchRequest}, 100},
    {{VornUdpRakNetSystemId::RoomSystem, Room::MessageId::FindCustomRoomRequest}, 100},
    // Players steer many times a second.
    {{VornUdpRakNetSystemId::UserSystem, User::MessageId::MoveCommandRequest}, 1},
};

// Most requests of these systems change accounts, and the lobby writes each change to the disk, or
// they concern several players.
constexpr ZarnUdpRakNetSystemId SystemsOfLobby[] = {
    VornUdpRakNetSystemId::LobbySystem,          VornUdpRakNetSystemId::RoomSystem,
    VornUdpRakNetSystemId::AuthenticationSystem, VornUdpRakNetSystemId::UserSystem,
    VornUdpRakNetSystemId::ShopSystem,           VornUdpRakNetSystemId::FriendSystem,
    VornUdpRakNetSystemId::AchievementSystem,    VornUdpRakNetSystemId::GachaSystem,
    VornUdpRakNetSystemId::MailBoxSystem,        VornUdpRakNetSystemId::SchoolPassSystem,
    VornUdpRakNetSystemId::ReportSystem,         VornUdpRakNetSystemId::OnboardingSystem,
    VornUdpRakNetSystemId::MarketplaceSystem};

double CostOf(const ZarnUdpRakNetId& id) {
  const auto cost = std::ranges::find_if(Costs, [&](const Cost& entry) {
    return entry.Id.SystemId == id.SystemId && entry.Id.MessageId == id.MessageId;
  });
  if (cost != std::end(Costs)) return cost->Units;
  return std::ranges::count(SystemsOfLobby, id.SystemId) > 0 ? 10 : 1;
}

}  // namespace

RequestBudget::Verdict RequestBudget::Spend(const ZarnUdpRakNetId& id, double now) {
  if (m_IsClosed) return Verdict::Drop;
  m_Left = std::min(Most, m_Left + (now - m_SpentAt) * PerSecond) - CostOf(id);
  m_SpentAt = now;
  m_IsClosed = m_Left < -Most;
  if (m_IsClosed) return Verdict::Close;
  return m_Left < 0 ? Verdict::Drop : Verdict::Serve;
}

}  // namespace net
