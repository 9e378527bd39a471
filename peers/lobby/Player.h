#pragma once

#include <cstdint>

#include "engine/math/Vector3.h"
#include "net/transport/SystemAddress.h"

namespace peer {

// Somebody who is signed in at the lobby. Features keep the user id, for the record ends with the
// connection.
struct Player {
  int32_t UserId = 0;
  net::SystemAddress Address;   // nobody's for the extras of tests
  bool IsInHall = false;        // the avatar stays there during a match
  bool HasReconnected = false;  // the game may believe things that are no longer so, until it joins
  int32_t Channel = 1;
  engine::Vector3 Position;
  float Angle = 180;  // degrees
};

}  // namespace peer
