#pragma once

#include "data/tables/ItemTables.h"
#include "net/protocol/gacha/MarketplaceItem.h"

// Fills the record by which screens and rules know an item, from the table that has its row.
namespace battle {

// Uses the statistics for the local player's level.
void DescribeItem(const data::Equipment& row, net::MarketplaceItem& item);
void DescribeItem(const data::Reward& row, net::MarketplaceItem& item);
void DescribeItem(const data::VirtualCurrency& row, net::MarketplaceItem& item);
void DescribeItem(const data::Item& row, net::MarketplaceItem& item);

}  // namespace battle
