/*
 * Describes the results of a match as a list of players, each with scores, equipment and any
 * behaviour penalties. The structs derive from no message base, unlike the match broadcasts, and
 * their members have lower-case names that FIELDS passes on as they are.
 */
#pragma once

#include <string>

#include "net/transport/Message.h"

namespace net {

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
  // A plain number here, whereas ResultTeam holds a ZarnMatchType, so going from one to the other
  // needs a conversion.
  int32_t match_type = 0;
  // The penalties are shared objects: copying a ResultRecord does not duplicate them.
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
