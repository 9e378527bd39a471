/*
 * Checks the chances that exactly one, two or more of a pack's slots hold something, as RarityPool
 * works them out from the percentage of each pool.
 */
#include "economy/shop/PackOdds.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "data/tables/ShopTables.h"

namespace economy {
namespace {

TEST(PackOddsTest, TellHowLikelyAPackHoldsExactlySoMany) {
  struct Case {
    std::vector<std::pair<int, float>> Slots;  // slot and percentage of each pool
    std::vector<double> Odds;
  };
  // For slots of 50 and 20 percent, exactly one is 0.5 × 0.8 + 0.5 × 0.2 = 50 percent, and both
  // are 0.5 × 0.2 = 10. The remaining 40 percent, for none, is not listed.
  for (const auto& [slots, odds] :
       std::vector<Case>{{{{1, 25}}, {25}},
                         {{{1, 50}, {2, 20}}, {50, 10}},
                         {{{1, 40}, {2, 30}, {3, 20}, {4, 10}}, {44.04, 21.44, 4.04, 0.24}},
                         {{{1, 90}, {2, 90}, {3, 10}, {4, 10}}, {14.76, 68.86, 14.76, 0.81}},
                         // Only one pool per slot opens, so the percentages add up.
                         {{{1, 20}, {1, 5}}, {25}},
                         {{}, {}}}) {
    RarityPool pool;
    for (const auto& [slot, percent] : slots) {
      data::GachaponContainerPool row;
      row.SlotNumber = slot;
      row.PoolPercent = percent;
      pool.AddContainPool(row);
    }
    EXPECT_THAT(pool.GetPercent(), testing::Pointwise(testing::DoubleNear(0.005), odds));
  }
}

}  // namespace
}  // namespace economy
