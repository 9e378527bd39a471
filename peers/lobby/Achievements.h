#pragma once

#include "LobbyFeature.h"
#include "data/tables/ProgressionTables.h"
#include "net/protocol/gameplay/StatisticRecords.h"
#include "net/protocol/progression/AchievementRecords.h"

namespace net {
struct JoinLobbyResponse;
struct UserEndMatchData;
}  // namespace net

namespace peer {

struct Turn;

// An account's achievements and quests.
struct Tasks {
  static constexpr const char* KeptAs = "Achievements";

  struct Task {
    int32_t AchievementId = 0;
    net::UserAchievementStatus Status = {};
    int32_t Progress = 0;
    FIELDS(AchievementId, Status, Progress)
  };

  std::vector<Task> All;
  int32_t QuestChanges = 0;  // of this day; the first one is free
  int32_t KnownCoins = 0;    // the balance at the last check, to notice what has been earned
  FIELDS(All, QuestChanges, KnownCoins)
};

// Counts what players do in matches and in the hall towards their achievements and quests, and pays
// each reward once. Deeds that cannot be read from the profile are reported by other features:
//   m_Lobby.Get<Achievements>().Count(player.UserId, net::StatActionKey::Craft);
class Achievements : public LobbyFeature {
 public:
  explicit Achievements(LobbyPeer& lobby);

  void Count(int32_t userId, net::StatActionKey action, int32_t times = 1);
  void Count(int32_t userId, const std::vector<net::Shared<net::UserActionStat>>& deeds);

  void Start() override;
  void Update() override;

 private:
  Tasks& TasksOf(int32_t userId) const { return m_Lobby.GetBooks().Edit<Tasks>(userId); }
  void BeginDay(Turn& turn);
  // Pays for the finished homework of a VIP time that is over, and lets it begin anew. Returns how
  // much it was.
  int32_t EndVip(Turn& turn);
  engine::DateTime ResetTimeOf(int32_t userId) const;
  void LookAround(int32_t userId);
  void Join(const Player& player, net::JoinLobbyResponse& response);

  net::CollectAchievementRewardResponse Collect(
      Player& player, const net::CollectAchievementRewardRequest& request);
  net::GetDailyQuestResponse Renew(Player& player, const net::EmptyRequest& request);
  net::QuestChangeResponse Change(Player& player, const net::QuestChangeRequest& request);

  double m_NextLook = 0;
};

}  // namespace peer
