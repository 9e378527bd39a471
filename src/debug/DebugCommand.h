#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "net/protocol/gameplay/DebuggingToolRecords.h"

namespace debug {

// What the parser of testers' commands has to know about the tables and the match.
struct DebugCommandWorld {
  // The name of the monster with this id or name. The letter case does not matter.
  std::function<std::optional<std::string>(std::string_view idOrName)> FindMonster;
  std::function<bool(int32_t itemId)> IsWeapon;
  // The actor that the player has selected. The type is empty if there is none.
  int32_t SelectedUid = -1;
  std::optional<int32_t> SelectedType;
};

// Converts a line like "setlevel 10" to the request for the battle server. None if the line is no
// command or has invalid values.
engine::Shared<net::DebugingToolRequest> ParseDebugCommand(std::string_view line,
                                                           const DebugCommandWorld& world);

}  // namespace debug
