#pragma once

namespace net {

struct SystemAddress;

// The average time in seconds that a message takes from the battle server to this player and back.
// 0 for bots.
float PlayerLatency(const SystemAddress& address);

}  // namespace net
