#pragma once

#include "framework/resources/ObjectType.h"
#include "net/protocol/player/MatchRecords.h"
#include "net/protocol/position/PositionRecords.h"
#include "net/protocol/spawn/SpawnRecords.h"
#include "net/transport/Message.h"

namespace net {

// A player came into the receiver's view.
struct EnterAreaBroadcast : ZarnIUdpRakNetMessage {
  Shared<net::UserGameDetail> UserGameDetail;
  FIELDS(UserGameDetail)

  void SetUserDetail(const UserFullDetail& detail) { UserGameDetail = detail.ToUserGameDetail(); }
};

// A player left the receiver's view.
struct LeaveAreaBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

// An object came into view.
struct SpawnObjectBroadcast : ZarnIUdpRakNetMessage {
  Shared<SpawnData> SpawnObject;
  FIELDS(SpawnObject)
};

// A monster came into view.
struct SpawnMonsterBroadcast : ZarnIUdpRakNetMessage {
  Shared<MonsterDetail> SpawnMonster;
  FIELDS(SpawnMonster)
};

// A monster or object left the receiver's view, or was removed.
struct DespawnBroadcast : ZarnIUdpRakNetMessage {
  int32_t Uid = 0;
  framework::ObjectType ObjectType = {};
  FIELDS(Uid, ObjectType)
};

// The map cells a client has active.
struct SendActiveCellsRequest : ZarnIUdpRakNetMessage {
  List<Shared<MapCellData>> CellsData;
  FIELDS(CellsData)
};

// All that a client now sees in the cells around a point.
struct SendActiveCellsResponse : ZarnIUdpRakNetMessage {
  List<Shared<UserGameDetail>> UserGameDetailList;
  Shared<net::SpawnResponse> SpawnResponse;
  FIELDS(UserGameDetailList, SpawnResponse)

  void SetUserFullDetailList(const List<Shared<UserFullDetail>>& details);
};

}  // namespace net
