/*
 * Compares player records with the exact bytes of the protocol, then checks which methods share an
 * object and which copy it. The table test fills most records in a small lambda and hands them to
 * Expect with their bytes as hex text. Members mostly get different small numbers, so two members
 * written in the wrong order would show. The other tests read a record whose list is absent,
 * follow changes between UserFullDetail and UserGameDetail, and pick an item from an inventory.
 */
#include "../WireBytes.h"
#include "engine/core/Application.h"
#include "net/protocol/item/UserAvatar.h"
#include "net/protocol/player/UserFullData.h"
#include "net/protocol/player/UserFullDetail.h"

namespace net {
namespace {

TEST(PlayerRecords, AreSentWithTheExpectedBytes) {
  engine::Application application;
  // Declared after the application, so it is destroyed first and cannot outlive what it refers to.
  const engine::Application::Scope scope(application);
  // The leading 01 says that the slot is there. FFFFFFFF is -1, so a slot that nobody has filled
  // is not all zeros.
  const std::string emptySlot = "01 00 FFFFFFFF 00000000 00 00000000 00 00000000";
  const std::string emptySlots = emptySlot + emptySlot + emptySlot;
  // Coordinates travel as hundredths in 16 bits, cut towards zero: 1.239 becomes 123 (007B) and
  // -1.239 becomes -123 (FF85). What does not fit stops at the limit instead of wrapping: 327.68
  // would be 32768 and is sent as 7FFF, and -1000 is sent as 8000.
  const WireCase cases[] = {
      {std::make_shared<Position>(1.239f, -1.239f), "007B FF85"},
      {std::make_shared<Position>(327.68f, -1000.0f), "7FFF 8000"},
      {std::make_shared<Position3>(0.004f, -0.004f, 1.0f), "0000 0000 0064"},
      {Filled<ClassAppearance>([](auto& look) {
         look.ClassId = 1;
         look.HairStyleId = 2;
         look.HairColorId = 3;
         look.UniformId = 4;
         look.UniformColorId = 5;
         look.HeadTopId = 6;
         look.HeadMidId = 7;
         look.HeadLowId = 8;
         look.BodyId = 9;
         look.UpperBackId = 10;
         look.LowerBackId = 11;
         look.CardIds = {12};
       }),
       "01 00000002 00000003 00000004 00000005 00000006 00000007 00000008 00000009 0000000A "
       "0000000B 01 0001 0000000C"},
      {Filled<UserLoadout>([](auto& loadout) {
         loadout.ClassId = 1;
         // A list is a presence byte, a 16-bit count and its elements, here 01 0001 00000002. The
         // lone 00 between the two filled lists is a list that was left alone.
         loadout.SkinUids = {2};
         loadout.CardUids = {3};
       }),
       "01 01 0001 00000002 00 01 0001 00000003"},
      {Filled<UserSkill>([](auto& tree) {
         tree.DepartmentId = 1;
         tree.SkillPoint = 2;
         // Records in a list have a presence byte of their own, so 01 0001 01 means a list, one
         // element, and that element is there.
         tree.ClassSkillList = {New<ClassSkill>()};
         tree.ClassSkillList[0]->ClassId = 3;
         tree.ClassSkillList[0]->SkillId = 4;
         tree.ClassSkillList[0]->Level = 5;
         // Priority is not sent: the bytes end with Level, 00000005, and no 6 follows. The copy
         // test below finds that Copy leaves it out too.
         tree.ClassSkillList[0]->Priority = 6;
       }),
       "01 00000002 01 0001 01 03 00000004 00000005"},
      {Filled<EffectStatusData>([](auto& effect) {
         effect.ActorId = 1;
         effect.ActorType = 2;
         effect.CasterId = 3;
         effect.CasterType = 4;
         effect.DamageCause = 5;
         effect.TargetPosition = New<Position>(1.0f, 2.0f);
         effect.SkillEffectId = 6;
         // Timer, NextTrigger, Duration and Value are floats on the wire, so whole numbers look
         // unfamiliar: 1 is 3F800000, 2 is 40000000 and 4 is 40800000.
         effect.Timer = 1;
         effect.NextTrigger = 2;
         effect.OriginType = EffectOriginType::Department;
         effect.IsPassive = true;
         effect.Duration = 0.5f;
         effect.Value = 4;
       }),
       "00000001 02 00000003 04 00000005 01 0064 00C8 00000006 3F800000 40000000 10 01 3F000000 "
       "40800000"},
      {Filled<CurrentDataUseSkill>([](auto& use) {
         use.Sequence = 1;
         use.CurrentAmmo = 2;
         use.CurrentMaxAmmo = 3;
         use.CurrentComboSequence = 4;
         // Cooldowns and durations are hundredths as well, cut and not rounded: 2.555 gives 255,
         // which is 00FF.
         use.CurrentCooldown = 2.555f;
         use.CurrentMaxCooldown = 1.5f;
         use.CurrentComboDuration = 0.5f;
       }),
       "01 02 03 04 00FF 0096 0032"},
      {Filled<UserItem>([](auto& item) {
         item.Id = 1;
         item.ItemId = 2;
         item.ObjectType = "Card";
         // A negative number shows that the slot is a signed 16-bit value: -3 is FFFD.
         item.SlotId = -3;
         item.Amount = 4;
         item.ColorId = 5;
         item.Status = 6;
         item.ExpireDate = 7;
         item.ReceivedAmount = 8;
       }),
       "00000001 00000002 0004 'Card' FFFD 00000004 00000005 06 00000007 00000008"},
      {Filled<UserDaily>([](auto& calendar) {
         calendar.DailyId = 1;
         calendar.DailyType = "week";
         calendar.CurrentDay = 2;
         calendar.ClaimedAmount = 3;
         calendar.ClaimDailyList = {true, false};
         calendar.BonusDailyList = {New<LoginBonus>()};
         calendar.BonusDailyList[0]->ClaimRequire = 4;
       }),
       "00000001 0004 'week' 00000002 00000003 01 0002 01 00 01 0001 01 00000004 00"},
      {Filled<UserAvatarItem>([](auto& item) { item.Type = AvatarItemType::Title; }),
       "00000000 0005 'Title'"},
      {Filled<UserScore>([](auto& score) {
         // The constructor's two numbers, 4 and 5, are sent between MatchCount and RankMatchCount,
         // so the values run 3, 4, 5, 6 in the bytes.
         score = UserScore("a", "b", "c", "d", "e", 4, 5);
         score.Mvp = 1;
         score.Kda = 0.5f;
         score.MatchCount = 3;
         score.RankMatchCount = 6;
       }),
       "0001 'a' 0001 'b' 0001 'c' 0001 'd' 0001 'e' 00000001 3F000000 00000003 00000004 00000005 "
       "00000006 00"},
      {Filled<UserLiteData>([](auto& user) {
         user.UserId = 1;
         user.UserName = "Ann";
         user.AvatarUrl = "a.png";
         user.Gender = 2;
         user.Level = 3;
         user.GuildId = 4;
         user.RankId = 5;
         user.MMR = 6;
         user.IsFriend = true;
       }),
       "00000001 0003 'Ann' 0005 'a.png' 02 00000003 00000004 00000005 00000006 01"},
      {Filled<UserData>([](auto& user) {
         user.UserId = 1;
         user.Uid = "u";
         user.UserName = "Ann";
         user.Gender = 2;
         user.Level = 3;
         user.Exp = 4;
         user.UserState = 5;
         user.BehaviorRating = 6;
         user.IsVip = true;
         user.Currencies = {New<Currency>()};
         user.Currencies[0]->CurrencyId = ZarnCurrency::Crystal;
         user.Currencies[0]->Amount = 7;
         user.SocialLink = {New<UserSocialLink>()};
         user.SocialLink[0]->SocialType = 2;
         user.SocialLink[0]->IsLinked = true;
         user.UnlockedSlot = New<AccountUnlocked>();
         user.UserFriendsList = {New<UserFriend>()};
         user.UserFriendsList[0]->IsFriend = true;
         user.UserFriendsList[0]->LobbyNumber = 8;
         user.UserBoosterList = {New<BoosterData>()};
         user.UserBoosterList[0]->BonusValue = 9;
         // IsBot stays here: the bytes end with the booster's own members, 00 00 00000009
         // 00000000, and nothing comes after them.
         user.IsBot = true;
       }),
       "00000001 0001 'u' 0003 'Ann' 0000 02 00000003 00000004 05 06 01 "
       "01 0001 01 03 00000007 00 01 0001 01 00000002 01 01 00000000 00 00 "
       "01 0001 01 00000000 0000 0000 00 01 00000000 00 00000008 00 "
       "01 0001 01 00 00 00000009 00000000"},
      {Filled<UserGameDetail>([](auto& player) {
         player.Data = New<UserDetail>();
         player.Data->MemberOrder = 1;
         // The 9 is missing from the bytes of Data, so this UserState is not sent. It is set to
         // prove just that.
         player.Data->UserState = 9;
         player.RoomId = 2;
         player.WeaponId = 3;
         player.UserPosition = New<Position>(1.0f, 2.0f);
         player.Angle = 2;
         player.Hp = 0.5f;
         // Both flags share one byte, 11, which has two bits set. A new flag must not move the
         // bits that are already in use.
         player.IsDead = player.IsStun = true;
         player.Level = 4;
         // The last argument, 2.0f, is not sent. The 40000000 in the bytes is the angle.
         player.RelicSlot =
             New<SlotData>(InventorySource::Equipment, 9, 5, ItemGroupType::Equipment, 1, 2.0f);
       }),
       "01 00000000 0000 01 00000001 0000 00000000 00000000 00000002 00000003 01 0064 00C8 "
       "40000000 3F000000 11 04 01 02 00000009 00000005 02 00000001 00 FFFFFFFF 00"},
      {Filled<UserFullDetail>([](auto& player) {
         player.IsSilence = true;
         player.Inventory->Currency = 3;
         player.IsHall = true;
       }),
       "00 00000000 00000000 01 0000 0000 00000000 00000000 20 00 "
       "01 00000003 0000000A 00 00 00 01 0006 " +
           emptySlots + emptySlots + " 00 00 00 00 00 00 00"},
      {Filled<UserFullData>([](auto& player) {
         player.Angle = 1;
         // A fresh loadout in a list is 01 for its presence, 00 for the class and one 00 for each
         // of its three empty lists.
         player.UserLoadoutList = {New<UserLoadout>()};
       }),
       "00 00 3F800000 00 00 01 0001 01 00 00 00 00"},
  };
  for (const WireCase& wanted : cases) Expect(wanted);
}

TEST(PlayerRecords, AClubWithoutSkillsHasAnEmptyList) {
  // The final 00 says that no list was sent. Reading turns that into an empty list and not a null
  // one, so callers can go through it without asking first.
  EXPECT_TRUE(Read<UserSkill>("01 00000002 00").ClassSkillList);
}

TEST(PlayerRecords, ShareAndCopyAsTheirNamesSay) {
  engine::Application application;
  const engine::Application::Scope scope(application);
  UserFullDetail player;
  player.Data = New<UserDetail>();
  player.UserSkillList.Add(New<UserSkill>());
  player.UserSkillList[0]->ClassSkillList = {New<ClassSkill>()};
  player.UserSkillList[0]->ClassSkillList[0]->Priority = 5;
  player.Inventory->EquipmentDict[EquipmentSubType::Special]->ItemId = 7;

  UserFullDetail copy;
  copy.UserAppearance = New<UserAppearance>();
  // The player is given no looks of its own, and Copy leaves these in place: body 3 is still there
  // afterwards.
  copy.UserAppearance->Set(&ClassAppearance::BodyId, 3);
  copy.Copy(player);
  // Changed after Copy, so the copy's X stays 0 only because Copy made a Position of its own.
  player.UserPosition->X = 9;
  player.Inventory->BackpackList.Add(New<SlotData>());
  EXPECT_EQ(copy.UserPosition->X, 0);
  EXPECT_EQ(copy.Inventory->BackpackList.Count(), 1);
  EXPECT_EQ(copy.UserAppearance->BodyId(), 3);
  EXPECT_NE(copy.UserSkillList[0], player.UserSkillList[0]);
  EXPECT_EQ(copy.GetUserSkillData(0)->GetClassSkill(0)->Priority, 0);
  // Asking for skills that the player does not have gives null, so callers must check the result.
  EXPECT_FALSE(copy.GetUserSkillData(1));

  const Shared<UserGameDetail> seen = player.ToUserGameDetail();
  // Here the opposite is wanted: ToUserGameDetail hands over the same Position, so a later move
  // shows in the record made earlier.
  player.UserPosition->X = 8;
  EXPECT_EQ(seen->UserPosition->X, 8);
  // The relic is the item in the Special equipment slot, which was given the id 7 above.
  EXPECT_EQ(seen->RelicSlot->ItemId, 7);
  seen->RelicSlot = nullptr;
  // Update takes over the shared Position itself, as the comparison of the pointers shows, and an
  // absent relic empties the slot.
  copy.Update(*seen);
  EXPECT_EQ(copy.UserPosition, player.UserPosition);
  EXPECT_FALSE(copy.Inventory->HasRelic());
}

TEST(UserInventory, FindsWhatToUseFirst) {
  UserInventory inventory;
  // Two stacks hold item 100: uid 5 with 2 pieces and uid 7 with 3. Only the first element needs
  // std::tuple, since the others take their type from it.
  for (const auto& [uid, id, amount] : {std::tuple(5, 100, 2), {6, 200, 1}, {7, 100, 3}}) {
    inventory.BackpackItemList.Add(New<UserItem>());
    UserItem& item = *inventory.BackpackItemList[inventory.BackpackItemList.Count() - 1];
    item.Id = uid;
    item.ItemId = id;
    item.Amount = amount;
  }
  // The result pairs the uid of the first matching stack with the sum over all matching stacks, 2
  // + 3 = 5. Without a match it is -1 and 0.
  EXPECT_EQ(inventory.SearchForItemToUse(100), std::pair(5, 5));
  EXPECT_EQ(inventory.SearchForItemToUse(300), std::pair(-1, 0));

  const UserInventory copy = inventory;
  // The copy is const, but its items are reached through pointers and can still be changed. The
  // original keeps 2, so copying an inventory copies its items too.
  copy.BackpackItemList[0]->Amount = 9;
  EXPECT_EQ(inventory.BackpackItemList[0]->Amount, 2);
}

}  // namespace
}  // namespace net
