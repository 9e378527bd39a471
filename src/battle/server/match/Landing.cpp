#include "battle/server/match/Landing.h"

#include <algorithm>

#include "battle/actors/Rows.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/server/bots/VornBotManager.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/server/requests/ClassChange.h"
#include "battle/server/requests/PlayerItems.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/projectiles/ProjectileRegistry.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/spawn/DropoutRecords.h"

namespace battle::server {
namespace {

using Message = net::Dropout::MessageId;

// The class of characters without a weapon. Its own weapon is not an item.
constexpr int32_t NoviceClassId = 5;

}  // namespace

Landing::Landing(const MatchData& match, const Roster& roster, const PlayableWeapons& weapons,
                 ClassChange& classes, PlayerItems& items)
    : m_Match(match),
      m_Roster(roster),
      m_Weapons(weapons),
      m_Classes(classes),
      m_Items(items),
      m_Dropout(roster, net::VornUdpRakNetSystemId::DropoutSystem) {
  m_Dropout.Listen(Message::DropoutInformRequest, this, &Landing::OnDropoutInformRequest);
}

void Landing::OnDropoutInformRequest(const net::DropoutInformRequest& request,
                                     const Player& sender) {
  if (m_DropoutDict.contains(sender.UserId) || !request.DropPosition) return;
  const auto point = engine::New<net::Position>(
      std::clamp(request.DropPosition->X, 0.0F, float(m_Match.m_WorldMap->SizeX)),
      std::clamp(request.DropPosition->Z, 0.0F, float(m_Match.m_WorldMap->SizeZ)));
  m_DropoutPositionDict[sender.UserId] = *point;

  net::DropoutInformResponse response;
  response.Success = true;
  response.DropPosition = point;
  response.TotalPlayer = m_Match.m_TotalRegister;
  response.MemberOrder = sender.Detail->Data->MemberOrder;
  m_Dropout.Send(Message::DropoutInformResponse, sender.UserId, response);

  net::DropoutInformBroadcast broadcast;
  broadcast.UserId = sender.UserId;
  broadcast.MemberOrder = response.MemberOrder;
  broadcast.DropPosition = point;
  m_Dropout.SendToParty(Message::DropoutInformBroadcast, sender.UserId, broadcast, sender.Address);
}

void Landing::DropAll() {
  VornBotManager::I().DropPosition(
      [this](int32_t userId) { RandomDropPosition(m_Roster.Find(userId).value()); });
  ProjectileRegistry::Current().RemoveAllProjectileSpawner();
  std::vector<Player> players;
  for (const auto& [userId, actor] : m_Roster.Cache().ActorDict) {
    players.push_back(m_Roster.Find(userId).value());
  }
  for (const Player& player : players) Land(player);
  for (const Player& player : players) GiveStartWeapon(player);
}

void Landing::DropLate(const Player& player) {
  Land(player);
  GiveStartWeapon(player);
}

void Landing::Land(const Player& player) {
  player.Actor->DepartmentId = 0;
  player.Actor->ActorStatusEffect().RemoveAllStatus();
  player.Actor->ActorSkill().RemoveAllSummon();
  if (m_DropoutDict.contains(player.UserId)) return;
  const auto chosen = m_DropoutPositionDict.find(player.UserId);
  if (chosen == m_DropoutPositionDict.end()) {
    RandomDropPosition(player);
  } else {
    DropActor(player, chosen->second);
  }
  ResponseDropout(player);
}

void Landing::RandomDropPosition(const Player& player) {
  const float x = RuleDice().NextFloat(0, float(m_Match.m_WorldMap->SizeX));
  const float z = RuleDice().NextFloat(0, float(m_Match.m_WorldMap->SizeZ));
  DropActor(player, {x, z});
}

void Landing::DropActor(const Player& player, const net::Position& dropPosition) {
  player.Actor->WarpTo(dropPosition.ToVector3(), true, true);
  const net::Position landed(player.Actor->Position());
  player.Detail->UserPosition = engine::New<net::Position>(landed);
  framework::ZarnFramework::GetSystem<VornMapSystem>()->UpdateActorPosition(player.UserId, landed);
  m_DropoutDict.insert(player.UserId);

  net::DropoutBroadcast broadcast;
  broadcast.UserId = player.UserId;
  broadcast.MemberOrder = player.Detail->Data->MemberOrder;
  broadcast.DropPosition = player.Detail->UserPosition;
  m_Dropout.SendToAll(Message::DropoutBroadcast, broadcast);
}

void Landing::ResponseDropout(const Player& player) const {
  net::DropoutResponse response;
  response.Success = true;
  response.DropPosition = player.Detail->UserPosition;
  response.TotalPlayer = m_Match.m_TotalRegister;
  response.MemberOrder = player.Detail->Data->MemberOrder;
  m_Dropout.Send(Message::DropoutResponse, player.UserId, response);
  m_Dropout.SendToSpectatorsOf(Message::DropoutResponse, player.UserId, response);
}

void Landing::GiveStartWeapon(const Player& player) {
  const int32_t weaponId = m_Weapons.LowerRarityOf(data::GameConfigModel::I().EnableClassSelection
                                                       ? player.Detail->WeaponId
                                                       : PlayableWeapons::m_DefaultWeapon);
  if (FindRow<data::Equipment>(weaponId)->CharacterClassId == NoviceClassId) {
    m_Classes.OnEquipWeapon(player, weaponId);
  } else {
    m_Items.GeneratePickupItemRequest(
        {net::InventorySource::Backpack, 0, weaponId, net::ItemGroupType::Weapon, 1, 0},
        player.UserId);
  }
  player.Actor->ActorStatistics().IsSpar = false;
}

}  // namespace battle::server
