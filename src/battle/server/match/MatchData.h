#pragma once

#include <cstdint>

#include "engine/reflect/Shared.h"
#include "net/protocol/gameplay/GameplayEnums.h"

namespace data {
struct WorldMap;
}

namespace battle::server {

inline constexpr int32_t PARTY_SIZE = 4;  // The members of a full party.

// The facts about the running match that all parts of the battle server read.
struct MatchData {
  net::MatchTimeState TimeState = net::MatchTimeState::Waiting;
  // Seconds. Counts down during the countdown and the parachute phase, and up once play has begun.
  float MatchTime = 0;

  int32_t m_MatchId = 0;
  net::ZarnMatchType m_MatchType = net::ZarnMatchType::Casual;
  int32_t m_MapId = 0;
  engine::Shared<data::WorldMap> m_WorldMap;  // none until the supervisor has named the map

  uint8_t m_TotalRegister = 0;  // players and bots; observers do not count
  uint8_t m_RemainingPlayer = 0;

  bool IsBefore(net::MatchTimeState state) const { return TimeState < state; }
};

}  // namespace battle::server
