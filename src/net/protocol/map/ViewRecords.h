#pragma once

#include "framework/resources/ObjectType.h"
#include "net/protocol/player/UserFullDetail.h"
#include "net/protocol/spawn/SpawnRecords.h"

namespace net {

// A player has come into the receiver's view.
struct EnterAreaBroadcast : ZarnIUdpRakNetMessage {
  Shared<net::UserGameDetail> UserGameDetail;
  FIELDS(UserGameDetail)

  void SetUserDetail(const UserFullDetail& detail) { UserGameDetail = detail.ToUserGameDetail(); }
};

struct LeaveAreaBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

struct SpawnObjectBroadcast : ZarnIUdpRakNetMessage {
  Shared<SpawnData> SpawnObject;
  FIELDS(SpawnObject)
};

struct SpawnMonsterBroadcast : ZarnIUdpRakNetMessage {
  Shared<MonsterDetail> SpawnMonster;
  FIELDS(SpawnMonster)
};

// A monster or thing has left the view or was removed.
struct DespawnBroadcast : ZarnIUdpRakNetMessage {
  int32_t Uid = 0;
  framework::ObjectType ObjectType = {};
  FIELDS(Uid, ObjectType)
};

// One cell of the battle server's interest grid.
struct MapCellData : ZarnIUdpRakNetMessage {
  int32_t CellId = 0;

  MapCellData() = default;
  explicit MapCellData(int32_t id) : CellId(id) {}
  FIELDS(CellId)
};

struct SendActiveCellsRequest : ZarnIUdpRakNetMessage {
  List<Shared<MapCellData>> CellsData;
  FIELDS(CellsData)
};

// Everything in the cells around a point.
struct SendActiveCellsResponse : ZarnIUdpRakNetMessage {
  List<Shared<UserGameDetail>> UserGameDetailList;
  Shared<net::SpawnResponse> SpawnResponse;
  FIELDS(UserGameDetailList, SpawnResponse)

  void SetUserFullDetailList(const List<Shared<UserFullDetail>>& details);
};

}  // namespace net
