#pragma once

#include "framework/resources/ObjectType.h"
#include "net/protocol/inventory/ItemEnums.h"
#include "net/protocol/position/Position.h"
#include "net/protocol/shop/ShopEnums.h"

namespace net {

// A monster on the map. The assist actor is its owner, or -1.
struct MonsterDetail : ZarnIUdpRakNetMessage {
  int32_t MonsterId = 0;
  int32_t MonsterUID = 0;
  int32_t MonsterAssistId = 0;
  int32_t MonsterAssistType = 0;
  int32_t MonsterPartyId = 0;
  Shared<Position> MonsterPosition;
  Shared<Position> MonsterDirection;
  Shared<Position> MonsterTarget;
  int32_t Health = -1;
  bool AlwaysActive = false;
  bool IsTargetting = false;
  FIELDS(MonsterId, MonsterUID, MonsterAssistId, MonsterAssistType, MonsterPartyId, MonsterPosition,
         MonsterDirection, MonsterTarget, Health, AlwaysActive, IsTargetting)
};

// A thing on the map. ID is its table row, and UID identifies this one thing.
struct SpawnData : ZarnIUdpRakNetMessage {
  int32_t ID = 0;
  int32_t UID = 0;
  framework::ObjectType ObjectType = {};
  ZarnDropItemType DropItemType = {};
  Shared<net::Position> Position;
  float Rotation = 0;
  bool IsOpened = false;
  net::ItemRarity ItemRarity = {};
  bool IsAlert = false;
  int32_t OwnUid = 0;
  bool AlwaysActive = false;
  int32_t Quantity = 0;
  FIELDS(ID, UID, ObjectType, DropItemType, Position, Rotation, IsOpened, ItemRarity, IsAlert,
         OwnUid, AlwaysActive, Quantity)
};

// The things and monsters in the cells that a client has just activated.
struct SpawnResponse : ZarnIUdpRakNetMessage {
  List<Shared<SpawnData>> ItemList = List<Shared<SpawnData>>::New();
  List<Shared<MonsterDetail>> MonsterList = List<Shared<MonsterDetail>>::New();
  FIELDS(ItemList, MonsterList)
};

// An airdrop will land here.
struct NotificationAirdropBroadcast : ZarnIUdpRakNetMessage {
  int32_t ID = 0;
  float TimeLeft = 0;
  Shared<net::Position> Position;
  FIELDS(ID, TimeLeft, Position)
};

// A monster will appear here.
struct NotificationMonsterBroadcast : ZarnIUdpRakNetMessage {
  int32_t ID = 0;
  float TimeLeft = 0;
  Shared<net::Position> Position;
  FIELDS(ID, TimeLeft, Position)
};

// A trap was set off.
struct TrapStepResponse : ZarnIUdpRakNetMessage {
  int32_t UID = 0;
  int32_t Id = 0;
  FIELDS(UID, Id)
};

}  // namespace net
