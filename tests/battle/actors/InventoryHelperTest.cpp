/*
 * Checks the lookups that turn an item id into display data, the picture requests, and the merging
 * of received items into the cached account. Rows come from the loaded tables or are put there by
 * a test, and results are read back through the helper or through the shared account object. The
 * arena plays a client because the helper depends on client state: the local player's level and
 * the user cache.
 */
#include "battle/actors/inventory/InventoryHelper.h"

#include "../ArenaTest.h"

namespace battle {
namespace {

using net::ItemGroupType;
using testing::ElementsAre;

class InventoryHelperTest : public ArenaTest {
 protected:
  InventoryHelperTest() : ArenaTest({.Plays = Role::Client}) {}
};

TEST_F(InventoryHelperTest, EquipmentIsShownAtTheLocalPlayersLevelOnly) {
  const auto levels = data::FindRow<data::Equipment>(102)->EquipmentLevels;
  VornActorCharacter& own = AddCharacter(1, 1, {50, 0, 50});
  // A second character at level 5 is present so that taking the level from the wrong actor would
  // show.
  AddCharacter(2, 1, {50, 0, 50}).Dynamic().Level = 5;
  EXPECT_EQ(InventoryHelper::GetData(102, ItemGroupType::Weapon)->Hp, levels[0]->Hp);
  // Level 200 lies beyond the table, so the lookup has to settle on the last entry instead of
  // indexing past it.
  own.Dynamic().Level = 200;
  EXPECT_EQ(InventoryHelper::GetData(102, ItemGroupType::Weapon)->Hp, levels.Items().back()->Hp);
}

TEST_F(InventoryHelperTest, TheGroupChoosesTheTable) {
  // Three tables get a row with the same id, which leaves the group as the only thing that can
  // tell them apart.
  Put<data::Equipment>(9000)->Code = "equipment";
  Put<data::Item>(9000)->Name = "item";
  Put<data::Reward>(9000)->Rarity = net::ItemRarity::Rare;
  EXPECT_EQ(InventoryHelper::GetData(9000, ItemGroupType::Card)->Name, "equipment");
  EXPECT_EQ(InventoryHelper::GetData(9000, ItemGroupType::Fashion)->Name, "item");
  // A box gets fixed values: the row says Rare, yet the result reports NotSpecify.
  const auto box = InventoryHelper::GetData(9000, ItemGroupType::LootBox);
  EXPECT_EQ(std::tuple(box->BattlePoint, box->Rarity, box->MaxStack, box->Info),
            std::tuple(3, net::ItemRarity::NotSpecify, 999, "No description"));
  // No currency row has this id, so the answer is empty and exactly one problem is logged.
  EXPECT_FALSE(InventoryHelper::GetData(9000, ItemGroupType::Currency));
  EXPECT_THAT(std::exchange(Problems, {}),
              ElementsAre("Can't find virtualCurrency data with id: 9000"));
}

TEST_F(InventoryHelperTest, EveryRequestForAPictureIsAnsweredOnce) {
  int answers = 0;
  // The generic parameter lets one counter serve all six kinds of request.
  const auto count = [&](auto) { ++answers; };
  for (const std::string path : {"ScriptableObject/Weapon/Foil1", "Nothing/Here", ""}) {
    InventoryHelper::GetItemSprite(path, count);
    InventoryHelper::GetItemSpriteAsync(path, count);
    InventoryHelper::GetItemSpriteByGender(path, net::CharacterGender::Male, count);
    InventoryHelper::GetItemRaritySprite(path, count, net::ItemRarity::Rare);
    InventoryHelper::GetCardRaritySprite(path, count, net::ItemRarity::Rare);
    InventoryHelper::GetCardPartSprite(path, count, net::EquipmentSubType::Tail);
  }
  // Some answers may come later than the call, so time has to pass before counting. Three paths
  // times six requests make 18, and the unknown and the empty path must be answered too.
  Run(2);
  EXPECT_EQ(answers, 18);
  Problems.clear();
}

TEST_F(InventoryHelperTest, ReceivedItemsReplaceTheirLikeInPlace) {
  const auto inventory = [](std::string type, std::vector<std::pair<int32_t, int32_t>> items) {
    const auto made = Shared<net::UserInventory>::New();
    made->InventoryType = type;
    for (const auto& [id, amount] : items) {
      made->BackpackItemList.Add(Shared<net::UserItem>::New());
      made->BackpackItemList.Items().back()->Id = id;
      made->BackpackItemList.Items().back()->Amount = amount;
    }
    return made;
  };
  const auto account = Shared<net::UserFullData>::New();
  account->InventoryList = {inventory("Card", {{1, 10}, {2, 20}})};
  data::UserCache()->SetCurrentCharacterFullData(account);
  // Item 1 is overwritten where it stands (10 becomes 11), item 2 stays, item 3 is appended to the
  // same Card list, and Material arrives as a second list. Read in order that gives 11, 20, 30,
  // 40.
  InventoryHelper::AddOrUpdateItemInCacheInventory(
      std::vector{inventory("Card", {{3, 30}, {1, 11}}), inventory("Material", {{4, 40}})});

  std::vector<int32_t> amounts;
  for (const auto& cached : account->InventoryList) {
    for (const auto& item : cached->BackpackItemList) amounts.push_back(item->Amount);
  }
  EXPECT_THAT(amounts, ElementsAre(11, 20, 30, 40));
  EXPECT_EQ(account->InventoryList.Count(), 2);
}

TEST_F(InventoryHelperTest, ReadingAnInventoryCanAskTheTablesWhatAnItemIs) {
  const auto& findEquipment = net::InventoryRules::Current().FindEquipment;
  // An empty function would throw when called, so the test stops here if nothing has been hooked
  // in.
  ASSERT_TRUE(findEquipment);
  EXPECT_EQ(findEquipment(102).value().SubType, net::EquipmentSubType::Weapon);
  EXPECT_FALSE(findEquipment(99999));
}

}  // namespace
}  // namespace battle
