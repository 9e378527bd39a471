#pragma once

#include "Profile.h"
#include "net/protocol/appearance/UserSkill.h"

namespace peer {

// Returns the skills and the remaining skill points of every club. Skills that the account has not
// learnt have the level of a new account.
net::List<net::Shared<net::UserSkill>> DescribeSkills(const Profile& profile);
// None if there is no such club.
net::Shared<net::UserSkill> DescribeSkills(const Profile& profile, int32_t department);

}  // namespace peer
