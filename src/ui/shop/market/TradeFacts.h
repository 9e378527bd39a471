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

// The facts from the tables about an offered item. None if the tables do not have it.
TradeItem FactsOf(net::PostItemType type, int32_t itemId);
net::PostItemType GetPostItemType(net::ItemGroupType group);

MyPostCategory StateOf(const net::UserPostData& post);
// Shows the state in its colour: on trade, expired, sold out.
void ShowState(const engine::Ref<engine::Label>& label, const net::UserPostData& post,
               const std::vector<engine::Color>& colors);

// The market's share of this sum.
float TaxOn(int64_t sum);

}  // namespace ui
