#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Callback.h"
#include "net/protocol/gameplay/PartyGameData.h"

namespace ui {

// Who looks at a custom room, as far as its cells need to know.
struct RoomViewer {
  int32_t UserId = 0;
  bool IsHost = false;
  bool IsObserver = false;
  engine::Callback<int32_t> Kick;  // It takes the party's id.
};

// Leaves out the members that came without a record.
inline std::vector<engine::Shared<net::UserData>> MembersOf(const net::PartyGameData& party) {
  std::vector<engine::Shared<net::UserData>> members;
  if (!party.UserGameDataList) return members;
  for (const auto& member : party.UserGameDataList) {
    if (member && member->Data) members.push_back(member->Data);
  }
  return members;
}

}  // namespace ui
