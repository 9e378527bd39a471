/*
 * Turns user ids into network addresses through the shared user cache. Each query empties one
 * reused vector, fills it with the addresses of users, their watchers or both, and returns a view
 * of it. Nothing removes duplicates, so an address reached in two ways appears twice.
 */
#include "battle/world/grid/Audience.h"

#include <algorithm>

namespace battle {

Audience::Addresses Audience::OfViewer(int32_t userId) {
  // This span is dropped because the Add below may reallocate the vector; the return makes a fresh
  // one.
  OfSpectators(userId);
  if (!m_IgnoreEventUserId.contains(userId)) Add(AddressOf(userId));
  return m_Addresses;
}

Audience::Addresses Audience::OfSpectators(int32_t userId) {
  m_Addresses.clear();
  AddSpectators(userId);
  return m_Addresses;
}

Audience::Addresses Audience::OfPerceivers(std::span<const int32_t> userIds,
                                           const net::SystemAddress& withoutAddress) {
  m_Addresses.clear();
  for (int32_t userId : userIds) {
    const net::SystemAddress address = AddressOf(userId);
    // An unset withoutAddress excludes nobody. A match skips the user's spectators as well.
    if (withoutAddress && address == withoutAddress) continue;
    // The first check is fast. For most users it makes the search through all spectators
    // unnecessary.
    if (!m_IgnoreEventUserId.contains(userId) || !IsSpectator(userId)) Add(address);
    AddSpectators(userId);
  }
  return m_Addresses;
}

Audience::Addresses Audience::OfAllExcept(std::span<const int32_t> userIds) {
  m_Addresses.clear();
  for (const auto& [userId, actor] : m_UserCache->ActorDict) {
    // The search relies on ascending ids; in an unsorted list it could miss one.
    if (std::binary_search(userIds.begin(), userIds.end(), userId)) continue;
    // A spectator receives the messages to the watched player, who may still see the thing.
    if (!m_IgnoreEventUserId.contains(userId)) Add(AddressOf(userId));
    AddSpectators(userId);
  }
  return m_Addresses;
}

// Goes through the watch lists one by one, so its cost grows with the number of watched players.
bool Audience::IsSpectator(int32_t userId) const {
  const auto& watchers = m_UserCache->SpectatorAddress;
  return std::any_of(watchers.begin(), watchers.end(),
                     [&](const auto& watched) { return watched.second.contains(userId); });
}

net::SystemAddress Audience::AddressOf(int32_t userId) const {
  const auto found = m_UserCache->UserAddress.find(userId);
  return found != m_UserCache->UserAddress.end() ? found->second : net::SystemAddress();
}

// Filters here, so callers can pass on the empty address that AddressOf gives for an unknown user.
void Audience::Add(const net::SystemAddress& address) {
  if (address.IsReal()) m_Addresses.push_back(address);
}

void Audience::AddSpectators(int32_t userId) {
  const auto watchers = m_UserCache->SpectatorAddress.find(userId);
  if (watchers == m_UserCache->SpectatorAddress.end()) return;
  for (int32_t watcher : watchers->second) Add(AddressOf(watcher));
}

}  // namespace battle
