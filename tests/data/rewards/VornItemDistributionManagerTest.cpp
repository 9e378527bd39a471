/*
 * Checks how rewards are drawn: a reward consists of slots, a slot picks one of its groups by
 * chance, and the group picks an equipment or item row that fits its kind and rarity. Most tests
 * leave a single candidate, so that a random draw has one possible result, and only the last one
 * measures real shares over many draws. The tables are loaded before each draw, since the manager
 * reads its rows from them.
 */
#include "data/rewards/VornItemDistributionManager.h"

#include <map>

#include "../../boot/BootTest.h"

namespace data {
namespace {

using engine::Shared;
using net::ItemGroupType;

class VornItemDistributionManagerTest : public boot::BootTest {
 protected:
  VornItemDistributionManagerTest() {
    // Each row differs from its neighbours in one or two columns, so a filter that ignores type,
    // sub_type or rarity could return the wrong id.
    Load<Equipment>(R"([{"id": 10, "type": 0, "sub_type": 7, "rarity": 1},
                        {"id": 11, "type": 0, "sub_type": 7, "rarity": 2},
                        {"id": 12, "type": 0, "sub_type": 0, "rarity": 1},
                        {"id": 13, "type": 1, "sub_type": 0, "rarity": 1}])");
    Load<Item>(R"([{"id": 20, "type": 3, "rarity": 1}, {"id": 21, "type": 2, "rarity": 1},
                   {"id": 22, "type": 2, "rarity": 1}])");
  }
  // Draws from one group. A second slot is always empty.
  ItemDistributeSpecific Draw(const std::string& group) {
    // The second slot holds a group that gives nothing. It also brings the reward to two groups,
    // without which there would be no loot at all.
    Load<RewardItemGroup>(R"([{"id": 1, "reward_id": 1, "slot_number": 1, "chance": 1, )" + group +
                          R"(}, {"id": 2, "reward_id": 1, "slot_number": 2, "item_group": 5}])");
    const auto loot = VornItemDistributionManager::I().RandomItemRewardId(1, 60);
    EXPECT_EQ(loot.Count(), 2);
    // An empty slot keeps its place in the result and is marked by -1, unlike the 0 of a group
    // that finds no matching row.
    EXPECT_EQ(loot[1].Id, -1);
    return loot[0];
  }
};

TEST_F(VornItemDistributionManagerTest, GroupsGiveWhatFitsTheirKindAndRarity) {
  // group_level is compared with rarity, so a weapon of level 1 is row 10 and level 3 finds
  // nothing. A sub_group of 1 leads to the row with sub_type 0, and a sub_group of 0 finds none. A
  // draw without a match still has its type and a quantity of 1.
  const std::tuple<const char*, ItemGroupType, int32_t> cases[] = {
      {R"("item_group": 1, "group_level": 1)", ItemGroupType::Weapon, 10},
      {R"("item_group": 1, "group_level": 3)", ItemGroupType::Weapon, 0},
      {R"("item_group": 2, "sub_group": 1, "group_level": 1)", ItemGroupType::Equipment, 12},
      {R"("item_group": 2, "sub_group": 0, "group_level": 1)", ItemGroupType::Equipment, 0},
      {R"("item_group": 6, "group_level": 1)", ItemGroupType::Card, 13},
      {R"("item_group": 7, "sub_group": 14, "group_level": 1)", ItemGroupType::Item, 20},
      {R"("item_group": 8, "group_level": 1)", ItemGroupType::LootBox, 0},
  };
  for (const auto& [group, type, id] : cases) {
    const ItemDistributeSpecific drawn = Draw(group);
    EXPECT_EQ(drawn.Type, type) << group;
    EXPECT_EQ(drawn.Id, id) << group;
    EXPECT_EQ(drawn.Quantity, 1) << group;
  }
  // Both ends of the range are 5, which fixes the random amount.
  const ItemDistributeSpecific money = Draw(R"("item_group": 0, "value_from": 5, "value_to": 5)");
  EXPECT_EQ(money.Id, 1);
  EXPECT_EQ(money.Quantity, 5);
}

TEST_F(VornItemDistributionManagerTest, ARewardNeedsTwoGroupsThatAreOut) {
  Load<RewardItemGroup>(R"([{"id": 1, "reward_id": 1, "slot_number": 1, "item_group": 5},
                            {"id": 2, "reward_id": 1, "slot_number": 1, "elapse_time": 30},
                            {"id": 3, "reward_id": 2, "slot_number": 1}])");
  const auto& rewards = VornItemDistributionManager::I();
  // At 29 the group with elapse_time 30 is not out yet, so one group is left and the reward gives
  // nothing. At 30 both count, and as they share a slot there is one result. Reward 2 has a single
  // group at any time.
  EXPECT_FALSE(rewards.RandomItemRewardId(1, 29));
  EXPECT_EQ(rewards.RandomItemRewardId(1, 30).Count(), 1);
  EXPECT_FALSE(rewards.RandomItemRewardId(2, 30));
}

TEST_F(VornItemDistributionManagerTest, ChancesAreSharesOfTheirSumOnlyAboveOne) {
  const auto drawnOf = [](std::vector<float> chances) {
    auto rows = engine::List<Shared<RewardDetail>>::New();
    for (const float chance : chances) {
      rows.Add(std::make_shared<RewardDetail>());
      rows[rows.Count() - 1]->Chance = chance;
    }
    std::map<int, int> counts;
    for (int i = 0; i < 4000; ++i) {
      const auto drawn = VornItemDistributionManager::I().RandomRewardDetail(rows);
      // Nothing drawn is counted under -1, the other results under the place of their row.
      ++counts[drawn ? rows.IndexOf(drawn) : -1];
    }
    // Scaling the chances must not write to the rows, as they are shared with the table.
    EXPECT_EQ(rows[0]->Chance, chances[0]) << "tables stay as they are";
    return counts;
  };
  std::map<int, int> shares = drawnOf({1, 1, 2});
  // The sum of 4 is above one, so the chances become 1/4, 1/4 and 2/4 of 4000 draws. The margin of
  // 150 is more than four standard deviations, so chance alone will hardly break it.
  EXPECT_NEAR(shares[0], 1000, 150);
  EXPECT_NEAR(shares[2], 2000, 150);
  // The sum of 0.5 is not scaled up, so half of the draws give nothing.
  EXPECT_NEAR(drawnOf({0.25F, 0.25F})[-1], 2000, 150);
}

}  // namespace
}  // namespace data
