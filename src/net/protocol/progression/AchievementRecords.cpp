/*
 * Registers the records for achievements and daily quests, and defines their order on screens.
 */
#include "net/protocol/progression/AchievementRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserAchievement);
REGISTER_RECORD(UserAchievementPair);
REGISTER_RECORD(UpdateAchievementBroadcast);
REGISTER_RECORD(CollectAchievementRewardRequest);
REGISTER_RECORD(CollectAchievementRewardResponse);
REGISTER_RECORD(GetDailyQuestResponse);
REGISTER_RECORD(QuestChangeRequest);
REGISTER_RECORD(QuestChangeResponse);

int32_t UserAchievement::CompareTo(const Shared<UserAchievement>& other) const {
  // A null entry sorts after this one.
  if (!other) return 1;
  // The higher status comes first, so Claimed against Finished gives -1. For equal status, id 3
  // against 7 gives -1, and equal ids give 0.
  if (Status != other->Status) return Status > other->Status ? -1 : 1;
  return AchievementId < other->AchievementId ? -1 : AchievementId > other->AchievementId;
}

}  // namespace net
