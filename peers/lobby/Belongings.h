#pragma once

#include <string>

#include "Profiles.h"
#include "net/protocol/item/UserInventory.h"

namespace peer {

// Hands an account so many of a thing, whose object type is "Currency", "Item", "Equipment" or
// "Reward". A reward that opens by itself pays its money. The caller saves the profile.
//
// Returns the record for a reply: for an item the amount is the new total, for money the gain.
net::Shared<net::UserItem> Give(Profile& profile, const std::string& objectType, int32_t itemId,
                                int32_t amount);

// The record of a gain that is not, or not now, put into an account.
net::Shared<net::UserItem> DescribeGain(const std::string& objectType, int32_t itemId,
                                        int32_t amount);

}  // namespace peer
