#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Callback.h"
#include "net/protocol/gameplay/PartyGameData.h"

namespace ui {

// What the cells of a custom room must know about the present user.
struct RoomViewer {
  int32_t UserId = 0;
  bool IsHost = false;
  engine::Callback<int32_t> Kick;  // gets the party's id
};

// Leaves out members without a record.
inline std::vector<engine::Shared<net::UserData>> MembersOf(const net::PartyGameData& party) {
  std::vector<engine::Shared<net::UserData>> members;
  if (!party.UserGameDataList) return members;
  for (const auto& member : party.UserGameDataList) {
    if (member && member->Data) members.push_back(member->Data);
  }
  return members;
}

}  // namespace ui
