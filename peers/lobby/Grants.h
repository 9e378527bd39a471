#pragma once

#include <map>
#include <string>

#include "LobbyPeer.h"

namespace peer {

// Sends goods to an account by mail, for testing:
//   {{"player", "Anna"}, {"currency2", "500"}, {"equipment2201", "1"}, {"days", "7"}}
// The possible kinds are currency, equipment, item, reward, look (a row of ObjectColor) and
// package, each followed by the id of its row. With days, equipment is rented. Returns a message to
// show. Throws std::invalid_argument with a message if the parameters are wrong.
std::string Grant(LobbyPeer& lobby, const std::multimap<std::string, std::string>& parameters);

}  // namespace peer
