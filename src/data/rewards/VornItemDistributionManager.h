#pragma once

#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/List.h"
#include "framework/core/ZarnSingleton.h"

namespace data {

// One item drawn from a reward.
struct ItemDistributeSpecific {
  net::ItemGroupType Type = net::ItemGroupType::Empty;
  // The id of the item, equipment or card. It is 1 for currency, -1 for an empty group, and 0 if
  // nothing fits.
  int32_t Id = 0;
  int32_t Quantity = 0;
};

// Draws the items that a chest or a monster gives in a match, according to the reward's tables.
class VornItemDistributionManager : public framework::ZarnSingleton<VornItemDistributionManager> {
 public:
  // Draws one item for each slot of the reward, from the groups that are available at this time of
  // the match. None if fewer than two groups are available.
  engine::List<ItemDistributeSpecific> RandomItemRewardId(int32_t rewardId, float elapsetime) const;
  // Draws one row by its chance. If the chances add up to less than 1, the draw may return none. If
  // they add up to more than 1, they are scaled down.
  engine::Shared<RewardDetail> RandomRewardDetail(
      const engine::List<engine::Shared<RewardDetail>>& itemList) const;

  void Init() override;

 private:
  int32_t RandomItemID(const RewardItemGroup& itemGroup) const;

  engine::Ref<DatabaseSystem> m_DatabaseSystem;
};

}  // namespace data
