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
  if (post.IsActive) return MyPostCategory::OnTrade;
  return post.Quantity < 1 ? MyPostCategory::SoldOut : MyPostCategory::Expired;
}

void ShowState(const engine::Ref<engine::Label>& label, const net::UserPostData& post,
               const std::vector<engine::Color>& colors) {
  const MyPostCategory state = StateOf(post);
  const char* text = state == MyPostCategory::OnTrade   ? "ON_TRADE"
                     : state == MyPostCategory::SoldOut ? "SOLD_OUT"
                                                        : "EXPIRED";
  SetText(label,
          data::LocalizeSystem::Get(std::string("MARKETPLACE_MY_POST_DETAIL_HEADER_") + text));
  const int color = state == MyPostCategory::OnTrade ? 0 : state == MyPostCategory::SoldOut ? 2 : 1;
  if (label) label->Color = ElementAt(colors, color);
}

float TaxOn(int64_t sum) {
  return data::GameConfigModel::I().MarketplaceTax * float(sum) * 0.01F;
}

}  // namespace ui
