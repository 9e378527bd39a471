/*
 * Looks up the facts about an item, sorts item groups into kinds of post, and works out the state
 * and tax of an offer. ShowState takes its state from StateOf, so the label follows the same rule
 * as other callers of StateOf. The functions keep nothing between calls.
 */
#include "ui/shop/market/TradeFacts.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

using net::ItemGroupType;
using net::PostItemType;

TradeItem FactsOf(PostItemType type, int32_t itemId) {
  switch (type) {
    case PostItemType::Item:
      return battle::InventoryHelper::GetMarketplaceData(itemId, ItemGroupType::Item);
    case PostItemType::Equipment:
      return battle::InventoryHelper::GetMarketplaceData(itemId, ItemGroupType::Equipment);
    case PostItemType::Reward:
      return battle::InventoryHelper::GetMarketplaceData(itemId, ItemGroupType::Reward);
  }
  return nullptr;
}

// Groups without a case count as plain items, so a new group that is posted as equipment or as a
// reward needs its own case here.
PostItemType GetPostItemType(ItemGroupType group) {
  switch (group) {
    case ItemGroupType::Weapon:
    case ItemGroupType::Equipment:
    case ItemGroupType::Fashion:
    case ItemGroupType::Card:
      return PostItemType::Equipment;
    case ItemGroupType::Reward:
    case ItemGroupType::LootBox:
      return PostItemType::Reward;
    default:
      return PostItemType::Item;
  }
}

MyPostCategory StateOf(const net::UserPostData& post) {
  // Being active decides first: an active post with a quantity of 0 is still on trade, while an
  // inactive one is sold out at 0 and expired at 1 or more.
  if (post.IsActive) return MyPostCategory::OnTrade;
  return post.Quantity < 1 ? MyPostCategory::SoldOut : MyPostCategory::Expired;
}

void ShowState(const engine::Ref<engine::Label>& label, const net::UserPostData& post,
               const std::vector<engine::Color>& colors) {
  const auto show = [&](const char* key, int color) {
    SetText(label, data::LocalizeSystem::Get(key));
    if (label) label->Color = ElementAt(colors, color);
  };
  switch (StateOf(post)) {
    case MyPostCategory::OnTrade:
      return show("MARKETPLACE_MY_POST_DETAIL_HEADER_ON_TRADE", 0);
    case MyPostCategory::SoldOut:
      return show("MARKETPLACE_MY_POST_DETAIL_HEADER_SOLD_OUT", 2);
    default:
      return show("MARKETPLACE_MY_POST_DETAIL_HEADER_EXPIRED", 1);
  }
}

float TaxOn(int64_t sum) {
  // The rate is a percentage: at a rate of 5, a sum of 200 gives 10. The result is not rounded.
  return data::GameConfigModel::I().MarketplaceTax * float(sum) * 0.01F;
}

}  // namespace ui
