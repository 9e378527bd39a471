#pragma once

#include "net/protocol/gameplay/PartyGameData.h"
#include "net/protocol/gameplay/StatisticRecords.h"
#include "net/protocol/item/UserInventory.h"

namespace net {

// Sent by the battle server to ask for the players of its match.
struct MatchInformationRequest : ZarnIUdpRakNetMessage {
  int32_t RoomId = 0;
  FIELDS(RoomId)
};

struct MatchInformationBroadcast : ZarnIUdpRakNetMessage {
  List<Shared<PartyGameData>> PartyGameDataList;
  FIELDS(PartyGameDataList)
};

// The length of the countdown, and the number of players to wait for.
struct MatchStartBroadcast : ZarnIUdpRakNetMessage {
  float CountdownTime = 0;
  int32_t MatchId = 0;
  int32_t ExpectedPlayer = 0;
  FIELDS(CountdownTime, MatchId, ExpectedPlayer)
};

struct GameModeHeadlessBroadcast : ZarnIUdpRakNetMessage {
  ZarnMatchType MatchType = {};
  int32_t MapId = 0;
  FIELDS(AS(Wire::Int, MatchType), MapId)
};

struct UserLeaveMatchBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

// The frame rates of the battle server.
struct HeadlessFpsRequest : ZarnIUdpRakNetMessage {
  int32_t GameId = 0;
  List<int32_t> Fps;
  FIELDS(GameId, AS(Wire::Array, Fps))
};

// The result and the rewards of one player.
struct UserEndMatchData : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  List<Shared<UserItem>> UserItemList;
  int32_t EarnedExp = 0;
  List<Shared<UserActionStat>> UserActionStats;
  int32_t Mmr = 0;
  int32_t SchoolPassExp = 0;
  FIELDS(UserId, UserItemList, EarnedExp, UserActionStats, Mmr, SchoolPassExp)
};

struct UserEndMatchRequest : ZarnIUdpRakNetMessage {
  List<Shared<UserEndMatchData>> UserEndMatchDataList;
  FIELDS(UserEndMatchDataList)
};

// Tells the supervisor that a player's match is over.
struct UpdateMatchCompletedRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)

  UpdateMatchCompletedRequest() = default;
  explicit UpdateMatchCompletedRequest(int32_t userId) : UserId(userId) {}
};

}  // namespace net
