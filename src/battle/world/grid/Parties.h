#pragma once

#include <cstdint>
#include <span>
#include <unordered_map>
#include <vector>

#include "engine/reflect/OrderedMap.h"

namespace battle {

// The parties of a match and their members.
class Parties {
 public:
  using Members = std::vector<int32_t>;
  using Table = engine::OrderedMap<int32_t, Members>;

  // Setting no members removes the party.
  void Set(int32_t partyId, const Members& userIds, std::span<const int32_t> leavingUserIds);
  void Add(int32_t partyId, int32_t userId);
  void KeepOnly(std::span<const int32_t> activeUserIds);

  // Empty if there is no such party. Valid until the parties change.
  const Members& MembersOfParty(int32_t partyId) const;
  const Members& MembersWith(int32_t userId) const;
  bool AreTogether(int32_t userId, int32_t otherId) const;
  const Table& All() const { return m_PartyDict; }

 private:
  Table m_PartyDict;
  std::unordered_map<int32_t, int32_t> m_UserPartyDict;
};

}  // namespace battle
