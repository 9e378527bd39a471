#pragma once

#include <string>
#include <vector>

#include "data/tables/ProgressionTables.h"
#include "economy/AccountGuard.h"
#include "economy/GoodsReceiver.h"
#include "engine/reflect/OrderedMap.h"
#include "net/protocol/progression/AchievementRecords.h"

namespace economy {

using UserAchievementRef = engine::Shared<net::UserAchievement>;
using AchievementRow = engine::Shared<data::Achievement>;
using AchievementRows = engine::OrderedMap<int32_t, AchievementRow>;

// Whether the player can claim the reward now. Only VIPs can claim the rewards for VIPs.
bool IsClaimable(const net::UserAchievement& achievement);
bool IsForVipsOnly(const net::UserAchievement& achievement);

// The player's achievements and quests, as received from the lobby. Screens show these same
// records, which change with the player's progress.
class VornAchievementManager : public engine::Tracked {
 public:
  AchievementRows AchievementDict;
  AchievementRows QuestDict;
  // Sorted by AchievementId, with those for VIPs at the end.
  std::vector<UserAchievementRef> UserQuests;
  std::vector<UserAchievementRef> UserAchievements;
  engine::DateTime DailyResetTime;  // UTC
  int32_t ChangeQuestAmount = 0;    // number of quests changed; the first change is free

  // The old record, the new record, and the row of the new one. Without an old record, the new one
  // only has more progress. The other two may be none.
  engine::Event<const UserAchievementRef&, const UserAchievementRef&, const AchievementRow&>
      OnUpdatingAchievement;
  engine::Event<const Goods&> OnReceive;
  engine::Event<int32_t> OnUpdateChangeQuestAmount;
  engine::Event<> OnNewQuests;  // the daily, weekly and limited quests have been replaced
  engine::Event<bool> OnSetActiveStudentBookBadge;
  engine::Event<bool> OnSetActiveAssignmentBadge;
  engine::Event<int32_t> OnAcceptQuestReward;  // id of the achievement whose reward was paid
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;

  // Reads the table and listens to the lobby.
  void Initialize();
  // Call it after each join. Without a list it changes nothing.
  void Setup(const engine::List<UserAchievementRef>& userAchievements,
             const engine::DateTime& resetTime, int32_t changeQuestAmount);
  void CollectReward(int32_t achievementId) { CollectReward(std::vector{achievementId}); }
  void CollectReward(const std::vector<int32_t>& achievementIds);
  // True if the day's quests have expired and new ones were requested. In the background, the
  // player notices neither the waiting nor a failure.
  bool RefreshDailyQuests(bool isBackground = false);
  // The present date by the lobby's reckoning, in the time zone of the device.
  engine::DateTime Today() const { return DailyResetTime.AddSeconds(-1).ToLocal(); }
  bool IsRefreshingData() const;
  void ChangeQuest(int32_t achievementId);
  void CheckBadge() const;

 private:
  void OnUpdateAchievementBroadcast(
      const engine::Shared<net::UpdateAchievementBroadcast>& broadcast);
  void OnCollectAchievementRewardResponse(
      const engine::Shared<net::CollectAchievementRewardResponse>& response);
  void OnGetDailyQuestResponse(const engine::Shared<net::GetDailyQuestResponse>& response);
  void OnQuestChanged(int32_t oldQuest, const net::QuestChangeResponse& response);

  UserAchievementRef Find(int32_t achievementId) const;
  AchievementRow RowOf(int32_t achievementId) const;
  void Apply(const net::UserAchievementPair& claim);
  void ReplaceQuest(const UserAchievementRef& old, const UserAchievementRef& replacement);

  void RequestDailyQuests();

  AccountGuard m_Guard{OnBusy, OnError};
  engine::Event<const std::string&> m_Unheard;
  online::RequestGuard m_BackgroundGuard{OnBusy, m_Unheard};
};

}  // namespace economy
