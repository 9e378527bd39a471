#pragma once

#include <string>

namespace net {
struct KillBroadcast;
}

namespace ui {

// The two sides of a kill, as plain text. The killer can also be the zone or a swamp; it is empty
// if nobody is to blame.
std::string KillerOf(const net::KillBroadcast& record);
std::string VictimOf(const net::KillBroadcast& record);

}  // namespace ui
