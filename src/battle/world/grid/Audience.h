#pragma once

#include <cstdint>
#include <span>
#include <unordered_set>
#include <vector>

#include "data/cache/VornUserCache.h"

namespace battle {

// Finds the network addresses for records to some users: their own addresses and those of their
// spectators. Simulated players have none. Each result is valid until the next call.
class Audience {
 public:
  using Addresses = std::span<const net::SystemAddress>;

  explicit Audience(engine::Ref<data::VornUserCache> cache) : m_UserCache(cache) {}

  // For records about what enters or leaves a user's view.
  Addresses OfViewer(int32_t userId);
  Addresses OfSpectators(int32_t userId);
  Addresses OfPerceivers(std::span<const int32_t> userIds,
                         const net::SystemAddress& withoutAddress);
  // All users who have a character, except for the sorted ids.
  Addresses OfAllExcept(std::span<const int32_t> userIds);

  bool IsSpectator(int32_t userId) const;
  void DisableEventMessage(int32_t userId) { m_IgnoreEventUserId.insert(userId); }

 private:
  net::SystemAddress AddressOf(int32_t userId) const;
  void Add(const net::SystemAddress& address);
  void AddSpectators(int32_t userId);

  engine::Ref<data::VornUserCache> m_UserCache;
  std::unordered_set<int32_t> m_IgnoreEventUserId;  // all who have ever been spectators
  std::vector<net::SystemAddress> m_Addresses;
};

}  // namespace battle
