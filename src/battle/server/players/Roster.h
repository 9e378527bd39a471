#pragma once

#include <cstdint>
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
class VornActorCharacter;
}

namespace battle::server {

// A registered user: a player, a bot or an observer. Valid for the call that it is handed to.
struct Player {
  int32_t UserId = 0;
  engine::Shared<net::UserFullDetail> Detail;
  engine::Ref<VornActorCharacter> Actor;  // none for an observer
  net::SystemAddress Address;             // The last known address; a bot's has only an index.

  // Has a character that is neither dead nor knocked down.
  bool IsStanding() const;
  // Stands and is not stunned.
  bool CanAct() const;
  bool IsAlive() const;
  // Stands beside a thing on the map, or near enough for what the network delays.
  bool CanReach(const net::Position& place) const;
};

// Who is in the match and which connection stands for whom. The entries live in the user cache,
// where the rules read them too.
class Roster : public engine::Tracked {
 public:
  Roster();

  std::optional<Player> Find(int32_t userId) const;
  // Nobody for a connection that has not registered, whatever its records say.
  std::optional<Player> FindSender(const net::SystemAddress& address) const;
  bool IsRegistered(const net::SystemAddress& address) const;
  // Nobody's address for an unknown user.
  net::SystemAddress GetUserAddress(int32_t userId) const;
  engine::Ref<VornActorCharacter> GetUserActor(int32_t userId) const;
  // Whether a connection stands for the user now.
  bool IsConnected(int32_t userId) const;

  // From now on the connection stands for the user, and no other does.
  void MapperDicDataAddress(int32_t userId, const net::SystemAddress& address);
  // The transport hands a connection's index to the next who comes. The user's data stay.
  void Unmap(int32_t userId);

  data::VornUserCache& Cache() const;

 private:
  engine::Ref<data::VornUserCache> m_UserCache;
};

}  // namespace battle::server
