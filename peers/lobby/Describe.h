#pragma once

#include "Profile.h"
#include "net/protocol/appearance/UserLoadout.h"
#include "net/protocol/inventory/HallInventoryRecords.h"
#include "net/protocol/player/UserData.h"

namespace peer {

// The account as the protocol describes it.
net::Shared<net::UserData> DescribeProfile(const Profile& profile);
net::Shared<net::BoosterData> DescribeBooster(const Profile::Booster& booster);
// Whole inventories, in which every amount is a total.
net::Shared<net::UserInventory> DescribeInventory(const Profile& profile, net::InventoryType type);
net::List<net::Shared<net::UserInventory>> DescribeInventories(const Profile& profile);
net::Shared<net::UserAppearance> DescribeLook(const Profile& profile);
net::List<net::Shared<net::UserLoadout>> DescribeLoadouts(const Profile& profile);
net::List<net::Shared<net::Currency>> DescribeBalances(const Profile& profile);
// The ranked tier that the rating lies in.
int32_t TierOf(const Profile& profile);

}  // namespace peer
