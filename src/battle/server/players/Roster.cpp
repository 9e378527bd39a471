#include "battle/server/players/Roster.h"

#include <algorithm>
#include <cmath>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"

namespace battle::server {

namespace {

// How long, in seconds, a walker on a client with a latency of 150 ms is behind its position on the
// server. The own character is exact, but after a lost packet it is off by as much.
constexpr float AgeOfPositions = 0.3F;

}  // namespace

bool Player::IsAlive() const {
  return Actor && !Actor->GetIsDead();
}

bool Player::IsStanding() const {
  return IsAlive() && !Actor->GetIsIncapacitated();
}

bool Player::CanAct() const {
  return ObjectManager::CanAct(Actor);
}

float Player::Drift(const VornActorBase& other) const {
  return AgeOfPositions * std::max(Actor->Static().MovementSpeed, other.Static().MovementSpeed);
}

bool Player::CanReach(const net::Position& place) const {
  // Clients offer what is within this distance. The setting is its square.
  const float reach = std::sqrt(data::GameConfigModel::I().VisibleTriggerDistance) + Drift(*Actor);
  return CanAct() && (place.ToVector2() - Actor->Position().XZ()).LengthSquared() <= reach * reach;
}

Roster::Roster() : m_UserCache(data::UserCache()) {}

data::VornUserCache& Roster::Cache() const {
  return *m_UserCache;
}

std::optional<Player> Roster::Find(int32_t userId) const {
  const auto* detail = m_UserCache->UserDetailDict.Find(userId);
  if (detail == nullptr) return std::nullopt;
  return Player{userId, *detail, GetUserActor(userId), GetUserAddress(userId)};
}

std::optional<Player> Roster::FindSender(const net::SystemAddress& address) const {
  const auto found = m_UserCache->UniqueIdMapper.find(address.systemIndex);
  if (found == m_UserCache->UniqueIdMapper.end()) return std::nullopt;
  std::optional<Player> player = Find(found->second);
  // The index of a closed connection may already belong to another client.
  return player && player->Address == address ? player : std::nullopt;
}

bool Roster::IsRegistered(const net::SystemAddress& address) const {
  const auto user = m_UserCache->UniqueIdMapper.find(address.systemIndex);
  return user != m_UserCache->UniqueIdMapper.end() && GetUserAddress(user->second) == address;
}

net::SystemAddress Roster::GetUserAddress(int32_t userId) const {
  const auto found = m_UserCache->UserAddress.find(userId);
  return found == m_UserCache->UserAddress.end() ? net::SystemAddress() : found->second;
}

CharacterRef Roster::GetUserActor(int32_t userId) const {
  return FindCharacter(userId);
}

CharacterRef Roster::GetViewpoint(int32_t userId) const {
  for (const auto& [watched, watchers] : m_UserCache->SpectatorAddress) {
    if (watchers.contains(userId)) return GetUserActor(watched);
  }
  return GetUserActor(userId);
}

bool Roster::IsConnected(int32_t userId) const {
  const auto found = m_UserCache->UniqueIdMapper.find(GetUserAddress(userId).systemIndex);
  return found != m_UserCache->UniqueIdMapper.end() && found->second == userId;
}

void Roster::MapperDicDataAddress(int32_t userId, const net::SystemAddress& address) {
  Unmap(userId);
  m_UserCache->UniqueIdMapper[address.systemIndex] = userId;
  m_UserCache->UserAddress[userId] = address;
}

void Roster::Unmap(int32_t userId) {
  if (IsConnected(userId)) m_UserCache->UniqueIdMapper.erase(GetUserAddress(userId).systemIndex);
}

}  // namespace battle::server
