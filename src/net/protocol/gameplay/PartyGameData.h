#pragma once

#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/UserData.h"

namespace net {

// A member of a party, in the supervisor's list.
struct UserGameData : ZarnIUdpRakNetMessage {
  Shared<UserData> Data;
  Shared<UserInventory> Inventory;
  int32_t Mmr = 0;
  int32_t OnboardingStep = 0;
  FIELDS(Data, Inventory, Mmr, OnboardingStep)
};

// One party of a match.
struct PartyGameData : ZarnIUdpRakNetMessage {
  int32_t RoomId = 0;
  int32_t HostId = 0;
  uint8_t IsReady = 0;
  List<Shared<UserGameData>> UserGameDataList;
  EnterMode PlayerState = {};
  FIELDS(RoomId, HostId, IsReady, UserGameDataList, PlayerState)
  int32_t Rank = 0;

  // Copies the list of members, but not the members.
  Shared<PartyGameData> Clone() const;
};

}  // namespace net
