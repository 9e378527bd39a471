#pragma once

#include "data/tables/ItemTables.h"
#include "net/protocol/gacha/MarketplaceItem.h"

// Fills the record that screens and rules know an item by, from the row of whichever table has it.
namespace battle {

// With the statistics of the local player's level.
void DescribeItem(const data::Equipment& row, net::MarketplaceItem& item);
void DescribeItem(const data::Reward& row, net::MarketplaceItem& item);
void DescribeItem(const data::VirtualCurrency& row, net::MarketplaceItem& item);
void DescribeItem(const data::Item& row, net::MarketplaceItem& item);

}  // namespace battle
