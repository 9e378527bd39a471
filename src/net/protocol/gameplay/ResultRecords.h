/*
 * Holds what the end of a match shows to one receiver. ResultBroadcast contains a single
 * ResultTeam, which contains a ResultPlayer for each listed member. The details of the players to
 * show and the ids of bots are separate lists beside the team, so a reader has to join them by
 * user id.
 */
#pragma once

#include <string>

#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/player/UserData.h"
#include "net/protocol/player/UserDetail.h"

namespace net {

// The results of one player.
struct ResultPlayer : ZarnIUdpRakNetMessage {
  std::string UserName;
  uint8_t GenderId = 0;
  int32_t UserId = 0;
  int32_t WeaponId = 0;
  int32_t RelicId = 0;
  int32_t Kill = 0;
  int32_t Assist = 0;
  int32_t Lv = 0;
  int32_t Down = 0;
  int32_t PvpDamage = 0;
  int32_t PveDamage = 0;
  int32_t DamageReceive = 0;
  int32_t HealDone = 0;
  float TimeSurvive = 0;
  int32_t Boss = 0;
  int32_t Gildo = 0;
  int32_t SurvivalPoint = 0;
  int32_t CombatPoint = 0;
  int32_t ExplorationPoint = 0;
  List<int32_t> EquipmentIds;
  bool IsMvp = false;
  int32_t GradeId = 0;
  int32_t MMR = 0;
  int32_t EarnedExp = 0;
  List<int32_t> RewardIds;
  int32_t AccountExp = 0;
  int32_t AccountLevel = 0;
  List<Shared<UserFriend>> UserFriendsList;
  // The overall score is not listed because GetOverallScore adds it up from three fields on
  // demand: 120 survival, 80 combat and 40 exploration points give 240. Thus no stored total can
  // fall out of step with its parts.
  FIELDS(UserName, GenderId, UserId, WeaponId, RelicId, Kill, Assist, Lv, Down, PvpDamage,
         PveDamage, DamageReceive, HealDone, TimeSurvive, Boss, Gildo, SurvivalPoint, CombatPoint,
         ExplorationPoint, EquipmentIds, IsMvp, GradeId, MMR, EarnedExp, RewardIds, AccountExp,
         AccountLevel, UserFriendsList)

  int32_t GetOverallScore() const { return SurvivalPoint + CombatPoint + ExplorationPoint; }
};

// The results of one party.
struct ResultTeam : ZarnIUdpRakNetMessage {
  List<Shared<ResultPlayer>> ResultList;
  // Stays 0 until the sender sets it. The rank belongs to the team, so ResultPlayer has none of
  // its own.
  int32_t Ranking = 0;
  ZarnMatchType MatchType = {};
  FIELDS(ResultList, Ranking, MatchType)
};

// The receiver's party, the players to show, and which of them are bots.
struct ResultBroadcast : ZarnIUdpRakNetMessage {
  Shared<ResultTeam> Data;
  // The member has the same name as its type, so the type needs net:: in front. Inside the struct,
  // the bare name means the member.
  List<Shared<net::UserDetail>> UserDetail;
  List<int32_t> BotList;
  int32_t MatchId = 0;
  int32_t PartyCount = 0;
  FIELDS(Data, UserDetail, BotList, MatchId, PartyCount)
};

}  // namespace net
