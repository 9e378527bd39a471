#pragma once

#include "Profile.h"
#include "net/protocol/appearance/UserSkill.h"

namespace peer {

// The skills of every club as the account knows them, and the skill points that it has left there.
// What it has not learnt has the level that a new account's has.
net::List<net::Shared<net::UserSkill>> DescribeSkills(const Profile& profile);
// None where there is no such club.
net::Shared<net::UserSkill> DescribeSkills(const Profile& profile, int32_t department);

}  // namespace peer
