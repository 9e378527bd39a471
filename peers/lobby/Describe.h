#pragma once

#include "Profile.h"
#include "net/protocol/appearance/UserLoadout.h"
#include "net/protocol/inventory/HallInventoryRecords.h"
#include "net/protocol/player/UserData.h"

namespace peer {

// Returns the account in the format of the protocol.
net::Shared<net::UserData> DescribeProfile(const Profile& profile);
net::Shared<net::BoosterData> DescribeBooster(const Profile::Booster& booster);
// Return a whole inventory, with the total amount of every item.
net::Shared<net::UserInventory> DescribeInventory(const Profile& profile, net::InventoryType type);
net::List<net::Shared<net::UserInventory>> DescribeInventories(const Profile& profile);
net::Shared<net::UserAppearance> DescribeLook(const Profile& profile);
net::List<net::Shared<net::UserLoadout>> DescribeLoadouts(const Profile& profile);
net::List<net::Shared<net::Currency>> DescribeBalances(const Profile& profile);
// Returns the ranked tier to which the player's rating belongs.
int32_t TierOf(const Profile& profile);

}  // namespace peer
