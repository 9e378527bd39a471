#pragma once

#include <map>
#include <string>

#include "LobbyPeer.h"

namespace peer {

// Sends an account a letter with goods, for trying things:
//
//   {{"player", "Anna"}, {"currency2", "500"}, {"equipment2201", "1"}, {"days", "7"}}
//
// Beside currency and equipment there are item, reward, look (a row of ObjectColor) and package,
// each with the row's id. The days rent equipment. Returns a line to show; throws
// std::invalid_argument with one for what makes no sense.
std::string Grant(LobbyPeer& lobby, const std::multimap<std::string, std::string>& parameters);

}  // namespace peer
