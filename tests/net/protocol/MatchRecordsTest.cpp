/*
 * Pins the exact bytes of match, map, monster, item and shop messages, then the rules for building
 * play statistics and the JSON text of a match result. The table pairs a filled record with its
 * expected hex, where quoted text stands for its characters. Members that a case leaves alone show
 * up with their defaults. Numbers are big-endian. A list starts with a presence byte and a
 * two-byte count, a text with a two-byte length alone.
 */
#include "../WireBytes.h"
#include "engine/content/Json.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/gameplay/DebuggingToolRecords.h"
#include "net/protocol/gameplay/MatchStateRecords.h"
#include "net/protocol/gameplay/ResultHistory.h"
#include "net/protocol/gameplay/SkillRecords.h"
#include "net/protocol/gameplay/SupervisorRecords.h"
#include "net/protocol/map/AreaEffectRecords.h"
#include "net/protocol/map/MoveRecords.h"
#include "net/protocol/map/PingRecords.h"
#include "net/protocol/map/PlayZoneRecords.h"
#include "net/protocol/map/ViewRecords.h"
#include "net/protocol/monster/MonsterRecords.h"
#include "net/protocol/shop/MatchShopRecords.h"
#include "net/protocol/spawn/DropoutRecords.h"
#include "net/protocol/spawn/LootRecords.h"

namespace net {
namespace {

TEST(MatchRecords, AreSentWithTheExpectedBytes) {
  // An object held by reference has a presence byte as well: 00 for null, or 01 with the content
  // behind it. The width of a number belongs to the message and not to its meaning, so the same
  // kind of id can take two bytes in one case and four in another.
  const WireCase cases[] = {
      {Filled<RegisterResponse>([](auto& response) {
         response.Success = true;
         response.PartyUserIds = {1};
         response.CurrentTime = 1;
         // The time state takes four bytes, 00000002, while MatchType and PlayerState below take
         // one byte each.
         response.TimeState = MatchTimeState::Parachute;
         response.TotalPlayer = 3;
         response.MapId = 4;
         response.WeaponList = {5};
         response.DefaultWeapon = 6;
         response.MatchType = ZarnMatchType::Custom;
         response.PlayerState = EnterMode::Observer;
         response.ObserverNumber = 7;
       }),
       "01 00 00 00 01 0001 00000001 3F800000 00000002 03 00000004 01 0001 00000005 00000006 03 01 "
       "07"},
      {Filled<RegisterBroadcast>([](auto& player) {
         player.TotalPlayer = 3;
         player.CharacterType = framework::ZarnCharacterType::Enemy;
         player.PlayerState = EnterMode::Observer;
         player.ObserverNumber = 4;
       }),
       "00 03 02 01 04"},
      {Filled<UpdateGameStateResponse>([](auto& state) {
         state.CurrentPlayer = 1;
         state.KillAmount = 2;
         // A position travels as two 16-bit numbers in hundredths: 1.0 becomes 100, hex 0064, and
         // 2.0 becomes 200, hex 00C8. The scales and times around it stay 32-bit floats, such as
         // 3F000000 for 0.5.
         state.ZonePosition = New<Position>(1.0f, 2.0f);
         state.ZoneScale = 0.5f;
         state.NextZoneScale = 1;
         state.StateCurrentTime = 2;
         state.StateDuration = 4;
         state.ZoneState = PlayZoneState::Shrinking;
       }),
       "01 02 01 0064 00C8 3F000000 00 3F800000 40000000 40800000 01 00"},
      {Filled<SkillCommandRequest>([](auto& skill) {
         skill.EquipmentSubTypeId = 7;
         // 40000 is 9C40 and needs the unsigned range of two bytes. Read as a signed number it
         // would become -25536.
         skill.SkillId = 40000;
         // Directions use the same hundredths as positions, and they are signed: 0.5 is 0032, and
         // -0.5 is -50, or FFCE.
         skill.Direction = New<Position>(0.5f, -0.5f);
         skill.TargetId = 1;
         skill.TargetTypeId = 2;
         skill.Sequence = 3;
       }),
       "07 9C40 01 0032 FFCE 00000001 02 03"},
      {Filled<SkillCommandBroadcast>([](auto& skill) {
         skill.UserId = 1;
         skill.UserType = 2;
         skill.TargetId = 3;
         skill.TargetType = 4;
         skill.EquipmentSubTypeId = 5;
         skill.SkillId = 6;
         skill.SkillLevel = 7;
         skill.Sequence = 8;
         skill.ComboSequence = 9;
         skill.NextComboSequence = 10;
         skill.ChargeRatio = New<ChargeRatio>();
         // The ratio block consists of three floats, of which this is the second.
         skill.ChargeRatio->PhysicalAttackChargeRatio = 1;
         // Cooldowns are sent in hundredths too, cut off and not rounded: 1.999 gives 199, hex
         // 00C7, where rounding would give 00C8. The additional cooldown of -0.5 shows that the
         // sign survives.
         skill.Cooldown = 1.999f;
         skill.IntervalCooldown = 0.5f;
         skill.AdditionalCooldown = -0.5f;
         skill.Seed = 11;
       }),
       "00000001 02 00000003 04 05 0006 07 08 09 0A 00 01 00000000 3F800000 00000000 00C7 0032 "
       "FFCE "
       "0000000B"},
      {Filled<HitBroadcast>([](auto& hit) {
         hit.CasterType = 1;
         hit.CasterId = 2;
         hit.TargetType = 3;
         hit.TargetId = 4;
         hit.Damage = 5;
         hit.CurrentHp = 6;
         hit.MaxHp = 7;
         hit.HitCount = 8;
         hit.SkillId = 9;
         // Both flags share the last byte. One sets bit 0x20 and the other bit 0x02, which
         // together make 22.
         hit.IsCrit = hit.IsDead = true;
       }),
       "01 00000002 03 00000004 00000005 00000006 00000007 08 0009 22"},
      {Filled<ApplyStatusBroadcast>([](auto& status) {
         status.ActorId = 1;
         status.ActorType = 2;
         status.CasterId = 3;
         status.CasterType = 4;
         status.DamageCause = 5;
         // Plain numbers in a list have no presence byte of their own: 01 for the list, 0001 for
         // the count, then 9C40 at once. Objects do have one, as the CellsData case further down
         // shows with its second 01.
         status.SkillEffectIdList = {40000};
         status.OriginType = EffectOriginType::Department;
         status.IsPassive = true;
       }),
       "00000001 02 00000003 04 00000005 00 01 0001 9C40 10 00 01"},
      {Filled<PushBroadcast>([](auto& push) {
         push.ActorUID = 1;
         push.ActorType = 2;
         push.TargetUID = 3;
         push.TargetType = 4;
         push.Speed = 1;
         push.Duration = 2;
         push.LimitRadius = 4;
         push.StartPosition = New<Position>(1.0f, 2.0f);
         // Sent as 02 and not as 01, because it is one bit of a flag byte and not a boolean of its
         // own.
         push.IsHideActor = true;
       }),
       "00000001 02 00000003 04 3F800000 40000000 40800000 00 01 0064 00C8 00 02"},
      {Filled<KillBroadcast>([](auto& kill) {
         kill.VictimClass = 1;
         kill.VictimName = "Ann";
         kill.VictimGender = CharacterGender::Female;
         kill.VictimType = eActorType::Character;
         kill.VictimId = 2;
         // A class of -1 is allowed for the killer and goes out as FFFFFFFF.
         kill.KillerClass = -1;
         kill.KillerName = "Bob";
         kill.KillerType = eActorType::Summon;
         kill.KillerId = 3;
         kill.ExtendedDeadByEnvironment = ZarnExtendedDeadByEnvironment::BleedOut;
         kill.ActionType = ZarnActionType::Beatdown;
         // This text doesn't travel. The bytes end with 03 for BleedOut and 01 for Beatdown.
         kill.VoiceAnnounce = "first";
       }),
       "00000001 0003 'Ann' 02 01 00000002 FFFFFFFF 0003 'Bob' 00 04 00000003 03 01"},
      {Filled<DebugingToolRequest>([](auto& command) {
         command.Command = "go";
         command.IsTrue = true;
         command.Text = "t";
         command.TargetID = 1;
         command.TargetType = 2;
         command.IntValue = 3;
         command.IntValue2 = 4;
         command.FloatValue = 1;
         command.CharacterType = framework::ZarnCharacterType::Ally;
         // None has the value 15 in this enumeration and is written as 0F, so a zero byte wouldn't
         // mean None.
         command.AreaEffect = ZarnAreaEffect::None;
       }),
       "0002 'go' 01 0001 't' 00000001 00000002 00000003 00000004 3F800000 01 0F"},

      // An action without a key is sent as "None", but a target without one as an empty text.
      {Filled<UserActionStat>([](auto& stat) { stat.TargetStats = {New<UserTargetStat>()}; }),
       "0004 'None' FFFFFFFF 01 0001 01 0000 0000 00"},
      {Filled<HeadlessFpsRequest>([](auto& report) {
         report.GameId = 1;
         // An empty list is sent as 01 0000, which keeps it apart from a null list with its single
         // 00.
         report.Fps = List<int32_t>::New();
       }),
       "00000001 01 0000"},
      {Filled<GameModeHeadlessBroadcast>([](auto& mode) {
         // The match type has four bytes in this message, although RegisterResponse sends it in
         // one.
         mode.MatchType = ZarnMatchType::Ranked;
         mode.MapId = 3;
       }),
       "00000002 00000003"},

      {Filled<SpawnData>([](auto& thing) {
         thing.ID = 1;
         thing.UID = 2;
         // Both enumerations have a Shop, but with different values: 04 as the object type and 05
         // as the drop type. Swapping the two members would change the bytes.
         thing.ObjectType = framework::ObjectType::Shop;
         thing.DropItemType = ZarnDropItemType::Shop;
         thing.Rotation = 1;
         thing.IsOpened = true;
         thing.ItemRarity = ItemRarity::Epic;
         thing.OwnUid = 3;
         thing.AlwaysActive = true;
         thing.Quantity = 6;
       }),
       "00000001 00000002 04 05 00 3F800000 01 04 00 00000003 01 00000006"},
      {std::make_shared<MonsterDetail>(),
       "00000000 00000000 00000000 00000000 00000000 00 00 00 FFFFFFFF 00 00"},
      {Filled<ItemSearchRequest>([](auto& thing) {
         thing.UID = 1;
         thing.ObjectType = framework::ObjectType::Reward;
         thing.DropItemType = ZarnDropItemType::AirDropBox;
         // ParentUID is set but doesn't travel. Only the UID and the two type bytes go out.
         thing.ParentUID = 9;
       }),
       "00000001 03 03"},
      {Filled<PlayerLootItemBroadcast>([](auto& loot) {
         loot.UID = 1;
         loot.ItemId = 2;
         loot.IsBoxEmpty = true;
         loot.ObjectType = framework::ObjectType::Item;
         // The FFFFFFFF at the end belongs to a number that this case doesn't set and that
         // defaults to -1.
         loot.SpecialDropType = ZarnSpecialDropType::GenerateToDropList;
       }),
       "00000001 00000002 01 05 01 FFFFFFFF"},
      // The number of players has four bytes in this message and one byte in the other.
      {Filled<DropoutInformResponse>([](auto& response) {
         response.TotalPlayer = 1;
         response.MemberOrder = 2;
       }),
       "00 00 00 00000001 00000002"},
      {Filled<DropoutResponse>([](auto& response) {
         response.TotalPlayer = 1;
         response.MemberOrder = 2;
       }),
       "00 00 00 01 00000002"},

      {Filled<SendActiveCellsResponse>(
           [](auto& view) { view.SpawnResponse = New<SpawnResponse>(); }),
       "00 01 00 00"},
      {Filled<SendActiveCellsRequest>([](auto& cells) { cells.CellsData = {New<MapCellData>(7)}; }),
       "01 0001 01 00000007"},
      {Filled<MoveCommandBroadcast>([](auto& move) {
         move.UserId = 1;
         move.Direction = New<Position>(0.5f, -0.5f);
         move.IsServerForceMove = true;
       }),
       "00000001 00 01 0032 FFCE 01"},
      {Filled<ShrinkBroadcast>([](auto& zone) {
         zone.ShrinkingDuration = 1;
         zone.NextCircleScale = 2;
         zone.IsDisappear = true;
       }),
       "3F800000 40000000 01 00"},
      {Filled<PingBroadcast>([](auto& ping) {
         ping.UserId = 1;
         ping.TeamMemberId = 2;
         // None is -1 here and goes out as FF, unlike the None of ZarnAreaEffect with its 0F.
         ping.PingType = ZarnPingType::None;
       }),
       "00000001 00000002 FF 00"},
      // Each value begins with the same bytes as a response.
      {Filled<ExitAreaEffectResponse>([](auto& response) {
         response.Success = true;
         response.ActorUID = 1;
         response.ActorType = eActorType::Monster;
         response.EffectKey = ZarnAreaEffect::Fog;
         // The entry has a Success of its own, which stays false although that of the outer
         // response is true. Its bytes therefore go on with 00 00 after the presence byte.
         response.EffectValues = {New<ValueResponse>()};
         // Poison is 156, hex 9C, which fits into one byte only as an unsigned number.
         response.EffectValues[0]->EffectKey = ZarnAreaEffectValue::Poison;
         response.EffectValues[0]->EffectValue = 1;
         response.EffectValues[0]->EffectDuration = 2;
         response.EffectValues[0]->EffectValueType = EffectValueType::Meter;
         response.EffectValues[0]->EffectRefreshTime = 4;
         response.EffectValues[0]->EffectCode = "c";
       }),
       "01 00 00000001 02 04 01 0001 01 00 00 9C 3F800000 40000000 02 40800000 0001 'c' 00"},
      {Filled<MonsterSkillCommandBroadcast>([](auto& skill) {
         skill.MonsterUId = 1;
         skill.TargetUserId = 2;
         // A monster's skill id takes four bytes, where SkillCommandRequest has two for it.
         skill.SkillId = 3;
         skill.SkillLevel = 4;
       }),
       "00000001 00000002 00000003 00000004 00"},

      {std::make_shared<UseItemRequest>(), "00 00000000 FFFFFFFF"},
      {Filled<DropItemRequest>([](auto& drop) {
         drop.InventorySource = InventorySource::Equipment;
         drop.EquipmentSubType = EquipmentSubType::Weapon;
         drop.ItemGroupType = ItemGroupType::Item;
         // This request has two bytes for the item id and one for the slot id, so slot 200 goes
         // out as C8. Larger values than 65535 and 255 have no room here. One of the two 01 bytes
         // at the end is the quantity, the other a member left at its default.
         drop.ItemId = 40000;
         drop.SlotId = 200;
         drop.Quantity = 1;
       }),
       "02 07 07 9C40 C8 01 01"},
      {Filled<UnequipItemRequest>([](auto& request) {
         request.SubType = EquipmentSubType::Special;
         // No 01 follows the 09 of Special, so this flag doesn't travel even when it is true.
         request.IsReplace = true;
       }),
       "09 00"},
      {Filled<PickupItemRequest>([](auto& request) {
         // Item id and quantity have four bytes each in this request, unlike the two and one of
         // DropItemRequest.
         request.ItemId = 1;
         request.ItemType = ItemGroupType::Card;
         request.Quantity = 2;
         request.IsForceDrop = true;
       }),
       "00000001 06 00000002 00 01 00"},
      {Filled<PlayerSearchItemResponse>([](auto& response) {
         response.Items.Add(New<ItemSearchResponse>());
         // The id is the second number of the entry, behind one that stays 0 here.
         response.Items[0]->Id = 1;
       }),
       "00 00 00 01 0001 01 00000000 00000001 00 00000000 00 FFFFFFFF"},

      // These neighbouring members are sent in the opposite order.
      {Filled<ShopOpenRequest>([](auto& request) {
         request.UID = 2;
         request.ID = 1;
         request.SpawnObject = framework::ObjectType::Shop;
         request.DropItemType = ZarnDropItemType::Shop;
       }),
       "00000001 00000002 04 05"},
      {Filled<PlayerSellItemRequest>([](auto& request) {
         request.ProductId = 1;
         request.CurrentAmount = 2;
         request.ItemGroupType = ItemGroupType::Equipment;
         request.InventorySource = InventorySource::Material;
         request.SellState = SellState::InComplete;
         request.EquipmentSubType = EquipmentSubType::Leg;
         request.Currency = 3;
         request.IsSellCondition = true;
         request.PurchaseProductId = -1;
         // Empty has the value 5, so leaving the byte at zero would name another type or none.
         request.PurchaseItemGroupType = ItemGroupType::Empty;
       }),
       "00000001 00000002 02 01 05 06 00000003 01 FFFFFFFF 05"},
      {Filled<PlayerSellItemResponse>([](auto& response) {
         response.InventorySource = InventorySource::Cart;
         response.Currency = 3;
       }),
       "00000000 00000000 00 00 01 00000003"},
      {Filled<ShopOpenResponse>([](auto& shop) {
         shop.ShopList.Add(New<ShopDetail>());
         shop.ShopList[0]->CurrentAmount = 1;
         shop.ShopList[0]->Price = 2;
         shop.ShopList[0]->ItemName = "n";
         // MaxLimit isn't sent: its 9 appears nowhere in the bytes.
         shop.ShopList[0]->MaxLimit = 9;
       }),
       "01 0001 01 00000000 00 00000001 00000002 0001 'n' 0000"},
  };
  for (const WireCase& wanted : cases) Expect(wanted);
}

TEST(UserActionStat, CountsOnlyWhatHappened) {
  // Create gives null when there is nothing to count: an empty dictionary, a quantity of 0, a null
  // target or an amount of 0. Such a result can be handed straight to AddIfNotNull.
  const auto none = Dict<int32_t, int32_t>::New();
  EXPECT_FALSE(UserTargetStat::Create(StatTargetKey::Item, StatObjectKey::Id, none));
  EXPECT_FALSE(UserTargetStat::Create(StatTargetKey::Item, StatObjectKey::Id, 5, 0));
  EXPECT_FALSE(UserActionStat::Create(StatActionKey::Craft, nullptr));
  EXPECT_FALSE(UserActionStat::Create(StatActionKey::Craft, 0));

  // The pairs go out in the order in which they were given, 9 before 2, each behind a 01. The
  // FFFFFFFF after 'Craft' is a number of the action that stays at -1 when targets carry the
  // amounts.
  const auto stat = UserActionStat::Create(
      StatActionKey::Craft,
      UserTargetStat::Create(StatTargetKey::Item, StatObjectKey::Id, {{9, 1}, {2, 3}}));
  // A null target leaves the list alone, so the count in the bytes below stays 0001.
  stat->AddIfNotNull(nullptr);
  Expect({stat.Pointer(),
          "0005 'Craft' FFFFFFFF 01 0001 01 0004 'Item' 0002 'Id' 01 0002 01 00000009 00000001 "
          "01 00000002 00000003"});
  // A single number is taken as the quantity and filed under key -1, which gives FFFFFFFF
  // 00000004. The four-argument form above names the key itself. The target None is an empty text,
  // length 0000.
  Expect({UserTargetStat::Create(StatTargetKey::None, StatObjectKey::Class, 4).Pointer(),
          "0000 0005 'Class' 01 0001 01 FFFFFFFF 00000004"});
  // Names are matched with their case, and an unknown one gives None instead of an exception. The
  // bytes stop right after the text, which reading accepts as well.
  EXPECT_EQ(Read<UserActionStat>("0005 'craft'").ActionKey, StatActionKey::None);
}

TEST(ResultHistory, IsPostedAsJson) {
  ResultHistory history;
  // The second record stays untouched to show the defaults: null for a list that was never set, 0,
  // false and an empty text.
  history.players = {New<ResultRecord>(), New<ResultRecord>()};
  ResultRecord& player = *history.players[0];
  player.id = 1;
  player.equipments_id = {7, 8};
  player.behaviors = {New<UserBehaviorPenalty>()};
  player.behaviors[0]->code = "away";
  player.behaviors[0]->point = 2;
  player.is_mvp = true;
  player.ip_address = "10.0.0.1";
  // The whole text is compared, so the order of the members, the spelling of the keys and the lack
  // of spaces all count. The keys equal the member names. A member added to ResultRecord has to be
  // added to both records here if it is written.
  EXPECT_EQ(
      engine::WriteJson(history),
      R"({"players":[{"id":1,"equipments_id":[7,8],"kill_amount":0,"assist_amount":0,"level":0,)"
      R"("team_id":0,"team_rank":0,"persistent_score":0,"bravery_score":0,"resourceful_score":0,)"
      R"("earned_exp":0,"play_time":0,"grade":0,"mmr":0,"match_type":0,)"
      R"("behaviors":[{"code":"away","point":2}],"match_id":0,"map_id":0,"down_amount":0,)"
      R"("is_mvp":true,"survive_time":0,"ip_address":"10.0.0.1"},)"
      R"({"id":0,"equipments_id":null,"kill_amount":0,"assist_amount":0,"level":0,)"
      R"("team_id":0,"team_rank":0,"persistent_score":0,"bravery_score":0,"resourceful_score":0,)"
      R"("earned_exp":0,"play_time":0,"grade":0,"mmr":0,"match_type":0,"behaviors":null,)"
      R"("match_id":0,"map_id":0,"down_amount":0,"is_mvp":false,"survive_time":0,)"
      R"("ip_address":""}]})");
}

}  // namespace
}  // namespace net
