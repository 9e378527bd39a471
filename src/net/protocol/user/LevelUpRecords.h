#pragma once

#include "net/protocol/appearance/UserSkill.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/UserData.h"

namespace net {

// The request for a level-up is sent as an EmptyRequest.
struct LevelUpAPRequest : EmptyRequest {
  FIELDS(BASE(EmptyRequest))
};

// The new account level and the changed inventory.
struct LevelUpApResponse : ZarnIUdpRakNetMessage {
  int32_t Level = 0;
  int32_t RankUpOrDown = 0;
  Shared<net::UserInventory> UserInventory;
  FIELDS(Level, AS(Wire::Byte, RankUpOrDown), UserInventory)
};

// A player's new account level and what it unlocks.
struct LevelUpAPBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int32_t Level = 0;
  int32_t Exp = 0;
  Shared<AccountUnlocked> UnlockedSlot;
  List<Shared<UserSkill>> UserSkillList;
  Shared<net::UserInventory> UserInventory;
  FIELDS(UserId, Level, Exp, UnlockedSlot, UserSkillList, UserInventory)
};

}  // namespace net
