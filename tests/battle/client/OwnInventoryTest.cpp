/*
 * Checks the player's inventory and what depends on it: quick slots, cooldowns, gear comparison
 * and automatic pick-up. Server answers go into the inventory through the fixture, and the tests
 * then compare carried stacks, shortcuts and worn gear with literal expectations. Cooldowns and
 * the refilling of quick slots also need time, which Run supplies. The two tests of gear load an
 * empty inventory between cases, because worn gear would otherwise carry over into the next
 * comparison.
 */
#include <gtest/gtest.h>
#include <tuple>
#include <utility>
#include <vector>

#include "ItemsTest.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/AutoLoot.h"
#include "battle/client/items/GearComparison.h"
#include "battle/client/items/QuickSlots.h"
#include "battle/client/items/VornCooldownManager.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/inventory/SlotData.h"

namespace battle::client {
namespace {

using Ids = std::vector<int32_t>;
using framework::PickUpType;

// At 3.1 seconds the second start has to be ignored: a restart would raise the count to at least
// the 8 that was seen at 0.9 seconds, but it reads 5. By 8.1 seconds it is 0.
TEST_F(ItemsTest, ACooldownFallsInWholeSecondsAndIsNeverRestarted) {
  VornCooldownManager& cooldowns = VornCooldownManager::I();
  cooldowns.StartItemCooldown(Milk);
  Run(0.9);
  EXPECT_EQ(cooldowns.GetCurrentItemCooldownById(Milk), 8);
  Run(2.2);
  cooldowns.StartItemCooldown(Milk);
  EXPECT_EQ(cooldowns.GetCurrentItemCooldownById(Milk), 5);
  Run(5);
  EXPECT_EQ(cooldowns.GetCurrentItemCooldownById(Milk), 0);

  // An item id without a cooldown stays at 0. Skill cooldowns are kept per pair of numbers: while
  // (102, 99) still shows 1, (102, 1) starts its own and shows more.
  cooldowns.StartItemCooldown(-7);
  cooldowns.StartSkillCooldown(102, 99);
  Run(3);
  EXPECT_EQ(cooldowns.GetCurrentItemCooldownById(-7), 0);
  EXPECT_EQ(cooldowns.GetCurrentSkillCooldown(102, 99), 1);
  cooldowns.StartSkillCooldown(102, 1);
  EXPECT_GT(cooldowns.GetCurrentSkillCooldown(102, 1), 1);
}

// The sports drink comes first but lands in slot 1, because slot 0 does not accept it; the milk
// then still finds slot 0 free. Chalk is a material and gets no slot, although two are empty.
TEST_F(ItemsTest, APickUpTakesTheFirstQuickSlotThatAcceptsItsKind) {
  for (const int32_t item : {SportsDrink, Milk, Whistle, Chalk}) PickUp(item);
  EXPECT_EQ(Shortcuts(), (Ids{Milk, SportsDrink, Whistle, 0, 0}));
}

// The first five items fill the five slots, so the plasters, picked up last, are carried without
// one. When the milk is used up, they are the one item left to take its place, and the other four
// slots keep theirs.
TEST_F(ItemsTest, AUsedUpQuickSlotIsRefilledWithWhatItWantsMost) {
  for (const int32_t item : {Milk, SportsDrink, Whistle, Curry, FirstAid, Plasters}) PickUp(item);
  // A quantity of 0 means that nothing is left of the stack. The stack goes and the rest move up,
  // but the cooldown of the milk has to start all the same.
  m_Inventory->OnInventoryFinishUseItem(*Stack(Milk, 0));
  EXPECT_EQ(Carried(), (Ids{SportsDrink, Whistle, Curry, FirstAid, Plasters}));
  // The refill is delayed: the slot is still empty after 0.4 seconds and filled after 0.6.
  Run(0.4);
  EXPECT_EQ(Shortcuts()[0], 0);
  Run(0.2);
  EXPECT_EQ(Shortcuts(), (Ids{Plasters, SportsDrink, Whistle, Curry, FirstAid}));
  EXPECT_GT(VornCooldownManager::I().GetCurrentItemCooldownById(Milk), 0);
}

// The slots start as milk, sports drink, curry, whistle. Slot 0 refuses the sports drink, so
// nothing moves. Slots 1 and 2 accept each other's items and swap them. Slot 3 accepts the milk,
// but slot 0 does not accept the whistle in return, so the whistle loses its slot and slot 0 stays
// empty.
TEST_F(ItemsTest, QuickSlotsSwapOnlyWhereBothAccept) {
  for (const int32_t item : {Milk, SportsDrink, Curry, Whistle}) PickUp(item);
  QuickSlots& slots = m_Inventory->Shortcuts();
  EXPECT_EQ(slots.SortQuickSlot(0, slots.At(1)), QuickSlots::Outcome::Refused);
  slots.SortQuickSlot(2, slots.At(1));
  slots.SortQuickSlot(3, slots.At(0));
  EXPECT_EQ(Shortcuts(), (Ids{0, Curry, SportsDrink, Milk, 0}));
}

// The server's list has the milk at index 1 and no sports drink. Slot 0 therefore keeps the milk,
// but has to point to the record in the new list, as later changes of quantity happen there. Slot
// 1 is freed and goes to the whistle, and the raincoat is no longer worn.
TEST_F(ItemsTest, LoadingAgainForgetsWhatIsGoneAndBindsTheQuickSlotsToTheNewRecords) {
  PickUp(Milk, 5);
  PickUp(SportsDrink);
  Wear(Raincoat);
  net::InventoryData server;
  server.BackpackList = {Stack(Whistle), Stack(Milk, 5, 1)};
  m_Inventory->LoadInventory(server);
  EXPECT_EQ(m_Inventory->Shortcuts().At(0), m_Inventory->BackpackItemList[1]);
  EXPECT_EQ(Shortcuts(), (Ids{Milk, Whistle, 0, 0, 0}));
  EXPECT_EQ(m_Inventory->EquippedId(net::EquipmentSubType::UpperBody), 0);
}

TEST_F(ItemsTest, AnswersAboutWhatIsNotThereChangeNothing) {
  PickUp(Milk, 3);
  // Slot 0 holds milk, so the first pair names the wrong item and the others name a slot without a
  // stack. In the drop answer, -1 becomes 255 as a uint8_t, so the last two pairs send the same
  // slot there.
  for (const auto& [itemId, slotId] : {std::pair{Curry, 0}, {Milk, 1}, {Milk, -1}, {Milk, 255}}) {
    net::PickupItemResponse grown;
    grown.Code = net::InventoryResponseCode::Update;
    grown.Item = Stack(itemId, 5, slotId);
    m_Inventory->OnInventoryPickupItemResponse(grown);
    m_Inventory->OnInventoryFinishUseItem(*Stack(itemId, 0, slotId));
    net::DropItemResponse dropped;
    dropped.ItemId = uint16_t(itemId);
    dropped.SlotId = uint8_t(slotId);
    dropped.Quantity = 3;
    m_Inventory->OnInventoryDropItemResponse(dropped);
  }
  // Both ids fall into a valid range of GroupOf, yet neither answer may add a stack. The equip
  // answer after them carries no item at all.
  PickUp(1099);
  Wear(2999);
  m_Inventory->OnInventoryEquipItemResponse({});
  ASSERT_EQ(Carried(), Ids{Milk});
  EXPECT_EQ(m_Inventory->BackpackItemList[0]->Quantity, 3);
}

// The stacks of 1 and 3 stay separate. Selling one milk removes the smaller stack entirely; taken
// from the larger one, it would leave stacks of 1 and 2 and free no place. Carried then checks
// that the curry has moved up to slot 1.
TEST_F(ItemsTest, ASaleTakesFromTheSmallestStackAndRenumbersTheRest) {
  PickUp(Milk, 1);
  PickUp(Milk, 3);
  PickUp(Curry);
  m_Inventory->RemoveSold(Milk, net::ItemGroupType::Item, 1);
  ASSERT_EQ(Carried(), (Ids{Milk, Curry}));
  EXPECT_EQ(m_Inventory->BackpackItemList[0]->Quantity, 3);
}

// With five materials the capacity is 10, and the sixth raises it to 15 while four places are
// still free.
TEST_F(ItemsTest, ThePouchGrowsBeforeItIsFull) {
  for (int i = 0; i < 5; ++i) PickUp(Chalk + i);
  EXPECT_EQ(m_Inventory->MaterialCapacity(), 10);
  PickUp(Chalk + 5);
  EXPECT_EQ(m_Inventory->MaterialCapacity(), 15);
}

TEST_F(ItemsTest, GearIsComparedWithWhatTheCharacterHoldsOrWears) {
  const int32_t Ruler = 101, Ladle = 132, Bow = 120, RareMop = 106;
  // A worn id of 0 means that nothing is worn. The bow gains 16 attack over an empty hand and over
  // the ruler alike, so an empty hand counts as much as the ruler. More attack does not decide:
  // the rare mop has 8 more than the foil and is still not better.
  for (const auto& [worn, offered, isBetter, attack] : {std::tuple{0, Ladle, true, 2},
                                                        {0, Bow, true, 16},
                                                        {Ruler, Bow, true, 16},
                                                        {CommonFoil, RareFoil, true, 8},
                                                        {CommonFoil, CommonFoil, false, 0},
                                                        {CommonFoil, RareMop, false, 8},
                                                        {0, GymShirt, true, 0},
                                                        {GymShirt, Raincoat, true, 0},
                                                        {Raincoat, GymShirt, false, 0}}) {
    m_Inventory->LoadInventory({});
    if (worn != 0) Wear(worn);
    const GearComparison compared(*m_Inventory, *InventoryHelper::GetEquipment(offered));
    EXPECT_EQ(compared.IsBetter, isBetter) << worn << " " << offered;
    EXPECT_EQ(compared.Offered[0] - compared.Current[0], attack) << worn << " " << offered;
  }
}

TEST_F(ItemsTest, AnyGearFillsAnEmptyPlaceAndThenOnlyRarerGearOfTheSameClassReplacesIt) {
  std::vector<engine::Shared<data::Equipment>> all;
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::Equipment>(
      [&](const auto& row) {
        // Leaves out rows without a rarity and kinds for which the inventory has no place to wear
        // them.
        const bool isFound = row->Rarity != net::ItemRarity::NotSpecify;
        if (isFound && m_Inventory->EquipmentItemDict.Contains(row->SubType)) all.push_back(row);
      });
  // Without enough rows the loops below would pass without having compared much.
  ASSERT_GT(all.size(), 40);
  const auto isBetter = [&](const data::Equipment& offered) {
    return GearComparison(*m_Inventory, offered).IsBetter;
  };
  for (const auto& held : all) {
    m_Inventory->LoadInventory({});
    EXPECT_TRUE(isBetter(*held)) << held->Name;
    Wear(held->Id);
    for (const auto& offered : all) {
      if (offered->SubType != held->SubType) continue;
      const bool isWeapon = held->SubType == net::EquipmentSubType::Weapon;
      // The last skill of a weapon tells its class. Other gear has no class, so there rarity alone
      // decides. An item compared with itself has equal rarity and is not better.
      const bool keepsClass =
          !isWeapon || held->Skills.Items().back()->Id == offered->Skills.Items().back()->Id;
      EXPECT_EQ(isBetter(*offered), keepsClass && offered->Rarity > held->Rarity)
          << held->Name << " " << offered->Name;
    }
  }
}

TEST_F(ItemsTest, AutoLootFollowsTheSettings) {
  // The three stacks fill the backpack of three, so a consumable is wanted only if it fits on a
  // stack: the milk joins the stack of 2, the full stack of 5 curry takes no more, and there are
  // no plasters to join.
  m_Inventory->SetCapacity(3, 0);
  PickUp(Milk, 5);
  PickUp(Milk, 2);
  PickUp(Curry, 5);
  using enum PickUpType;
  PickUpSettings automatic;
  automatic.WeaponPickupType = Auto;
  // With no weapon held even a common one is wanted, full backpack or not.
  EXPECT_TRUE(IsWantedForAutoLoot(*Stack(CommonBroom), *m_Inventory, automatic));
  Wear(CommonFoil);
  Wear(GymShirt);
  // A better weapon is wanted with Auto, but better clothing only with AutoThenEquip. A weapon of
  // another class stays on the ground even then.
  for (const auto& [item, setting, isWanted] : {std::tuple{RareFoil, Auto, true},
                                                {RareFoil, Manual, false},
                                                {CommonBroom, AutoThenEquip, false},
                                                {Raincoat, Auto, false},
                                                {Raincoat, AutoThenEquip, true},
                                                {Milk, Auto, true},
                                                {Milk, Manual, false},
                                                {Curry, Auto, false},
                                                {Plasters, Auto, false},
                                                {Chalk, Auto, false}}) {
    PickUpSettings settings;
    settings.WeaponPickupType = settings.EquipmentPickupType = settings.ConsumablePickupType =
        setting;
    EXPECT_EQ(IsWantedForAutoLoot(*Stack(item), *m_Inventory, settings), isWanted)
        << item << " " << int(setting);
  }
}

}  // namespace
}  // namespace battle::client
