#pragma once

#include "data/masterdata/DatabaseSystem.h"
#include "data/tables/ItemTables.h"
#include "engine/reflect/List.h"
#include "framework/core/ZarnSingleton.h"

namespace data {

// One drawn piece of loot.
struct ItemDistributeSpecific {
  net::ItemGroupType Type = net::ItemGroupType::Empty;
  // Of the item, equipment or card; 1 for currency, -1 for an empty group, 0 where nothing fits.
  int32_t Id = 0;
  int32_t Quantity = 0;
};

// Makes concrete loot of a reward's tables when a chest or a monster gives it in a match.
class VornItemDistributionManager : public framework::ZarnSingleton<VornItemDistributionManager> {
 public:
  // One piece for each slot of the reward, of the groups that are out after so many seconds of the
  // match. None where fewer than two groups are.
  engine::List<ItemDistributeSpecific> RandomItemRewardId(int32_t rewardId, float elapsetime) const;
  // One row by its chance; the chances count as shares where they add up to more than 1, and leave
  // room for nothing where they add up to less.
  engine::Shared<RewardDetail> RandomRewardDetail(
      const engine::List<engine::Shared<RewardDetail>>& itemList) const;

  void Init() override;

 private:
  int32_t RandomItemID(const RewardItemGroup& itemGroup) const;

  engine::Ref<DatabaseSystem> m_DatabaseSystem;
};

}  // namespace data
