#pragma once

#include <vector>

#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/reflect/Enum.h"
#include "net/protocol/gacha/MarketplaceItem.h"
#include "net/protocol/gacha/MarketplaceRecords.h"
#include "net/protocol/gacha/TradeCategory.h"

namespace engine {
class Label;
}

namespace ui {

// What the market's views share about offers.

using TradeItem = engine::Shared<net::MarketplaceItem>;

ENUM(MyPostCategory, int32_t, None, All, OnTrade, SoldOut, Expired);

// What the tables say of a thing on offer; none for a thing that they do not have.
TradeItem FactsOf(net::PostItemType type, int32_t itemId);
net::PostItemType GetPostItemType(net::ItemGroupType group);

MyPostCategory StateOf(const net::UserPostData& post);
// In its colour: on trade, expired, sold out.
void ShowState(const engine::Ref<engine::Label>& label, const net::UserPostData& post,
               const std::vector<engine::Color>& colors);

// What the market keeps of such a sum.
float TaxOn(int64_t sum);

}  // namespace ui
