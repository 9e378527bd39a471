/*
 * Ties each record type, at compile time, to the pair of system and message number under which it
 * crosses the network. ScriptedClient takes RecordId<Record>::Value as the default id when it
 * sends, collects or awaits a record, so a test names only the type. The system number, shifted by
 * net::FirstMessageByte, becomes the first byte of a packet and the message number the second. The
 * macros exist only within this header and are undefined after the last entry.
 */
#pragma once

#include "net/protocol/MessageIds.h"
#include "net/protocol/VornUdpRakNetSystemId.h"
#include "net/protocol/gameplay/DebuggingToolRecords.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/map/MoveRecords.h"
#include "net/protocol/map/PingRecords.h"
#include "net/protocol/map/PlayZoneRecords.h"
#include "net/protocol/map/ViewRecords.h"
#include "net/protocol/monster/MonsterRecords.h"
#include "net/protocol/shop/MatchShopRecords.h"
#include "net/protocol/social/ChatRecords.h"
#include "net/protocol/spawn/DropoutRecords.h"
#include "net/protocol/spawn/LootRecords.h"

// The usual message id of each record between a player and the battle server.
namespace battle {

// Declared but not defined, so using a record without an entry below as a default id fails to
// compile instead of sending a wrong number.
template <class Record>
struct RecordId;

// Builds an id without a record type. ScriptedClient needs this for ConfirmReadyStateRequest,
// which it sends with an empty body.
inline constexpr net::ZarnUdpRakNetId GameplayId(net::ZarnUdpRakNetMessageId id) {
  return {net::VornUdpRakNetSystemId::GamePlaySystem, id};
}

// Record and Name are separate because a type and its message may be named differently. The
// closing semicolon comes from the place of use. A second entry for the same record is a
// redefinition error.
#define TRAVELS_AS(Record, System, Feature, Name)                                   \
  template <>                                                                       \
  struct RecordId<net::Record> {                                                    \
    static constexpr net::ZarnUdpRakNetId Value{net::VornUdpRakNetSystemId::System, \
                                                net::Feature::MessageId::Name};     \
  }
// Not expressible through TRAVELS: that would paste Gameplay into GameplaySystem, but the
// enumerator is spelled GamePlaySystem.
#define GAMEPLAY(Record) TRAVELS_AS(Record, GamePlaySystem, Gameplay, Record)
// Fits only if the system is the feature's name plus "System" and the message is named like the
// record. TRAVELS(Map, DespawnBroadcast) gives MapSystem and
// net::Map::MessageId::DespawnBroadcast.
#define TRAVELS(Feature, Record) TRAVELS_AS(Record, Feature##System, Feature, Record)

// The order of the entries has no effect, as the numbers come from the enumerators.
GAMEPLAY(RegisterRequest);
GAMEPLAY(RegisterResponse);
GAMEPLAY(RegisterBroadcast);
GAMEPLAY(UserLeaveBroadcast);
GAMEPLAY(CheckResumeSessionRequest);
GAMEPLAY(CheckResumeSessionResponse);
GAMEPLAY(UpdateGameStateResponse);
GAMEPLAY(MatchTimeBroadcast);
GAMEPLAY(SendTotalPlayerBroadcast);
GAMEPLAY(PartyInfoBroadcast);
GAMEPLAY(SendPartyInfoBroadcast);
GAMEPLAY(ChangeClassRequest);
GAMEPLAY(ChangeClassBroadcast);
GAMEPLAY(SpectatorRequest);
GAMEPLAY(StartRescueBroadcast);
GAMEPLAY(FinishRescueBroadcast);
GAMEPLAY(CancelInteractBroadcast);
GAMEPLAY(SkillCommandRequest);
GAMEPLAY(SkillCommandBroadcast);
GAMEPLAY(HitBroadcast);
GAMEPLAY(ApplyStatusBroadcast);
GAMEPLAY(CancelStatusBroadcast);
GAMEPLAY(PushBroadcast);
GAMEPLAY(KillBroadcast);
GAMEPLAY(LevelUpBroadcast);
GAMEPLAY(ShopOpenRequest);
GAMEPLAY(ShopOpenResponse);
// From here to the shop's condition records, type and message names differ, so each entry spells
// out both.
TRAVELS_AS(RescueRequest, GamePlaySystem, Gameplay, StartRescueRequest);
TRAVELS_AS(PlayerPurchaseItemRequest, GamePlaySystem, Gameplay, PlayerPurchaseRequest);
TRAVELS_AS(PlayerPurchaseItemResponse, GamePlaySystem, Gameplay, PlayerPurchaseResponse);
TRAVELS_AS(PlayerSellItemRequest, GamePlaySystem, Gameplay, PlayerSellRequest);
TRAVELS_AS(PlayerSellItemResponse, GamePlaySystem, Gameplay, PlayerSellResponse);
TRAVELS_AS(PlayerPurchaseCompletedWithConditionRequest, GamePlaySystem, Gameplay,
           PlayerPurchaseConditionRequest);
TRAVELS_AS(PlayerPurchaseCompletedWithConditionResponse, GamePlaySystem, Gameplay,
           PlayerPurchaseConditionResponse);
TRAVELS(Inventory, UseItemRequest);
TRAVELS(Inventory, StartUseItemBroadcast);
TRAVELS(Inventory, FinishUseItemBroadcast);
TRAVELS(Inventory, MoveItemRequest);
TRAVELS(Inventory, MoveItemResponse);
TRAVELS(Inventory, DropItemRequest);
TRAVELS(Inventory, DropItemResponse);
TRAVELS(Inventory, EquipItemRequest);
TRAVELS(Inventory, EquipItemResponse);
TRAVELS(Inventory, EquipItemBroadcast);
TRAVELS(Inventory, UnequipItemRequest);
TRAVELS(Inventory, UnequipItemResponse);
TRAVELS(Inventory, PickupItemRequest);
TRAVELS(Inventory, PickupItemResponse);
TRAVELS(Inventory, PickupCurrencyResponse);
TRAVELS(Inventory, SortItemRequest);
TRAVELS(Inventory, SortItemResponse);
TRAVELS(Navigation, MoveCommandRequest);
TRAVELS(Navigation, MoveCommandBroadcast);
TRAVELS(Dropout, DropoutInformRequest);
TRAVELS(Dropout, DropoutInformResponse);
TRAVELS(Dropout, DropoutInformBroadcast);
TRAVELS(Dropout, DropoutResponse);
TRAVELS(Dropout, DropoutBroadcast);
TRAVELS(Spawn, PlayerLootItemRequest);
TRAVELS(Spawn, PlayerLootItemResponse);
TRAVELS(Spawn, PlayerSearchItemRequest);
TRAVELS(Spawn, PlayerSearchItemResponse);
TRAVELS(Map, EnterAreaBroadcast);
TRAVELS(Map, LeaveAreaBroadcast);
TRAVELS(Map, SendActiveCellsResponse);
TRAVELS(Map, SpawnObjectBroadcast);
TRAVELS(Map, SpawnMonsterBroadcast);
TRAVELS(Map, DespawnBroadcast);
TRAVELS(Playzone, CountdownBroadcast);
TRAVELS(Playzone, SpawnNextCircleBroadcast);
TRAVELS(Playzone, ShrinkBroadcast);
TRAVELS(Playzone, ActorOutsidePlayzoneResponse);
TRAVELS(Spawn, PlayerLootItemBroadcast);
TRAVELS(Spawn, PlayerFinishOpenBoxBroadcast);
TRAVELS(Spawn, NotificationAirdropBroadcast);
TRAVELS(Spawn, NotificationMonsterBroadcast);
TRAVELS(Monster, MonsterSkillCommandBroadcast);
// Await<net::MonsterDetail>() therefore waits for a MonsterMoveBroadcast.
TRAVELS_AS(MonsterDetail, MonsterSystem, Monster, MonsterMoveBroadcast);
// The spelling with one "g" must stay as it is, because the macro pastes it into the names of the
// system and the namespace.
TRAVELS(DebugingTool, DebugingToolRequest);
TRAVELS(Ping, PingRequest);
TRAVELS(Ping, PingBroadcast);
TRAVELS(Chat, ExpressionRequest);
TRAVELS(Chat, ExpressionBroadcast);
TRAVELS(Result, ResultBroadcast);
// Not to be confused with PlayerSearchItemRequest, which has its own message in the same system.
TRAVELS_AS(ItemSearchRequest, SpawnSystem, Spawn, PlayerOpenBoxRequest);

#undef TRAVELS
#undef GAMEPLAY
#undef TRAVELS_AS

}  // namespace battle
