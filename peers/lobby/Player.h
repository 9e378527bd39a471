#pragma once

#include <cstdint>

#include "engine/math/Vector3.h"
#include "net/transport/SystemAddress.h"

namespace peer {

// A player who is signed in to the lobby. The record is deleted when the connection ends, so
// features store the user id instead.
struct Player {
  int32_t UserId = 0;
  net::SystemAddress Address;  // empty for the extras of tests
  bool IsInHall = false;       // also true during a match, because the avatar stays
  bool IsInformed = false;     // the game knows its party, its room and its match
  bool IsListening = false;    // the hall has loaded, so the player sees what the game is told
  bool IsVip = false;          // as the game knows it
  int32_t Channel = 1;
  engine::Vector3 Position;
  float Angle = 180;  // degrees
};

}  // namespace peer
