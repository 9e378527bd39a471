/*
 * Joins a player's account with a position and angle, inventories, dailies and loadouts.
 */
#pragma once

#include "net/protocol/appearance/UserLoadout.h"
#include "net/protocol/item/UserDaily.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/UserData.h"
#include "net/protocol/position/Position.h"

namespace net {

// A player's record in the hall.
struct UserFullData : ZarnIUdpRakNetMessage {
  // This record and the position are null until set, as are the lists, so check them before
  // reading.
  Shared<UserData> Data;
  Shared<Position> UserPosition;
  float Angle = 0;
  List<Shared<UserInventory>> InventoryList;
  List<Shared<UserDaily>> UserDailyList;
  List<Shared<UserLoadout>> UserLoadoutList;
  FIELDS(Data, UserPosition, Angle, InventoryList, UserDailyList, UserLoadoutList)
};

}  // namespace net
