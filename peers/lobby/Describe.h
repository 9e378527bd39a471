#pragma once

#include "Profiles.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/UserData.h"

namespace peer {

// The account as the protocol describes it.
net::Shared<net::UserData> DescribeProfile(const Profile& profile);
// The loot boxes and the materials.
net::List<net::Shared<net::UserInventory>> DescribeInventories(const Profile& profile);
// The ranked tier that the rating lies in.
int32_t TierOf(const Profile& profile);

}  // namespace peer
