/*
 * Takes the landing places that players choose, puts the characters onto the map and protects them
 * while they fall. DropAll and DropLate both lead each player through Land, GiveStartWeapon and
 * BeginFall, in that order. Three containers keyed by user id hold the state: the chosen places,
 * the users who have landed, and the falls in progress. Once a user counts as landed, new choices
 * are ignored and Land does nothing more. A fall ends through HasLanded, when the player sends a
 * request, or through Update, when its time is up.
 */
#include "battle/server/match/Landing.h"

#include <algorithm>

#include "battle/actors/VornActorCharacter.h"
#include "battle/server/bots/VornBotManager.h"
#include "battle/server/match/MatchClock.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/server/requests/ClassChange.h"
#include "battle/server/requests/PlayerItems.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/projectiles/ProjectileRegistry.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/grid/VornMapSystem.h"
#include "battle/world/movement/NavigationSystem.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ItemTables.h"
#include "data/tables/MapTables.h"
#include "engine/core/Time.h"
#include "framework/util/MathHelper.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/spawn/DropoutRecords.h"

namespace battle::server {
namespace {

using Message = net::Dropout::MessageId;

// The class of characters without a weapon. Its own weapon is not an item.
constexpr int32_t NoviceClassId = 5;
// The least distance in metres between two characters that land.
constexpr float ElbowRoom = 1;
// The number of places DropActor tries. If all are taken, the character stays at the last one.
constexpr int32_t PlacesAround = 25;
// A slow phone may show the fall for this much longer.
constexpr float SecondsForSlowPhones = 5;
constexpr int32_t FallingMark = -1;  // other marks have the ids of statuses

}  // namespace

// The references are kept, so the arguments must outlive this object.
Landing::Landing(const MatchData& match, const Roster& roster, const PlayableWeapons& weapons,
                 ClassChange& classes, PlayerItems& items)
    : m_Match(match),
      m_Roster(roster),
      m_Weapons(weapons),
      m_Classes(classes),
      m_Items(items),
      m_Dropout(roster, net::VornUdpRakNetSystemId::DropoutSystem) {
  m_Dropout.Listen(Message::DropoutInformRequest, this, &Landing::OnDropoutInformRequest,
                   PlayerChannel::From::Characters);
}

// A later choice replaces the earlier one until the player has landed. The place is clamped to the
// map: with a SizeX of 1000, an X of -20 becomes 0 and 1200 becomes 1000. The answer carries the
// clamped place, which may differ from the requested one.
void Landing::OnDropoutInformRequest(const net::DropoutInformRequest& request,
                                     const Player& sender) {
  if (m_DropoutDict.contains(sender.UserId) || !request.DropPosition) return;
  m_DropoutPositionDict[sender.UserId] = {
      std::clamp(request.DropPosition->X, 0.0F, float(m_Match.m_WorldMap->SizeX)),
      std::clamp(request.DropPosition->Z, 0.0F, float(m_Match.m_WorldMap->SizeZ))};
  ConfirmChoice(sender);
  m_Dropout.SendToParty(Message::DropoutInformBroadcast, sender.UserId, ChoiceOf(sender),
                        sender.Address);
}

// The player must have a stored choice, since at() throws without one. Both callers make sure of
// that, and the same holds for ChoiceOf.
void Landing::ConfirmChoice(const Player& player) const {
  net::DropoutInformResponse response;
  response.Success = true;
  response.DropPosition = engine::New<net::Position>(m_DropoutPositionDict.at(player.UserId));
  response.TotalPlayer = m_Match.m_TotalRegister;
  response.MemberOrder = player.Detail->Data->MemberOrder;
  m_Dropout.Send(Message::DropoutInformResponse, player.UserId, response);
}

net::DropoutInformBroadcast Landing::ChoiceOf(const Player& player) const {
  net::DropoutInformBroadcast choice;
  choice.UserId = player.UserId;
  choice.MemberOrder = player.Detail->Data->MemberOrder;
  choice.DropPosition = engine::New<net::Position>(m_DropoutPositionDict.at(player.UserId));
  return choice;
}

void Landing::RepeatChoices(const Player& player) {
  if (!m_Match.IsBefore(net::MatchTimeState::MatchStart)) return;
  const auto map = framework::ZarnFramework::GetSystem<VornMapSystem>();
  for (const int32_t userId : map->GetPartyMember(player.UserId)) {
    const std::optional<Player> member = m_Roster.Find(userId);
    if (!member || !m_DropoutPositionDict.contains(userId)) continue;
    // The player's own choice returns as a response and those of the others as broadcasts, the
    // same messages as when the choices were made.
    if (userId == player.UserId) {
      ConfirmChoice(player);
    } else {
      m_Dropout.Send(Message::DropoutInformBroadcast, player.UserId, ChoiceOf(*member));
    }
  }
}

void Landing::DropAll() {
  // Bots land first, at random places. Land then skips them, because they already count as landed.
  VornBotManager::I().DropPosition(
      [this](int32_t userId) { RandomDropPosition(m_Roster.Find(userId).value()); });
  ProjectileRegistry::Current().RemoveAllProjectileSpawner();
  // A fixed list, so that each pass below handles the same players even if a step changes the
  // roster's dictionary.
  std::vector<Player> players;
  for (const auto& [userId, actor] : m_Roster.Cache().ActorDict) {
    players.push_back(m_Roster.Find(userId).value());
  }
  // Each step is finished for everybody before the next one begins, so no sparring skill or summon
  // is left when the first player lands.
  for (const Player& player : players) EndSparring(player);
  for (const Player& player : players) Land(player);
  for (const Player& player : players) GiveStartWeapon(player);
  // Without a landing time there is no fall to show, so the patience is 0 as well and BeginFall
  // ends the fall at once.
  const float patience = MatchClock::LandingTime() > 0 ? SecondsForSlowPhones : 0;
  for (const Player& player : players) BeginFall(player, patience);
}

void Landing::DropLate(const Player& player) {
  Land(player);
  GiveStartWeapon(player);
  // The phone is still loading. Its message that it is ready ends the fall.
  BeginFall(player, data::GameConfigModel::I().LimitConfirmReadyStateDuration);
}

// Clears what the warm-up has left on the character, so that no status, summon, running skill or
// movement is carried into the match.
void Landing::EndSparring(const Player& player) {
  player.Actor->DepartmentId = 0;
  player.Actor->ActorStatusEffect().RemoveAllStatus();
  player.Actor->ActorSkill().RemoveAllSummon();
  player.Actor->AbandonSkills();
  if (player.Actor->IsMoving)
    framework::ZarnFramework::GetSystem<NavigationSystem>()->MoveActor(player.UserId, {}, true);
  player.Actor->StopMoveRoutine();
}

void Landing::Land(const Player& player) {
  // Landing twice would move the character again and repeat the broadcast.
  if (m_DropoutDict.contains(player.UserId)) return;
  const auto chosen = m_DropoutPositionDict.find(player.UserId);
  if (chosen == m_DropoutPositionDict.end()) {
    RandomDropPosition(player);
  } else {
    DropActor(player, chosen->second);
  }
  // Must follow the drop, because the response sends the UserPosition that DropActor stores.
  ResponseDropout(player);
}

void Landing::RandomDropPosition(const Player& player) {
  // Latecomers land where the safe zone will be.
  const data::VornUserCache& cache = m_Roster.Cache();
  if (cache.NextCirclePosition) {
    // Halving treats the scale as a diameter: a scale of 200 gives a distance of 100.
    const Vector3 aside = framework::MathHelper::RandomPointOnUnitCircle(cache.NextCircleScale / 2);
    return DropActor(player, net::Position(cache.NextCirclePosition->ToVector3() + aside));
  }
  // Until the next circle is known, the place is drawn from the whole map.
  const float x = RuleDice().NextFloat(0, float(m_Match.m_WorldMap->SizeX));
  const float z = RuleDice().NextFloat(0, float(m_Match.m_WorldMap->SizeZ));
  DropActor(player, {x, z});
}

void Landing::DropActor(const Player& player, const net::Position& dropPosition) {
  // Whoever has chosen the same place stands beside the others.
  for (int32_t cell = 1; cell <= PlacesAround; ++cell) {
    // The factor 1.1 keeps neighbouring places just over ElbowRoom apart: one unit of the spiral
    // becomes 1.1 metres, and IsTaken asks for at least 1.
    const engine::Vector2 aside =
        framework::MathHelper::GetSpiralPositionByIndex(cell) * ElbowRoom * 1.1F;
    player.Actor->WarpTo(dropPosition.ToVector3() + Vector3(aside.x, 0, aside.y));
    // Tests where the character really stands after the warp, not the place that was asked for.
    // The stored position, the map system and the broadcast use that position too.
    if (!IsTaken(player.Actor->Position())) break;
  }
  const net::Position landed(player.Actor->Position());
  player.Detail->UserPosition = engine::New<net::Position>(landed);
  framework::ZarnFramework::GetSystem<VornMapSystem>()->UpdateActorPosition(player.UserId, landed);
  // Inserted only after the search. Before it, IsTaken would find the character itself at distance
  // 0 and reject each place.
  m_DropoutDict.insert(player.UserId);

  net::DropoutBroadcast broadcast;
  broadcast.UserId = player.UserId;
  broadcast.MemberOrder = player.Detail->Data->MemberOrder;
  broadcast.DropPosition = player.Detail->UserPosition;
  m_Dropout.SendToAll(Message::DropoutBroadcast, broadcast);
}

// Compares with where landed characters are now, not where they came down, so a latecomer also
// keeps clear of those who have moved. Users without an actor are passed over. A distance of
// exactly 1 metre counts as free.
bool Landing::IsTaken(const Vector3& place) const {
  return std::ranges::any_of(m_DropoutDict, [&](int32_t userId) {
    const CharacterRef other = m_Roster.GetUserActor(userId);
    return other && Distance(other->Position(), place) < ElbowRoom;
  });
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
  // The player's own weapon counts only if class selection is enabled; otherwise everybody starts
  // from the default weapon.
  const int32_t weaponId = m_Weapons.LowerRarityOf(data::GameConfigModel::I().EnableClassSelection
                                                       ? player.Detail->WeaponId
                                                       : PlayableWeapons::m_DefaultWeapon);
  // The novice weapon cannot be picked up as an item, so it is equipped directly through the class
  // change. Other weapons enter the inventory as a pickup.
  if (data::FindRow<data::Equipment>(weaponId)->CharacterClassId == NoviceClassId) {
    m_Classes.OnEquipWeapon(player, weaponId);
  } else {
    m_Items.GeneratePickupItemRequest(
        {net::InventorySource::Backpack, 0, weaponId, net::ItemGroupType::Weapon, 1, 0},
        player.UserId);
  }
}

// Nothing on the map can hurt or choose a falling character.
void Landing::BeginFall(const Player& player, float patience) {
  // The landing time that is still left. With a LandingTime of 10, a MatchTime of -3 counts as 0
  // and leaves 10, 4 leaves 6, and 60 leaves 0, so a latecomer's first request can end the fall.
  const float left = std::max(MatchClock::LandingTime() - std::max(m_Match.MatchTime, 0.0F), 0.0F);
  // Only players with a real address get the patience. With 10 seconds left and a patience of 5,
  // such a player's fall ends after 15 seconds at the latest, and a bot's after 10.
  const float longest = left + (player.Address.IsReal() ? patience : 0);
  m_Falls[player.UserId] = {engine::Time::Now() + left, engine::Time::Now() + longest};
  player.Actor->ActorStatistics().IsSpar = true;
  player.Actor->ActorStatistics().AddUnTarget(FallingMark, data::RefAttribute::None);
  // Comes after the marks are set, because EndFall takes them off again.
  if (longest <= 0) EndFall(player);
}

// Undoes everything BeginFall has set. It erases the entry, so callers must not use an iterator to
// it afterwards.
void Landing::EndFall(const Player& player) {
  m_Falls.erase(player.UserId);
  player.Actor->ActorStatistics().RemoveUnTarget(FallingMark);
  player.Actor->ActorStatistics().IsSpar = false;
}

// True also for users without a fall. Between LandsAt and EndsAt, the call itself ends the fall
// and so changes the character's state.
bool Landing::HasLanded(const Player& player) {
  const auto fall = m_Falls.find(player.UserId);
  if (fall == m_Falls.end()) return true;
  if (engine::Time::Now() < fall->second.LandsAt) return false;
  EndFall(player);
  return true;
}

void Landing::Update() {
  for (auto next = m_Falls.begin(); next != m_Falls.end();) {
    // The entry is copied and the iterator moved on before anything is erased. Erasing from a
    // std::map leaves iterators to other entries valid.
    const auto [userId, fall] = *next++;
    if (engine::Time::Now() < fall.EndsAt) continue;
    const std::optional<Player> player = m_Roster.Find(userId);
    // A player who has left the roster has no character to unmark, so only the entry is erased.
    player ? EndFall(*player) : void(m_Falls.erase(userId));
  }
}

}  // namespace battle::server
