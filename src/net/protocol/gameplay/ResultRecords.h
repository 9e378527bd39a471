#pragma once

#include <string>

#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/player/PlayerRecords.h"
#include "net/transport/Message.h"

namespace net {

// One member's match.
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
  FIELDS(UserName, GenderId, UserId, WeaponId, RelicId, Kill, Assist, Lv, Down, PvpDamage,
         PveDamage, DamageReceive, HealDone, TimeSurvive, Boss, Gildo, SurvivalPoint, CombatPoint,
         ExplorationPoint, EquipmentIds, IsMvp, GradeId, MMR, EarnedExp, RewardIds, AccountExp,
         AccountLevel, UserFriendsList)

  int32_t GetOverallScore() const { return SurvivalPoint + CombatPoint + ExplorationPoint; }
};

// The party's members, its final place and the match type.
struct ResultTeam : ZarnIUdpRakNetMessage {
  List<Shared<ResultPlayer>> ResultList;
  int32_t Ranking = 0;
  ZarnMatchType MatchType = {};
  FIELDS(ResultList, Ranking, MatchType)
};

// The result of the receiver's party, the players shown on the result screen, which of them are
// bots, the match id and the number of parties.
struct ResultBroadcast : ZarnIUdpRakNetMessage {
  Shared<ResultTeam> Data;
  List<Shared<net::UserDetail>> UserDetail;
  List<int32_t> BotList;
  int32_t MatchId = 0;
  int32_t PartyCount = 0;
  FIELDS(Data, UserDetail, BotList, MatchId, PartyCount)
};

// What the battle server posts to the web as JSON, keys and order as listed.
struct UserBehaviorPenalty {
  std::string code;
  int32_t point = 0;
  FIELDS(code, point)
};

struct ResultRecord {
  int32_t id = 0;
  List<int32_t> equipments_id;
  int32_t kill_amount = 0;
  int32_t assist_amount = 0;
  int32_t level = 0;
  int32_t team_id = 0;
  int32_t team_rank = 0;
  int32_t persistent_score = 0;
  int32_t bravery_score = 0;
  int32_t resourceful_score = 0;
  int32_t earned_exp = 0;
  int32_t play_time = 0;
  int32_t grade = 0;
  int32_t mmr = 0;
  int32_t match_type = 0;
  List<Shared<UserBehaviorPenalty>> behaviors;
  int32_t match_id = 0;
  int32_t map_id = 0;
  int32_t down_amount = 0;
  bool is_mvp = false;
  int32_t survive_time = 0;
  std::string ip_address;
  FIELDS(id, equipments_id, kill_amount, assist_amount, level, team_id, team_rank, persistent_score,
         bravery_score, resourceful_score, earned_exp, play_time, grade, mmr, match_type, behaviors,
         match_id, map_id, down_amount, is_mvp, survive_time, ip_address)
};

struct ResultHistory {
  List<Shared<ResultRecord>> players;
  FIELDS(players)
};

}  // namespace net
