#pragma once

#include "framework/resources/ObjectType.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/shop/ShopEnums.h"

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

struct PlayerSearchItemRequest : ZarnIUdpRakNetMessage {
  List<Shared<ItemSearchRequest>> Items = List<Shared<ItemSearchRequest>>::New();
  FIELDS(Items)
};

struct PlayerSearchItemResponse : EmptyResponse {
  bool IsComplete = false;
  List<Shared<ItemSearchResponse>> Items = List<Shared<ItemSearchResponse>>::New();
  FIELDS(BASE(EmptyResponse), IsComplete, Items)
};

// Never sent. Opening a box uses ItemSearchRequest.
struct PlayerOpenBoxRequest : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  framework::ObjectType SpawnObject = {};
  ZarnDropItemType DropItemType = {};
  FIELDS(UID, SpawnObject, DropItemType)
};

struct PlayerStartOpenBoxBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  float DelayTime = 0;
  FIELDS(UserId, DelayTime)
};

// Sent to the player who has opened it. The others get PlayerFinishOpenBoxBroadcast.
struct PlayerOpenBagResponse : ZarnIUdpRakNetMessage {
  bool IsComplete = false;
  int32_t UID = 0;
  FIELDS(IsComplete, UID)
};

struct PlayerFinishOpenBoxBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  bool IsComplete = false;
  int32_t UID = 0;
  FIELDS(UserId, IsComplete, UID)
};

// Picks up a thing from the ground or an item from a container.
struct PlayerLootItemRequest : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  framework::ObjectType ObjectType = {};
  ZarnSpecialDropType SpecialDropType = {};
  int32_t ParentUID = 0;
  FIELDS(UID, ObjectType, SpecialDropType, ParentUID)
};

// The item that was taken, and whether its container is empty now.
struct PlayerLootItemResponse : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  int32_t ItemId = 0;
  bool IsBoxEmpty = false;
  framework::ObjectType ObjectType = {};
  ZarnSpecialDropType SpecialDropType = {};
  int32_t ParentUid = -1;
  FIELDS(UID, ItemId, IsBoxEmpty, ObjectType, SpecialDropType, ParentUid)
};

// The same for the other players.
struct PlayerLootItemBroadcast : PlayerLootItemResponse {
  FIELDS(BASE(PlayerLootItemResponse))
};

}  // namespace net
