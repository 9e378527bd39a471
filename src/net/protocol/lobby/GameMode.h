/*
 * Describes a choice of match that room and invitation records pass on by shared handle.
 */
#pragma once

#include "net/transport/Message.h"

namespace net {

// What kind of match a party wants.
struct GameMode : ZarnIUdpRakNetMessage {
  // The mode and the difficulty start at 1, the other numbers at 0.
  int32_t ModeId = 1;
  int32_t TeamSize = 0;
  int32_t MapId = 0;
  int32_t DifficultyLevel = 1;
  int32_t ModeMapId = 0;
  FIELDS(ModeId, TeamSize, MapId, DifficultyLevel, ModeMapId)

  GameMode() = default;
  GameMode(int32_t modeId, int32_t teamSize, int32_t mapId, int32_t difficultyLevel,
           int32_t modeMapId)
      : ModeId(modeId),
        TeamSize(teamSize),
        MapId(mapId),
        DifficultyLevel(difficultyLevel),
        ModeMapId(modeMapId) {}
  // The record's own fields are plain numbers, so assignment shares nothing between the two.
  // Returns this object for chaining.
  GameMode& Copy(const GameMode& source) { return *this = source; }
};

}  // namespace net
