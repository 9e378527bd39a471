/*
 * Carries out testers' commands on the server's match. A request's command text is looked up in
 * Commands, and the function found there gets a Cheat, which bundles the match, the request and
 * the sender for that one call. Spawning of items, shops and monsters ends in Spawn, while damage
 * and healing end in CombatSystem. The constructor also subscribes to players loading and
 * resuming, because a client opens its console only after it has received the offer.
 */
#include "debug/CheatCommands.h"

#include <algorithm>
#include <map>
#include <string_view>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/server/ServerMatch.h"
#include "battle/server/bots/Bot.h"
#include "battle/server/loot/VornSpawnManager.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"
#include "battle/world/spawns/VornSpawnerSystem.h"
#include "data/config/GameConfigModel.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "data/tables/ShopTables.h"
#include "engine/core/Log.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnFramework.h"
#include "framework/util/MathHelper.h"
#include "net/protocol/MessageIds.h"
#include "net/protocol/gameplay/DebuggingToolRecords.h"
#include "net/protocol/gameplay/MatchStateRecords.h"

namespace debug {
namespace {

using battle::ActorRef;
using battle::CombatSystem;
using battle::VornSpawnerSystem;
using battle::server::Player;
using data::FindRow;
using data::Tables;
using engine::Vector3;
using framework::ObjectType;

constexpr float SpawnDistance = 2;  // Metres in front of the tester.
constexpr int32_t MostPlayers = 200;
constexpr int32_t MostMoney = 1'000'000;

// Holds references only, so it must not outlive the message handler that builds it.
struct Cheat {
  battle::server::ServerMatch& Match;
  const net::DebugingToolRequest& Request;
  const Player& Tester;

  // The tester must have an actor. At (10, 0, 5) and facing (0, 0, 1), the result is (10, 0, 7).
  Vector3 Ahead() const {
    return Tester.Actor->Position() + Tester.Actor->Forward() * SpawnDistance;
  }
  // A waiting match would wait for the bot. The map's limit is ignored, because the match is
  // usually full of bots already.
  bool HasRoomForBot() const {
    // The comparison is strict: 199 registered players leave room for one bot, 200 for none.
    return Match.Data.TimeState != net::MatchTimeState::Waiting &&
           Match.Data.m_TotalRegister < MostPlayers;
  }
};

// Ignored if the id has no row.
void Spawn(ObjectType type, int32_t id, const Vector3& place) {
  const auto row = VornSpawnerSystem::GenerateSpawnPoint(net::Position(place), type, 0);
  // The wanted id has to be in the row before the spawner system receives it.
  row->SpawnKeyValue = id;
  framework::ZarnFramework::GetSystem<VornSpawnerSystem>()->CreateSpawnPoint(row, 0);
}

// Spawns the wanted rows in a spiral, one metre apart.
template <class Row, class IsWanted>
void SpawnAll(const Cheat& cheat, ObjectType type, IsWanted isWanted) {
  // Counts the wanted rows only, so skipped rows leave no gaps in the spiral. The first one gets
  // index 1.
  int32_t count = 0;
  Tables().ForEachRow<Row>([&](const engine::Shared<Row>& row) {
    if (!isWanted(*row)) return;
    const engine::Vector2 offset = framework::MathHelper::GetSpiralPositionByIndex(++count);
    // The spiral is flat: its y becomes the world's z, and the height stays that of the tester.
    Spawn(type, row->Id, cheat.Ahead() + Vector3(offset.x, 0, offset.y));
  });
}

void SpawnAllItems(const Cheat& cheat) {
  SpawnAll<data::Item>(cheat, ObjectType::Item,
                       [](const data::Item& row) { return row.Type == net::ItemType::Usable; });
}

void SpawnAllEquipment(const Cheat& cheat) {
  SpawnAll<data::Equipment>(cheat, ObjectType::Equipment, [](const data::Equipment& row) {
    return row.Type == net::EquipmentType::Equipment;
  });
}

void SpawnShop(const Cheat& cheat) {
  // One shop is enough, so the first row of the table is taken. An empty table spawns nothing.
  const auto shops = Tables().GetMasterDataDict<data::Shop>();
  if (shops.Count() > 0) Spawn(ObjectType::Shop, shops.begin()->first, cheat.Ahead());
}

void SpawnMonster(const Cheat& cheat) {
  int32_t id = 0;
  Tables().ForEachRow<data::CharacterMonster>([&](const auto& row) {
    // Only the row's name is converted here, so the request's text must already be in lower case,
    // as ParseDebugCommand sends it. An id of 0 means that nothing has been found yet, which makes
    // the first of several equal names win.
    if (id == 0 && engine::ToLower(row->Name) == cheat.Request.Text) id = row->Id;
  });
  Spawn(ObjectType::Monster, id, cheat.Ahead());
}

void SpawnBag(const Cheat& cheat) {
  battle::server::VornSpawnManager::I().SpawnBackpack(*cheat.Tester.Detail->Inventory,
                                                      net::Position(cheat.Ahead()));
}

// Copies the map's first area of this kind. Clients feel its effect, but show only the areas of the
// map.
void SpawnArea(const Cheat& cheat) {
  for (const auto& area : battle::VornAreaEffectSystem::I().Areas()) {
    if (!area || area->Info.EffectKey != cheat.Request.AreaEffect) continue;
    engine::Object::Copy(&area->GetObject(), nullptr)->SetPosition(cheat.Ahead());
    return;
  }
}

void SpawnBot(const Cheat& cheat, int32_t roomId, int32_t weaponId, uint8_t level) {
  battle::server::ServerMatch& match = cheat.Match;
  // SpawnCharacter's result is the key for Users, and value() demands an entry, so the bot must be
  // registered by the time that call returns.
  const Player bot = match.Users.Find(match.Bots.SpawnCharacter(roomId, weaponId, level)).value();
  // A bot that joins late has landed at a random place with the simplest weapon of its class.
  match.Classes.OnEquipWeapon(bot, weaponId);
  bot.Actor->WarpTo(cheat.Ahead());
  bot.Actor->UpdatePosition();
  // In any other state the bot is placed and armed, but its AI is not started here.
  if (match.Data.TimeState == net::MatchTimeState::MatchStart) {
    bot.Actor->GetObject().GetComponent<battle::server::Bot>()->StartAI();
  }
}

void SpawnBots(const Cheat& cheat) {
  battle::server::SimulatedPlayers& bots = cheat.Match.Bots;
  // The room is checked again before each bot, so a large request ends early. Each bot gets a new
  // room, a simulated weapon choice and level 1.
  for (int32_t left = cheat.Request.IntValue; left > 0 && cheat.HasRoomForBot(); --left) {
    SpawnBot(cheat, bots.NewRoomId(), bots.GetSimulatePickIdWeapon(), 1);
  }
}

// The values are the weapon and the level. An ally needs a free place in the tester's party.
void SpawnClass(const Cheat& cheat) {
  const int32_t weaponId = cheat.Request.IntValue;
  const int32_t level = cheat.Request.IntValue2;
  // An unknown weapon or a level without a row ends the command. This check also comes before the
  // level is narrowed to uint8_t below.
  if (!cheat.Match.Weapons.Contains(weaponId) || !FindRow<data::LevelUp>(level)) return;
  const bool isAlly = cheat.Request.CharacterType == framework::ZarnCharacterType::Ally;
  // Sharing the tester's room id is what makes the bot an ally. An enemy gets a fresh room.
  const int32_t roomId = isAlly ? cheat.Tester.Detail->RoomId : cheat.Match.Bots.NewRoomId();
  const auto* party = cheat.Match.Parties.Players().Find(roomId);
  // A room that has no party yet counts as not full.
  const bool isFull = party && (*party)->UserGameDataList.Count() >= battle::server::PARTY_SIZE;
  if (!isFull && cheat.HasRoomForBot()) SpawnBot(cheat, roomId, weaponId, uint8_t(level));
}

// Damage is capped at the hit points left: 50 against a victim with 30 becomes 30. Callers may
// therefore pass INT32_MAX for "all of it", and may pass a null victim, which is ignored. Amounts
// below 1 do nothing.
void Hurt(ActorRef victim, int32_t amount, ActorRef by = nullptr) {
  if (!victim || victim->GetIsDead() || amount < 1) return;
  CombatSystem::I().PerformApplyDamage(
      victim,
      {.Caster = by, .Net = std::min(amount, victim->Dynamic().HitPoint), .IsIgnoreImmune = true});
}

// A victim who is already down is left alone, since another hit would finish them, as Kill relies
// on.
void KnockDown(ActorRef victim, ActorRef by = nullptr) {
  if (victim && !victim->GetIsIncapacitated()) Hurt(victim, INT32_MAX, by);
}

// A standing character needs two hits, one to go down and one to die. For one who is already down,
// KnockDown does nothing and the second hit is enough.
void Kill(ActorRef victim, ActorRef by = nullptr) {
  // A monster is dead and back in its pool after the first hit.
  if (victim && victim->IsCharacter()) KnockDown(victim, by);
  Hurt(victim, INT32_MAX, by);
}

void RestoreHitPoints(const Cheat& cheat) {
  // A tester who is down is not healed by this; "rescueself" is the command for that.
  if (!cheat.Tester.IsStanding()) return;
  const ActorRef self = cheat.Tester.Actor;
  CombatSystem::I().PerformApplyDamage(self, {.Net = self->Static().HitPoint, .IsHeal = true});
}

void SetLevel(const Cheat& cheat) {
  // The level must have a row in the table, which is checked before the cast to uint8_t.
  if (!cheat.Tester.IsStanding() || !FindRow<data::LevelUp>(cheat.Request.IntValue)) return;
  CombatSystem::I().PerformLevelUp(cheat.Tester.Actor, uint8_t(cheat.Request.IntValue));
}

void AddMoney(const Cheat& cheat) {
  // Limits the gift so that the total stops at MostMoney. With 999,900 in the inventory, a request
  // for 500 adds 100.
  const int32_t room = MostMoney - cheat.Tester.Detail->Inventory->Currency;
  cheat.Match.Items.AddMoney(cheat.Tester, std::min(cheat.Request.IntValue, room));
}

// Before the drop, nobody can be hurt anyway.
void SetInvincible(const Cheat& cheat) {
  if (cheat.Match.Data.IsBefore(net::MatchTimeState::MatchStart)) return;
  cheat.Tester.Actor->ActorStatistics().IsSpar = cheat.Request.IsTrue;
}

// The keys must match the request exactly, including the letter case. The values are plain
// function pointers, so a lambda here cannot capture anything and has to take all it needs from
// the Cheat. "spawnclass" has no counterpart in the console's list, because ParseDebugCommand
// sends both "spawnclassally" and "spawnclassenemy" under that name.
const std::map<std::string_view, void (*)(const Cheat&)> Commands = {
    {"spawnitem",
     [](const Cheat& cheat) { Spawn(ObjectType::Item, cheat.Request.IntValue, cheat.Ahead()); }},
    {"spawnequipment",
     [](const Cheat& cheat) {
       Spawn(ObjectType::Equipment, cheat.Request.IntValue, cheat.Ahead());
     }},
    {"spawnallitems", SpawnAllItems},
    {"spawnallequipments", SpawnAllEquipment},
    {"spawnshop", SpawnShop},
    {"spawnbag", SpawnBag},
    {"spawnmonster", SpawnMonster},
    {"spawnareaeffect", SpawnArea},
    {"spawnbot", SpawnBots},
    {"spawnclass", SpawnClass},
    {"setbot",
     [](const Cheat& cheat) {
       // This changes the shared configuration, not a value of this match.
       data::GameConfigModel::I().MaxBotGenerate = cheat.Request.IntValue;
     }},
    {"forcestart", [](const Cheat& cheat) { cheat.Match.Clock.StartMatch(); }},
    {"damageself", [](const Cheat& cheat) { Hurt(cheat.Tester.Actor, cheat.Request.IntValue); }},
    {"knockself", [](const Cheat& cheat) { KnockDown(cheat.Tester.Actor); }},
    {"killself", [](const Cheat& cheat) { Kill(cheat.Tester.Actor); }},
    {"knocktarget",
     [](const Cheat& cheat) {
       KnockDown(battle::FindCharacter(cheat.Request.TargetID), cheat.Tester.Actor);
     }},
    {"killtarget",
     [](const Cheat& cheat) {
       // Unlike "knocktarget", this takes the actor's type as well, so it also reaches actors that
       // are not characters.
       Kill(battle::FindActor(cheat.Request.TargetID, cheat.Request.TargetType),
            cheat.Tester.Actor);
     }},
    {"rescueself",
     [](const Cheat& cheat) {
       // The tester is both the rescuer and the rescued.
       cheat.Match.Actions.Revive(cheat.Tester.Actor, cheat.Tester.Actor);
     }},
    {"restorehp", RestoreHitPoints},
    {"setlevel", SetLevel},
    {"addmoney", AddMoney},
    {"setinvincible", SetInvincible},
    {"ignorezonedamage", [](const Cheat& cheat) {
       cheat.Tester.Actor->Dynamic().DebugIgnoreZoneDamage = cheat.Request.IsTrue;
     }}};

}  // namespace

CheatCommands::CheatCommands(battle::server::ServerMatch& match)
    : m_Match(match), m_DebugingTool(match.Users, net::VornUdpRakNetSystemId::DebugingToolSystem) {
  using Message = net::DebugingTool::MessageId;
  m_DebugingTool.Listen(Message::DebugingToolRequest, this, &CheatCommands::OnDebugingToolRequest);
  m_DebugingTool.Listen(Message::InstantKnockdown, this, &CheatCommands::OnInstantKnockdown);
  match.Admission.OnCharacterLoaded.Add(this, &CheatCommands::OfferConsole);
  // A resuming player is offered the console again, because a newly created MatchDebugTools starts
  // without permission and waits for this message.
  match.Returns.OnResumed.Add(this, &CheatCommands::OfferConsole);
}

// The arrival of the response is the signal; MatchDebugTools does not read its content.
void CheatCommands::OfferConsole(const Player& player) {
  net::DebugingToolResponse response;
  response.Success = true;
  m_DebugingTool.Send(net::DebugingTool::MessageId::DebugingToolResponse, player.UserId, response);
}

void CheatCommands::OnDebugingToolRequest(const net::DebugingToolRequest& request,
                                          const Player& sender) {
  const auto command = Commands.find(request.Command);
  if (command == Commands.end()) {
    return engine::LogWarning(engine::Format("User {0} sends an unsupported cheat", sender.UserId));
  }
  // Logged before the call, so the entry is there even if the command then finds nothing to do.
  engine::LogMessage(engine::Format("User {0} cheats: {1}", sender.UserId, request.Command));
  // The temporary Cheat lives until the command returns, which is long enough for its references.
  command->second({m_Match, request, sender});
}

// This message names its target itself and goes straight to KnockDown, without a lookup in
// Commands.
void CheatCommands::OnInstantKnockdown(const net::RescueRequest& request, const Player& sender) {
  KnockDown(battle::FindCharacter(request.TargetUid), sender.Actor);
}

}  // namespace debug
