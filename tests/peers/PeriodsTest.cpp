/*
 * Moves a set clock over midnights, Mondays and ends of terms, and checks what the lobby then
 * pays, resets and keeps. A test admits a player, writes earned rewards straight into the profile
 * or the tasks, sets a later date and lets Update() or Admit() bring the periods up to date.
 * Rewards that were not collected are then looked for in the letters. The clock has to be set
 * before the first Admit(), so that the player starts from a known date.
 */
#include "../../peers/lobby/Periods.h"

#include <gmock/gmock.h>

#include <filesystem>

#include "../../peers/Clock.h"
#include "../../peers/GameServers.h"
#include "../../peers/lobby/Achievements.h"
#include "../../peers/lobby/Belongings.h"
#include "../../peers/lobby/Tables.h"
#include "../SetClock.h"
#include "data/tables/ProgressionTables.h"

namespace peer {
namespace {

constexpr int32_t FirstBell = 101, RegularVisitor = 151;  // a daily and a weekly quest
constexpr int32_t Attendance = 543;                       // counts the days
constexpr const char* Saturday = "2027-05-29 12:00";      // the term ends on Monday

class PeriodsTest : public testing::Test {
 protected:
  LobbyPeer& Lobby() { return m_Servers.Lobby(); }
  // Adds a player who has earned rewards in every period and collected the first one of the pass.
  void Begin(int32_t userId) {
    SetClock(Saturday);
    Lobby().Admit(userId);
    for (auto& task : Lobby().GetBooks().Edit<Tasks>(userId).All) {
      const bool isEarned = task.AchievementId == FirstBell || task.AchievementId == RegularVisitor;
      if (isEarned) task.Status = net::UserAchievementStatus::Finished;
    }
    Profile& profile = Lobby().ProfileOf(userId);
    profile.PassExp = 1000;
    // Level 1 of the free rewards is marked as collected, so a letter that pays it again would
    // make the sums too high.
    profile.Pass = {.IsPremium = true, .FreeClaims = {1}};
    profile.RankMatchCount = 5;
    profile.BestTier = 1;
    profile.ClaimedTiers = {1};
  }
  // Returns the merit points in the letters.
  int32_t CoinsSent(int32_t userId) {
    int32_t coins = 0;
    for (const auto& letter : Lobby().Read(userId).Letters) {
      for (const auto& gift : letter.Gifts) {
        const bool isMoney = gift.ObjectType == "VirtualCurrency";
        if (isMoney && gift.ItemId == int32_t(net::ZarnCurrency::Coin)) coins += gift.Amount;
      }
    }
    return coins;
  }
  int32_t ProgressOf(int32_t userId, int32_t achievementId) {
    const auto& tasks = Lobby().GetBooks().Edit<Tasks>(userId).All;
    return std::ranges::find(tasks, achievementId, &Tasks::Task::AchievementId)->Progress;
  }

  GameServers m_Servers;
  engine::Application::Scope m_Scope{m_Servers.Application()};
};

TEST_F(PeriodsTest, EachPeriodBeginsOnceAndPaysWhatWasEarnedBefore) {
  // With the points of the quest, the pass reaches the third level. The last part is for the tier.
  constexpr int32_t Day = 50, Week = 200, Term = 50 + 100 + 100;
  // What a player should have after visits on these dates. IsSamePass tells whether the pass and
  // the rank results survive, and Visits includes the day of Begin().
  struct Case {
    const char* What;
    std::vector<const char*> Dates;
    int32_t Coins;
    bool IsSamePass;
    int32_t Visits;
  };
  // The sums grow with the boundaries crossed. From Saturday, 31 May crosses a midnight and a
  // Monday and pays 50 + 200 = 250; 1 June adds 250 for the term and makes 500. A jump over a year
  // pays the same 500 once and counts one more visit. When the clock goes back over a midnight,
  // the second crossing pays and counts nothing, so the visits stay at 2.
  const Case cases[] = {
      {"the same evening", {"2027-05-29 23:59:59"}, 0, true, 1},
      {"the next day", {"2027-05-30 00:00"}, Day, true, 2},
      {"a new week", {"2027-05-31 00:00"}, Day + Week, true, 2},
      {"a new term", {"2027-06-01 00:00"}, Day + Week + Term, false, 2},
      {"many days one by one",
       {"2027-05-30 12:00", "2027-05-31 12:00", "2027-06-01 12:00", "2027-06-02 12:00"},
       Day + Week + Term,
       false,
       5},
      {"after two terms", {"2028-07-01 12:00"}, Day + Week + Term, false, 2},
      {"an hour back over midnight",
       {"2027-05-30 00:30", "2027-05-29 23:40", "2027-05-30 00:40"},
       Day,
       true,
       2},
      {"back from the next term",
       {"2027-06-01 12:00", Saturday, "2027-06-01 12:00", "2027-06-02 12:00"},
       Day + Week + Term,
       false,
       3},
  };
  int32_t userId = 0;
  for (const Case& each : cases) {
    // The same dates are run for a player who stays in the lobby, where Update() has to notice the
    // new period, and for one who is away, where Admit() has to catch up.
    for (const bool isThere : {true, false}) {
      Begin(++userId);
      if (!isThere) Lobby().Players().clear();
      for (const char* date : each.Dates) {
        SetClock(date);
        isThere ? Lobby().Update() : void(Lobby().Admit(userId));
        if (!isThere) Lobby().Players().clear();
      }
      const std::string what = std::string(each.What) + (isThere ? "" : " for an absent player");
      const Profile& profile = Lobby().Read(userId);
      EXPECT_EQ(CoinsSent(userId), each.Coins) << what;
      // The money must wait in the letters and not be added to the balance as well.
      EXPECT_EQ(profile.Coins, 0) << what;
      EXPECT_EQ(ProgressOf(userId, Attendance), each.Visits) << what;
      EXPECT_EQ(profile.Pass.IsPremium, each.IsSamePass) << what;
      EXPECT_EQ(profile.PassExp > 0, each.IsSamePass) << what;
      EXPECT_EQ(profile.RankMatchCount > 0, each.IsSamePass) << what;
      EXPECT_EQ(profile.BestTier > 0, each.IsSamePass) << what;
      EXPECT_EQ(profile.ClaimedTiers.empty(), !each.IsSamePass) << what;
      // Otherwise the players of earlier runs would still be there for the next Update().
      Lobby().Players().clear();
    }
  }
}

// Either the player can still collect the reward, or a letter has brought it.
TEST_F(PeriodsTest, EveryKindOfQuestPaysOnceWhatWasFinishedInTime) {
  constexpr int32_t Day = 24 * 3600;
  struct Visit {
    const char* Date;
    bool BuysVipWeek = false;
  };
  // VipSeconds counts from noon on 5 June. Day / 4 is 21600 seconds, so VIP ends at 18:00 and the
  // visit at 20:00 finds it over.
  const struct {
    const char* What;
    int32_t VipSeconds;
    std::vector<Visit> Visits;
  } cases[] = {
      {"the next day", 7 * Day, {{"2027-06-06 00:00"}}},
      {"VIP ended the day before", Day / 4, {{"2027-06-05 20:00"}, {"2027-06-06 00:00"}}},
      {"VIP ended long ago", 7 * Day, {{"2027-07-20 12:00"}, {"2027-07-21 12:00"}}},
      {"VIP again on the same day", Day / 4, {{"2027-06-05 20:00", true}, {"2027-06-06 00:00"}}},
      {"VIP again later", Day / 4, {{"2027-06-08 12:00", true}, {"2027-06-20 12:00"}}},
      {"never a VIP", 0, {{"2027-06-06 00:00"}, {"2027-07-20 12:00"}}},
  };
  // emplace() keeps the first row of a kind and ignores later ones, so one quest stands for each
  // kind.
  std::map<data::AchievementSubType, int32_t> kinds;
  for (const auto& row : RowsOf<data::Achievement>()) {
    if (row->Type == data::AchievementType::Quest) kinds.emplace(row->SubType, row->Id);
  }
  int32_t userId = 0;
  for (const auto& each : cases) {
    for (const auto& [kind, quest] : kinds) {
      SCOPED_TRACE(std::string(each.What) + ", quest " + std::to_string(quest));
      SetClock("2027-06-05 12:00");
      Lobby().Admit(++userId);
      Profile& profile = Lobby().ProfileOf(userId);
      if (each.VipSeconds > 0) profile.VipUntil = int32_t(Clock::Now()) + each.VipSeconds;
      auto& tasks = Lobby().GetBooks().Edit<Tasks>(userId).All;
      tasks = {{.AchievementId = quest, .Status = net::UserAchievementStatus::Finished}};
      for (const Visit& visit : each.Visits) {
        SetClock(visit.Date);
        Lobby().Update();
        if (visit.BuysVipWeek) profile.VipUntil = int32_t(Clock::Now()) + 7 * Day;
      }
      const bool isForVips = kind == data::AchievementSubType::VIP;
      const auto task = std::ranges::find(tasks, quest, &Tasks::Task::AchievementId);
      const bool isWaiting = task != tasks.end() &&
                             task->Status == net::UserAchievementStatus::Finished &&
                             (!isForVips || profile.IsVip());
      // The sum must be exactly 1 or 0. Where 1 is expected, a quest that still waits and has also
      // sent a letter gives 2, and a lost one gives 0, so both fail. A VIP quest of a player who
      // was never a VIP has to give 0.
      EXPECT_EQ(isWaiting + std::ssize(profile.Letters), !isForVips || each.VipSeconds > 0);
      Lobby().Players().clear();
    }
  }
}

TEST_F(PeriodsTest, WhoNeverOpenedThePassBeginsTheNextOneWithItsOwnPoints) {
  SetClock(Saturday);
  Lobby().Admit(1);
  Give(Lobby().ProfileOf(1), "SchoolPassEXP", 0, 150);
  SetClock("2027-06-01 00:00");
  Lobby().Update();
  EXPECT_EQ(Lobby().Read(1).PassExp, 0);
  Give(Lobby().ProfileOf(1), "SchoolPassEXP", 0, 30);
  // A second entry in the same term must not clear the points again.
  Lobby().Admit(1);
  EXPECT_EQ(Lobby().Read(1).PassExp, 30);
}

TEST_F(PeriodsTest, WithoutAnActiveSeasonPlayersStillGetIntoTheNextTerm) {
  Begin(1);
  for (const auto& season : RowsOf<data::GameSeason>()) season->IsActive = false;
  SetClock("2027-06-01 00:00");
  Lobby().Admit(1);
  EXPECT_FALSE(Lobby().Read(1).Pass.IsPremium);
}

TEST(MovedDateTest, StaysAfterARestart) {
  std::string folder = std::filesystem::temp_directory_path() / "periods-XXXXXX";
  ASSERT_TRUE(mkdtemp(folder.data()));
  // Each call starts new servers on the same folder and ends them on return, so the days moved
  // before have to come from that folder. The moves add up: 3 and then 1 give first + 4.
  const auto today = [&](int32_t days) {
    GameServers servers({.Folder = folder});
    const engine::Application::Scope scope(servers.Application());
    servers.Lobby().Do([&] { servers.Lobby().Get<Periods>().MoveOn(days); });
    return Clock::Today();
  };
  const int64_t first = today(0);
  EXPECT_EQ(today(3), first + 3);
  EXPECT_EQ(today(1), first + 4);
  std::filesystem::remove_all(folder);
}

}  // namespace
}  // namespace peer
