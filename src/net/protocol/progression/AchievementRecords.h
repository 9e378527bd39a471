#pragma once

#include "engine/text/DateTime.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"

namespace net {

ENUM(UserAchievementStatus, int32_t, Inprogress, Finished, Claimed);

// An achievement or a daily quest.
struct UserAchievement : ZarnIUdpRakNetMessage {
  int32_t Id = 0;
  int32_t AchievementId = 0;
  UserAchievementStatus Status = UserAchievementStatus::Inprogress;
  int32_t Progress = 0;
  bool IsVip = false;
  FIELDS(Id, AchievementId, AS(Wire::Name, Status), Progress, IsVip)
  int32_t slot = 0;  // position, which a replacement for a quest keeps

  // The order on screens: claimed ones first, then finished ones, then by achievement. Positive if
  // this one comes after the other.
  int32_t CompareTo(const Shared<UserAchievement>& other) const;
};

// An achievement before and after a change.
struct UserAchievementPair : ZarnIUdpRakNetMessage {
  Shared<UserAchievement> OldUserAchievement;
  Shared<UserAchievement> NewUserAchievement;
  FIELDS(OldUserAchievement, NewUserAchievement)
};

struct UpdateAchievementBroadcast : ZarnIUdpRakNetMessage {
  List<Shared<UserAchievement>> UserAchievements;
  FIELDS(UserAchievements)
};

struct CollectAchievementRewardRequest : ZarnIUdpRakNetMessage {
  List<int32_t> Ids;
  FIELDS(Ids)
};

struct CollectAchievementRewardResponse : EmptyResponse {
  Shared<net::UserInventory> UserInventory;
  List<Shared<Currency>> Currencies;
  List<Shared<UserAchievementPair>> UserAchievementPairs;
  FIELDS(BASE(EmptyResponse), UserInventory, Currencies, UserAchievementPairs)
};

struct GetDailyQuestResponse : EmptyResponse {
  List<Shared<UserAchievement>> UserAchievements;
  engine::DateTime DailyAchievementResetTime;
  FIELDS(BASE(EmptyResponse), UserAchievements, AS(Wire::Seconds, DailyAchievementResetTime))
};

// Replaces a daily quest by another one.
struct QuestChangeRequest : ZarnIUdpRakNetMessage {
  int32_t QuestId = 0;
  FIELDS(QuestId)
};

// Contains the number of quests that were changed so far.
struct QuestChangeResponse : EmptyResponse {
  int32_t ChangeAmount = 0;
  Shared<UserAchievement> NewQuest;
  List<Shared<Currency>> Currencies;
  FIELDS(BASE(EmptyResponse), ChangeAmount, NewQuest, Currencies)
};

}  // namespace net
