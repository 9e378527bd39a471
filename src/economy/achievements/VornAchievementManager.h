#pragma once

#include <deque>
#include <string>
#include <vector>

#include "data/tables/ProgressionTables.h"
#include "economy/GoodsReceiver.h"
#include "engine/reflect/OrderedMap.h"
#include "net/protocol/progression/AchievementRecords.h"
#include "online/requests/RequestGuard.h"

namespace economy {

using UserAchievementRef = engine::Shared<net::UserAchievement>;
using AchievementRow = engine::Shared<data::Achievement>;
using AchievementRows = engine::OrderedMap<int32_t, AchievementRow>;

// Whether its reward waits for this player. What is for VIPs waits for nobody else.
bool IsClaimable(const net::UserAchievement& achievement);
bool IsForVipsOnly(const net::UserAchievement& achievement);

// What the lobby has told of the player's achievements and quests. Screens show these very records,
// which progress changes in place.
class VornAchievementManager : public engine::Tracked {
 public:
  AchievementRows AchievementDict;
  AchievementRows QuestDict;
  // By AchievementId, as everywhere. Those for VIPs come last.
  std::vector<UserAchievementRef> UserQuests;
  std::vector<UserAchievementRef> UserAchievements;
  engine::DateTime DailyResetTime;  // UTC
  int32_t ChangeQuestAmount = 0;    // How many quests have been changed. The first change is free.

  // What was shown, what takes its place or joins it, and the row of the latter. The first is none
  // when there is only progress; the others may be.
  engine::Event<const UserAchievementRef&, const UserAchievementRef&, const AchievementRow&>
      OnUpdatingAchievement;
  engine::Event<const Goods&> OnReceive;
  engine::Event<int32_t> OnUpdateChangeQuestAmount;
  engine::Event<bool> OnSetActiveStudentBookBadge;
  engine::Event<bool> OnSetActiveAssignmentBadge;
  engine::Event<int32_t> OnAcceptQuestReward;  // The reward of this achievement has been paid.
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;

  // Reads the table and listens to the lobby.
  void Initialize();
  // After each join. Without a list it changes nothing.
  void Setup(const engine::List<UserAchievementRef>& userAchievements,
             const engine::DateTime& resetTime, int32_t changeQuestAmount);
  void CollectReward(int32_t achievementId) { CollectReward(std::vector{achievementId}); }
  void CollectReward(const std::vector<int32_t>& achievementIds);
  // True when the day's quests are over and the new ones have been asked for.
  bool RefreshDailyQuests();
  bool IsRefreshingData() const;
  void ChangeQuest(int32_t achievementId);
  void CheckBadge() const;

 private:
  void OnUpdateAchievementBroadcast(
      const engine::Shared<net::UpdateAchievementBroadcast>& broadcast);
  void OnCollectAchievementRewardResponse(
      const engine::Shared<net::CollectAchievementRewardResponse>& response);
  void OnGetDailyQuestResponse(const engine::Shared<net::GetDailyQuestResponse>& response);
  void OnChangeQuestResponse(const engine::Shared<net::QuestChangeResponse>& response);

  UserAchievementRef Find(int32_t achievementId) const;
  AchievementRow RowOf(int32_t achievementId) const;
  void Apply(const net::UserAchievementPair& claim);
  void ReplaceQuest(const UserAchievementRef& old, const UserAchievementRef& replacement);

  // The quests whose replacements are still to come, in the order of the requests.
  std::deque<int32_t> m_OldQuests;
  online::RequestGuard m_Guard{OnBusy, OnError};
};

}  // namespace economy
