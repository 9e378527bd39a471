/*
 * Holds two tables, from party to members and from user to party; the queries about a user go
 * through the second to the first.
 */
#include "battle/world/grid/Parties.h"

#include <algorithm>

namespace battle {
namespace {

// One shared empty list lets the queries return a reference even when they find nothing.
const Parties::Members Nobody;

bool Contains(std::span<const int32_t> ids, int32_t id) {
  return std::find(ids.begin(), ids.end(), id) != ids.end();
}

}  // namespace

void Parties::Set(int32_t partyId, const Members& userIds,
                  std::span<const int32_t> leavingUserIds) {
  for (int32_t userId : userIds) m_UserPartyDict[userId] = partyId;
  // Runs after the first loop, so a user in both lists ends up without a party.
  for (int32_t userId : leavingUserIds) m_UserPartyDict.erase(userId);
  if (userIds.empty()) {
    m_PartyDict.Remove(partyId);
  } else {
    m_PartyDict.Set(partyId, userIds);
  }
}

void Parties::Add(int32_t partyId, int32_t userId) {
  m_PartyDict.Add(partyId, {});
  Members& members = m_PartyDict.At(partyId);
  if (!Contains(members, userId)) members.push_back(userId);
  m_UserPartyDict[userId] = partyId;
}

// Drops users from both tables. A party that loses its last member here stays in the table with an
// empty list.
void Parties::KeepOnly(std::span<const int32_t> activeUserIds) {
  std::erase_if(m_UserPartyDict, [&](const auto& entry) {
    const auto [userId, partyId] = entry;
    if (Contains(activeUserIds, userId)) return false;
    if (Members* members = m_PartyDict.Find(partyId)) std::erase(*members, userId);
    return true;
  });
}

const Parties::Members& Parties::MembersOfParty(int32_t partyId) const {
  const Members* members = m_PartyDict.Find(partyId);
  return members != nullptr ? *members : Nobody;
}

const Parties::Members& Parties::MembersWith(int32_t userId) const {
  const auto party = m_UserPartyDict.find(userId);
  return party != m_UserPartyDict.end() ? MembersOfParty(party->second) : Nobody;
}

// False for a user without a party, even when both ids are the same.
bool Parties::AreTogether(int32_t userId, int32_t otherId) const {
  return Contains(MembersWith(userId), otherId);
}

}  // namespace battle
