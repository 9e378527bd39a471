#pragma once

#include <functional>
#include <optional>
#include <string>
#include <string_view>

#include "net/protocol/gameplay/DebuggingToolRecords.h"

namespace debug {

// What testers' commands must know of the tables and of the match.
struct DebugCommandWorld {
  // The name of the monster that has this id, or this name in any letter case.
  std::function<std::optional<std::string>(std::string_view idOrName)> FindMonster;
  std::function<bool(int32_t itemId)> IsWeapon;
  // The actor that the player has selected. Without one there is no type.
  int32_t SelectedUid = -1;
  std::optional<int32_t> SelectedType;
};

// Turns a line like "setlevel 10" into what the battle server is sent; none where the line is no
// command or its values do not fit.
engine::Shared<net::DebugingToolRequest> ParseDebugCommand(std::string_view line,
                                                           const DebugCommandWorld& world);

}  // namespace debug
