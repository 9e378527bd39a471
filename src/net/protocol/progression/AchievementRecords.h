#pragma once

#include "engine/text/DateTime.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/player/PlayerRecords.h"
#include "net/transport/Message.h"

namespace net {

ENUM(UserAchievementStatus, int32_t, Inprogress, Finished, Claimed);

// One achievement or quest of the player.
struct UserAchievement : ZarnIUdpRakNetMessage {
  int32_t Id = 0;
  int32_t AchievementId = 0;
  UserAchievementStatus Status = UserAchievementStatus::Inprogress;
  int32_t Progress = 0;
  bool IsVip = false;
  FIELDS(Id, AchievementId, AS(Wire::Name, Status), Progress, IsVip)
  int32_t slot = 0;  // the place that a replaced quest keeps

  // For display: claimed first, then finished; then by achievement. Above 0: after the other.
  int32_t CompareTo(const Shared<UserAchievement>& other) const;
};

// An achievement before and after a change.
struct UserAchievementPair : ZarnIUdpRakNetMessage {
  Shared<UserAchievement> OldUserAchievement;
  Shared<UserAchievement> NewUserAchievement;
  FIELDS(OldUserAchievement, NewUserAchievement)
};

// Achievements whose state changed.
struct UpdateAchievementBroadcast : ZarnIUdpRakNetMessage {
  List<Shared<UserAchievement>> UserAchievements;
  FIELDS(UserAchievements)
};

// Collect the rewards of these achievements.
struct CollectAchievementRewardRequest : ZarnIUdpRakNetMessage {
  List<int32_t> Ids;
  FIELDS(Ids)
};

// The changed inventory and money, and each achievement before and after.
struct CollectAchievementRewardResponse : EmptyResponse {
  Shared<net::UserInventory> UserInventory;
  List<Shared<Currency>> Currencies;
  List<Shared<UserAchievementPair>> UserAchievementPairs;
  FIELDS(BASE(EmptyResponse), UserInventory, Currencies, UserAchievementPairs)
};

// The daily quests and when they change.
struct GetDailyQuestResponse : EmptyResponse {
  List<Shared<UserAchievement>> UserAchievements;
  engine::DateTime DailyAchievementResetTime;
  FIELDS(BASE(EmptyResponse), UserAchievements, AS(Wire::Seconds, DailyAchievementResetTime))
};

// Exchange a daily quest for another.
struct QuestChangeRequest : ZarnIUdpRakNetMessage {
  int32_t QuestId = 0;
  FIELDS(QuestId)
};

// The changes left, the new quest and the currencies.
struct QuestChangeResponse : EmptyResponse {
  int32_t ChangeAmount = 0;
  Shared<UserAchievement> NewQuest;
  List<Shared<Currency>> Currencies;
  FIELDS(BASE(EmptyResponse), ChangeAmount, NewQuest, Currencies)
};

}  // namespace net
