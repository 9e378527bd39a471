#pragma once

#include "framework/resources/ObjectType.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/inventory/InventoryMessages.h"
#include "net/protocol/inventory/InventoryRecords.h"
#include "net/protocol/position/PositionRecords.h"
#include "net/protocol/shop/ShopEnums.h"
#include "net/transport/Message.h"

namespace net {

// One container to search or open.
struct ItemSearchRequest : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  framework::ObjectType ObjectType = {};
  ZarnDropItemType DropItemType = {};
  FIELDS(UID, ObjectType, DropItemType)
  ZarnSpecialDropType SpecialDropType = ZarnSpecialDropType::DropOnGround;
  int32_t ParentUID = 0;
  int32_t ID = 0;
};

// Search these containers; a new record starts with an empty list.
struct PlayerSearchItemRequest : ZarnIUdpRakNetMessage {
  List<Shared<ItemSearchRequest>> Items = List<Shared<ItemSearchRequest>>::New();
  FIELDS(Items)
};

// What the containers hold; a new record starts with an empty list.
struct PlayerSearchItemResponse : EmptyResponse {
  bool IsComplete = false;
  List<Shared<ItemSearchResponse>> Items = List<Shared<ItemSearchResponse>>::New();
  FIELDS(BASE(EmptyResponse), IsComplete, Items)
};

// Nobody sends it: opening travels as an ItemSearchRequest.
struct PlayerOpenBoxRequest : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  framework::ObjectType SpawnObject = {};
  ZarnDropItemType DropItemType = {};
  FIELDS(UID, SpawnObject, DropItemType)
};

// A player started opening a box that takes DelayTime seconds.
struct PlayerStartOpenBoxBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  float DelayTime = 0;
  FIELDS(UserId, DelayTime)
};

// To the opener: the box is open (or the opening failed).
struct PlayerOpenBagResponse : ZarnIUdpRakNetMessage {
  bool IsComplete = false;
  int32_t UID = 0;
  FIELDS(IsComplete, UID)
};

// To every player (or to the box's area): the player finished opening the box.
struct PlayerFinishOpenBoxBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  bool IsComplete = false;
  int32_t UID = 0;
  FIELDS(UserId, IsComplete, UID)
};

// Take this thing, or this entry of a container.
struct PlayerLootItemRequest : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  framework::ObjectType ObjectType = {};
  ZarnSpecialDropType SpecialDropType = {};
  int32_t ParentUID = 0;
  FIELDS(UID, ObjectType, SpecialDropType, ParentUID)
};

// To the looter: what was taken and whether its container is now empty; ParentUid defaults to -1.
struct PlayerLootItemResponse : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  int32_t ItemId = 0;
  bool IsBoxEmpty = false;
  framework::ObjectType ObjectType = {};
  ZarnSpecialDropType SpecialDropType = {};
  int32_t ParentUid = -1;
  FIELDS(UID, ItemId, IsBoxEmpty, ObjectType, SpecialDropType, ParentUid)
};

// The same for the others.
struct PlayerLootItemBroadcast : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  int32_t ItemId = 0;
  bool IsBoxEmpty = false;
  framework::ObjectType ObjectType = {};
  ZarnSpecialDropType SpecialDropType = {};
  int32_t ParentUid = -1;
  FIELDS(UID, ItemId, IsBoxEmpty, ObjectType, SpecialDropType, ParentUid)
};

}  // namespace net
