#pragma once

#include <cstdint>
#include <string>

#include "engine/reflect/Shared.h"

namespace net {

struct PartyGameData;

// The key to a player's place in a match. The lobby draws one for each player, and tells it only to
// the supervisor and to the player's own game. The game must name it to the battle server. 0 means
// that the lobby hands out no keys. Never log a key.
using PlaceKey = int32_t;

// Never returns 0.
PlaceKey DrawPlaceKey();

// The supervisor's entry for a key. It looks like a party without members, whose host is the player
// and whose room is the key. The rooms of real parties have positive numbers.
engine::Shared<PartyGameData> EntryOfPlaceKey(int32_t userId, PlaceKey key);
bool IsPlaceKey(const PartyGameData& entry);

// How a game that was restarted asks whether it can return. Without a key this is the user id.
inline int32_t ProofOfPlace(int32_t userId, PlaceKey key) {
  return userId ^ key;
}

// The address of a battle server as the lobby sends it: "KEY@HOST", or only the host.
struct BattleAddress {
  std::string Host;
  PlaceKey Key = 0;

  static BattleAddress Parse(const std::string& text);
  std::string ToText() const;
};

}  // namespace net
