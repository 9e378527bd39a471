#pragma once

#include <cstdint>
#include <functional>
#include <optional>

#include "engine/core/Ref.h"
#include "engine/reflect/Shared.h"
#include "net/transport/SystemAddress.h"

namespace data {
class VornUserCache;
}
namespace net {
struct Position;
struct UserFullDetail;
}  // namespace net
namespace battle {
class VornActorBase;
class VornActorCharacter;
}  // namespace battle

namespace battle::server {

// A registered user: a player, a bot or an observer. Use it only during the call that it was passed
// to.
struct Player {
  int32_t UserId = 0;
  engine::Shared<net::UserFullDetail> Detail;
  engine::Ref<VornActorCharacter> Actor;  // none for an observer
  net::SystemAddress Address;             // last known address; a bot's has only an index

  // True for a character that is neither dead nor knocked down.
  bool IsStanding() const;
  // Returns whether the character is standing and not stunned.
  bool CanAct() const;
  bool IsAlive() const;
  // How far this player's picture of the distance to the other one may be off, in metres: what they
  // can have walked since the last position that the client knows. It does not depend on the
  // measured latency, because a client can answer pings as late as it likes.
  float Drift(const VornActorBase& other) const;
  // Whether the character is near enough to use a thing on the map.
  bool CanReach(const net::Position& place) const;
};

// The users of the match and the connection of each. The entries live in the user cache, where the
// rules read them too.
class Roster : public engine::Tracked {
 public:
  // Whether the player's character is on the map, and not still falling after the drop.
  std::function<bool(const Player&)> HasLanded;

  Roster();

  std::optional<Player> Find(int32_t userId) const;
  // None for a connection that has not registered, whatever user its records name.
  std::optional<Player> FindSender(const net::SystemAddress& address) const;
  bool IsRegistered(const net::SystemAddress& address) const;
  // An empty address for an unknown user.
  net::SystemAddress GetUserAddress(int32_t userId) const;
  engine::Ref<VornActorCharacter> GetUserActor(int32_t userId) const;
  // The character whose surroundings the user's client shows: the watched one, or otherwise the
  // user's own. None for an observer who watches nobody.
  engine::Ref<VornActorCharacter> GetViewpoint(int32_t userId) const;
  // Whether the user has a connection now.
  bool IsConnected(int32_t userId) const;

  // Assigns the connection to the user, and removes any earlier assignment of either.
  void MapperDicDataAddress(int32_t userId, const net::SystemAddress& address);
  // Call it when a connection ends, because the transport reuses its index for the next client. The
  // user's data stay.
  void Unmap(int32_t userId);

  data::VornUserCache& Cache() const;

 private:
  engine::Ref<data::VornUserCache> m_UserCache;
};

}  // namespace battle::server
