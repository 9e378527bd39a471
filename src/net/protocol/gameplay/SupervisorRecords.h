#pragma once

#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/gameplay/StatisticRecords.h"
#include "net/protocol/player/PlayerRecords.h"
#include "net/transport/Message.h"

namespace net {

// The battle server asks for the parties of its match.
struct MatchInformationRequest : ZarnIUdpRakNetMessage {
  int32_t RoomId = 0;
  FIELDS(RoomId)
};

// One member as the supervisor knows it.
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

  // With a member list of its own that holds the same members.
  Shared<PartyGameData> Clone() const;
};

// The parties assigned to the match.
struct MatchInformationBroadcast : ZarnIUdpRakNetMessage {
  List<Shared<PartyGameData>> PartyGameDataList;
  FIELDS(PartyGameDataList)
};

// Start the match: countdown in seconds, match id, number of players to wait for.
struct MatchStartBroadcast : ZarnIUdpRakNetMessage {
  float CountdownTime = 0;
  int32_t MatchId = 0;
  int32_t ExpectedPlayer = 0;
  FIELDS(CountdownTime, MatchId, ExpectedPlayer)
};

// The match type (a ZarnMatchType value, here as int) and map.
struct GameModeHeadlessBroadcast : ZarnIUdpRakNetMessage {
  int32_t MatchType = 0;
  int32_t MapId = 0;
  FIELDS(MatchType, MapId)
};

struct UserLeaveMatchBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

// The frame rates that the battle server has measured.
struct HeadlessFpsRequest : ZarnIUdpRakNetMessage {
  int32_t GameId = 0;
  List<int32_t> Fps;
  FIELDS(GameId, AS(Wire::Array, Fps))
};

// What one player takes home.
struct UserEndMatchData : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  List<Shared<UserItem>> UserItemList;
  int32_t EarnedExp = 0;
  List<Shared<UserActionStat>> UserActionStats;
  int32_t Mmr = 0;
  int32_t SchoolPassExp = 0;
  FIELDS(UserId, UserItemList, EarnedExp, UserActionStats, Mmr, SchoolPassExp)
};

// End-of-match data of the players.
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
