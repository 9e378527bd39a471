/*
 * Keeps the players' quests and achievements: hands them out, advances them, pays for them and
 * replaces them. Progress comes from played matches, from the daily login, from finished quests
 * and from LookAround, which reads deeds out of the profile. It all passes through Count, which
 * turns a task from in progress to finished. Collect then claims it, pays the reward and adds the
 * next task. BeginDay replaces the quests of seasons that are over and pays for those that were
 * finished but not collected. Start connects these steps to the events of the other features.
 */
#include "Achievements.h"

#include <algorithm>
#include <set>

#include "../Clock.h"
#include "AchievementRules.h"
#include "Belongings.h"
#include "Describe.h"
#include "Periods.h"
#include "Presence.h"
#include "Progress.h"
#include "Tables.h"
#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace peer {
namespace {

using data::AchievementSubType;
using data::AchievementType;
using Action = net::StatActionKey;
using Deed = net::Shared<net::UserActionStat>;
using Ids = net::Achievement::MessageId;
using Row = data::Achievement;
using Status = net::UserAchievementStatus;
using Task = Tasks::Task;

constexpr double SecondsBetweenLooks = 1;
constexpr int32_t Coin = int32_t(net::ZarnCurrency::Coin);
// Progress is kept as an int32_t, which ends at about 2.147 billion. This limit stays below that.
constexpr int64_t MostProgress = 2'000'000'000;

// Daily, weekly and limited quests are replaced after some days. Count is the number of quests that
// are chosen in turn; those with IsAutoAccept are always there in addition.
struct Season {
  AchievementSubType SubType;
  int32_t Days;
  std::size_t Count;
};
constexpr Season Seasons[] = {{AchievementSubType::Daily, 1, 3},
                              {AchievementSubType::Weekly, 7, 2},
                              {AchievementSubType::Limited, 14, 1}};

std::vector<net::Shared<Row>> RowsOfKind(AchievementSubType subType) {
  std::vector<net::Shared<Row>> rows;
  std::ranges::copy_if(RowsOf<Row>(), std::back_inserter(rows),
                       [&](const auto& row) { return row->SubType == subType; });
  return rows;
}

Task* Find(Tasks& tasks, int32_t achievementId) {
  const auto found = std::ranges::find(tasks.All, achievementId, &Task::AchievementId);
  return found == tasks.All.end() ? nullptr : &*found;
}

// Pays for a quest whose time is over. Returns false if it was not finished or has been paid.
bool PayLate(const Task& task, const Row& row, Turn& turn) {
  // The caller must remove or reset the task afterwards, or it could be paid again.
  if (task.Status != Status::Finished) return false;
  for (const auto& entry : row.AchievementRewards) turn.Pay(entry->RewardId);
  return true;
}

// Replaces the quests of the season and returns how many of the old ones were finished.
int32_t BeginSeason(Tasks& tasks, const Season& season, Turn& turn) {
  int32_t finished = 0;
  // The test also pays, which works because erase_if applies it once to each task. Tasks whose row
  // is no longer in the tables stay.
  std::erase_if(tasks.All, [&](const Task& task) {
    const auto row = FindRow<Row>(task.AchievementId);
    if (!row || row->SubType != season.SubType) return false;
    finished += PayLate(task, *row, turn);
    return true;
  });
  std::vector<int32_t> others;
  for (const auto& row : RowsOfKind(season.SubType)) {
    row->IsAutoAccept ? tasks.All.push_back({.AchievementId = row->Id}) : others.push_back(row->Id);
  }
  // The smaller number keeps a quest from being chosen twice in one period. It also skips the
  // loop, and with it the division by zero, if there are no candidates.
  for (std::size_t i = 0; i < std::min(season.Count, others.size()); ++i) {
    // The choice moves on by Count in each period. With 3 of 8 candidates, period 10 begins at 30
    // % 8 = 6 and takes 6, 7 and 0. Period 11 begins at 33 % 8 = 1 and takes 1, 2 and 3. Nothing
    // is random, so players with the same day get the same quests.
    const auto period = std::size_t(Clock::PeriodOf(turn.Today, season.Days));
    tasks.All.push_back({.AchievementId = others[(period * season.Count + i) % others.size()]});
  }
  return finished;
}

bool IsOfSeason(AchievementSubType subType) {
  return std::ranges::count(Seasons, subType, &Season::SubType) > 0;
}

// Hands out what every player starts with. That includes rows that were added to the tables later.
// Quests only go to players who have none of the same kind.
void HandOut(Tasks& tasks) {
  // The kinds are collected before anything is added. A player without quests of a kind therefore
  // gets all of its automatic ones, not just the first.
  std::set<AchievementSubType> held;
  for (const Task& task : tasks.All) {
    if (const auto row = FindRow<Row>(task.AchievementId)) held.insert(row->SubType);
  }
  for (const auto& row : RowsOf<Row>()) {
    const bool isTaken = row->Type == AchievementType::Quest ? held.contains(row->SubType)
                                                             : Find(tasks, row->Id) != nullptr;
    // Seasonal quests are left to BeginSeason, which would otherwise find them here a second time.
    if (row->IsAutoAccept && !isTaken && !IsOfSeason(row->SubType)) {
      tasks.All.push_back({.AchievementId = row->Id});
    }
  }
}

net::Shared<net::UserAchievement> DescribeTask(const Task& task) {
  const auto record = net::New<net::UserAchievement>();
  const auto row = FindRow<Row>(task.AchievementId);
  record->Id = record->AchievementId = task.AchievementId;
  record->Status = task.Status;
  // The stored progress may exceed the required amount, because Following can pass it on. The
  // player sees it capped.
  record->Progress = row ? std::min(task.Progress, row->ConditionAmount) : task.Progress;
  record->IsVip = row && row->SubType == AchievementSubType::VIP;
  return record;
}

// Returns the next quest of the same kind that the player does not have. If there is none, returns
// the same quest again.
int32_t SuccessorOf(Tasks& tasks, const Row& quest) {
  auto rows = RowsOfKind(quest.SubType);
  const auto self = std::ranges::find(rows, quest.Id, [](const auto& row) { return row->Id; });
  // The search starts behind the quest and wraps around. For quest 2 of 1, 2, 3 and 4, the order
  // becomes 3, 4, 1, 2. The quest must be in the table, or self + 1 would lie beyond the end.
  std::ranges::rotate(rows, self + 1);
  for (const auto& row : rows) {
    if (Find(tasks, row->Id) == nullptr) return row->Id;
  }
  return quest.Id;
}

void FinishIfReached(Task& task, const Row& row) {
  const bool isReached = task.Progress >= row.ConditionAmount;
  // A claimed task stays claimed, however high its progress is.
  if (isReached && task.Status == Status::Inprogress) task.Status = Status::Finished;
}

// Returns the next task of a chain, also if there is none. If it counts the same as the one before,
// it goes on from there.
Task Following(const Task& done, int32_t nextId) {
  // If nextId is 0, the task keeps the id 0, by which Collect sees that the chain has ended.
  Task next{.AchievementId = nextId};
  const auto before = FindRow<Row>(done.AchievementId);
  const auto row = FindRow<Row>(nextId);
  if (!before || !row || !CountTheSame(*before, *row)) return next;
  // A task that needed 10 and has reached 60 passes on 60. If the next one needs 50, it is
  // finished at once.
  next.Progress = done.Progress;
  FinishIfReached(next, *row);
  return next;
}

// Whether a quest is replaced by another one of its kind after its reward has been paid.
bool IsReplaced(AchievementSubType subType) {
  return subType == AchievementSubType::Sub || subType == AchievementSubType::VIP ||
         subType == AchievementSubType::Bonus;
}

// Returns the id of the next achievement in the chain. 0 if there is none.
int32_t Pay(Profile& profile, const Row& achievement, const Gains& gains) {
  int32_t next = 0;
  for (const auto& entry : achievement.AchievementRewards) {
    const auto reward = FindRow<data::Reward>(entry->RewardId);
    const auto details = reward ? reward->RewardDetails : nullptr;
    // The chain is stored among the rewards: one whose first detail is an achievement names the
    // next task and is not given to the profile.
    if (!details.IsNoneOrEmpty() && details[0]->RewardObject == data::RewardObject::Achievement) {
      next = details[0]->RewardKeyValue;
      continue;
    }
    for (const auto& gain : Give(profile, "Reward", entry->RewardId)) gains.Add(gain);
  }
  return next;
}

Deed DeedOf(Action action, net::StatTargetKey target, const std::map<int32_t, int32_t>& objects) {
  const auto counts = engine::Dict<int32_t, int32_t>::New();
  for (const auto& [id, count] : objects) counts.Add(id, count);
  return net::UserActionStat::Create(
      action, net::UserTargetStat::Create(target, net::StatObjectKey::Id, counts));
}

// Returns the deeds that can be read from the profile: level, friends, skills, cards, and worn
// items.
std::vector<Deed> DeedsIn(const Profile& profile) {
  std::map<int32_t, int32_t> cards;
  for (const Profile::Item& item : profile.Items) {
    const bool isCard = item.ObjectType == "Equipment" && [&] {
      const auto row = FindRow<data::Equipment>(item.ItemId);
      return row && row->Type == net::EquipmentType::Card;
    }();
    // Several entries of the same card add up.
    if (isCard) cards[item.ItemId] += item.Amount;
  }
  const auto wears = [&](auto uids) {
    return std::ranges::any_of(profile.Loadouts,
                               [&](const auto& loadout) { return !(loadout.*uids).empty(); });
  };
  // These deeds repeat the present state at each look, so their actions must be among those of
  // IsHighest. A summed action would grow with each look. Wearing something has the value 1,
  // otherwise 0.
  return {
      net::UserActionStat::Create(Action::AccountLevel, profile.Level),
      net::UserActionStat::Create(Action::Friend, int32_t(profile.Friends.size())),
      net::UserActionStat::Create(Action::Point, int32_t(profile.Skills.size())),
      net::UserActionStat::Create(Action::EquipFashionItem, wears(&Profile::Loadout::FashionUids)),
      net::UserActionStat::Create(Action::EquipCard, wears(&Profile::Loadout::CardUids)),
      DeedOf(Action::ObtainCard, net::StatTargetKey::Equipment, cards)};
}

}  // namespace

REGISTER_RECORD(Tasks::Task);
REGISTER_RECORD(Tasks);
LOBBY_FEATURE(Achievements);

Achievements::Achievements(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::AchievementSystem) {
  Serve(Ids::CollectAchievementRewardRequest, &Achievements::Collect);
  Serve(Ids::GetDailyQuestRequest, &Achievements::Renew);
  Serve(Ids::QuestChangeRequest, &Achievements::Change);
}

void Achievements::Start() {
  m_Lobby.Get<Progress>().OnMatchPlayed.Add(this, [this](const net::UserEndMatchData& result) {
    if (result.UserActionStats) Count(result.UserId, result.UserActionStats.Items());
  });
  m_Lobby.Get<Presence>().OnJoin.Add(
      this, [this](Player& player, net::JoinLobbyResponse& response) { Join(player, response); });
  m_Lobby.Get<Periods>().OnDay.Add(this, &Achievements::BeginDay);
}

void Achievements::Update() {
  // The profiles are searched once per interval instead of in each frame.
  if (engine::Time::UnscaledNow() < m_NextLook) return;
  m_NextLook = engine::Time::UnscaledNow() + SecondsBetweenLooks;
  for (const auto& [userId, player] : m_Lobby.Players()) {
    if (player.IsInHall && player.Address) LookAround(userId);
  }
}

void Achievements::Count(int32_t userId, Action action, int32_t times) {
  // Such a deed has no targets, so it advances only achievements without conditions or with the
  // condition "Value".
  Count(userId, {net::UserActionStat::Create(action, times)});
}

void Achievements::Count(int32_t userId, const std::vector<Deed>& deeds) {
  net::UpdateAchievementBroadcast news;
  news.UserAchievements = news.UserAchievements.New();
  for (Task& task : TasksOf(userId).All) {
    const auto row = FindRow<Row>(task.AchievementId);
    if (!row || task.Status == Status::Claimed) continue;
    const int32_t before = task.Progress;
    for (const Deed& deed : deeds) {
      const int32_t count = deed ? CountFor(*row, *deed) : 0;
      if (count == 0) continue;
      // With a progress of 5, a new value of 4 leaves 5 if the highest counts, and makes 9 if
      // values are added. The sum is formed in 64 bits so that it cannot overflow before it is
      // limited.
      const int64_t reached = IsHighest(deed->ActionKey) ? std::max(task.Progress, count)
                                                         : int64_t(task.Progress) + count;
      task.Progress = int32_t(std::min(reached, MostProgress));
    }
    // This also runs if nothing was counted, so a task finishes when the amount in the table has
    // been lowered to its progress.
    FinishIfReached(task, *row);
    // Beyond the required amount, the capped progress that players see no longer changes, so there
    // is nothing to report.
    if (before < row->ConditionAmount && task.Progress != before)
      news.UserAchievements.Add(DescribeTask(task));
  }
  if (news.UserAchievements.Count() > 0) Tell(userId, Ids::UpdateAchievementBroadcast, news);
}

void Achievements::BeginDay(Turn& turn) {
  const int32_t userId = turn.Account.UserId;
  Tasks& tasks = TasksOf(userId);
  // Makes the first change of the day free again.
  tasks.QuestChanges = 0;
  int32_t finished = 0;
  for (const Season& season : Seasons) {
    // This comes before the counting below, so that today's login already counts for the new
    // quests.
    if (turn.Begins(season.Days)) finished += BeginSeason(tasks, season, turn);
  }
  // VipUntil is 0 for players without a VIP time to end. EndVip sets it to 0, so the end is
  // handled once.
  if (turn.Account.VipUntil != 0 && !turn.Account.IsVip()) finished += EndVip(turn);
  HandOut(tasks);
  if (finished > 0) Count(userId, Action::Quest, finished);
  Count(userId, Action::Login);
}

int32_t Achievements::EndVip(Turn& turn) {
  turn.Account.VipUntil = 0;
  net::UpdateAchievementBroadcast news;
  news.UserAchievements = news.UserAchievements.New();
  for (Task& task : TasksOf(turn.Account.UserId).All) {
    const auto row = FindRow<Row>(task.AchievementId);
    // PayLate pays as part of this test. Unfinished VIP quests are skipped and keep their
    // progress.
    if (!row || row->SubType != AchievementSubType::VIP || !PayLate(task, *row, turn)) continue;
    // The quest starts again from nothing, which also prevents a second payment.
    task = {.AchievementId = row->Id};
    news.UserAchievements.Add(DescribeTask(task));
  }
  Tell(turn.Account.UserId, Ids::UpdateAchievementBroadcast, news);
  return news.UserAchievements.Count();
}

engine::DateTime Achievements::ResetTimeOf(int32_t userId) const {
  const int32_t tomorrow = m_Lobby.Get<Periods>().DayOf(userId) + 1;
  return engine::DateTime::FromUnixSeconds(Clock::StartOf(tomorrow));
}

void Achievements::LookAround(int32_t userId) {
  const Profile& profile = m_Lobby.Read(userId);
  std::vector<Deed> deeds = DeedsIn(profile);
  Tasks& tasks = TasksOf(userId);
  // Coins are compared with those of the last look. From 500 to 650, 150 are earned. A fall to 600
  // counts nothing but is remembered, so a later rise to 650 counts 50. Income and spending
  // between two looks are offset against each other.
  const int32_t earned = profile.Coins - std::exchange(tasks.KnownCoins, profile.Coins);
  if (earned > 0) {
    deeds.push_back(
        DeedOf(Action::ObtainCurrency, net::StatTargetKey::VirtualCurrency, {{Coin, earned}}));
  }
  Count(userId, deeds);
}

void Achievements::Join(const Player& player, net::JoinLobbyResponse& response) {
  // New tasks are handed out first, so that LookAround can advance them at once and the answer
  // shows their progress.
  HandOut(TasksOf(player.UserId));
  LookAround(player.UserId);
  const Tasks& tasks = TasksOf(player.UserId);
  response.UserAchievements = response.UserAchievements.New();
  for (const Task& task : tasks.All) response.UserAchievements.Add(DescribeTask(task));
  response.DailyAchievementResetTime = ResetTimeOf(player.UserId);
  response.ChangeQuestAmount = tasks.QuestChanges;
}

net::CollectAchievementRewardResponse Achievements::Collect(
    Player& player, const net::CollectAchievementRewardRequest& request) {
  Tasks& tasks = TasksOf(player.UserId);
  Profile& profile = m_Lobby.ProfileOf(player.UserId);
  net::CollectAchievementRewardResponse response;
  response.UserInventory = net::New<net::UserInventory>();
  response.UserInventory->BackpackItemList = Gains::New();
  response.UserAchievementPairs = response.UserAchievementPairs.New();
  int32_t quests = 0;
  // One id that is refused refuses the whole request. The transaction then undoes what was paid
  // for the ids before it.
  for (const int32_t id : request.Ids ? request.Ids.Items() : std::vector<int32_t>()) {
    Task* task = Find(tasks, id);
    const auto row = FindRow<Row>(id);
    const bool isOpen = row && (profile.IsVip() || row->SubType != AchievementSubType::VIP);
    const bool isUnfinished = task == nullptr || task->Status == Status::Inprogress;
    // The game may still show a seasonal quest that BeginSeason has already replaced. The player
    // then learns that its time is over.
    if (isOpen && isUnfinished && IsOfSeason(row->SubType)) throw Refusal{Refusal::PeriodIsOver};
    // A missing task counts as unfinished, so the status is read only if there is a task.
    if (!isOpen || isUnfinished || task->Status != Status::Finished) {
      throw Refusal{Refusal::NotClaimable};
    }
    task->Status = Status::Claimed;
    const auto pair = net::New<net::UserAchievementPair>();
    pair->OldUserAchievement = DescribeTask(*task);
    const int32_t next = Pay(profile, *row, response.UserInventory->BackpackItemList);
    // The old quest is still held at this point, so SuccessorOf chooses another one if it can.
    const Task fresh = IsReplaced(row->SubType) ? Task{.AchievementId = SuccessorOf(tasks, *row)}
                                                : Following(*task, next);
    if (fresh.AchievementId != 0) {
      // Quests make room for their successor. Claimed achievements stay in the list, and this
      // keeps HandOut from giving them again. Erasing and adding can move the tasks, so the
      // pointer must not be used from here on.
      if (row->Type == AchievementType::Quest)
        std::erase_if(tasks.All, [&](const Task& each) { return each.AchievementId == id; });
      tasks.All.push_back(fresh);
      pair->NewUserAchievement = DescribeTask(fresh);
    }
    response.UserAchievementPairs.Add(pair);
    quests += row->Type == AchievementType::Quest;
  }
  response.Currencies = DescribeBalances(profile);
  // The collected quests are counted in a transaction of their own after this one has been saved.
  // If the request is refused, the plan is dropped and nothing is counted. The id is copied
  // because the player may have left by then.
  m_Lobby.Later(0, [this, userId = player.UserId, quests] {
    if (quests > 0) Count(userId, Action::Quest, quests);
  });
  return response;
}

net::GetDailyQuestResponse Achievements::Renew(Player& player, const net::EmptyRequest&) {
  const Tasks& tasks = TasksOf(player.UserId);
  net::GetDailyQuestResponse response;
  response.UserAchievements = response.UserAchievements.New();
  for (const Task& task : tasks.All) {
    const auto row = FindRow<Row>(task.AchievementId);
    // Only reads the tasks. The quests themselves have been replaced by BeginDay.
    if (row && IsOfSeason(row->SubType)) response.UserAchievements.Add(DescribeTask(task));
  }
  response.DailyAchievementResetTime = ResetTimeOf(player.UserId);
  return response;
}

net::QuestChangeResponse Achievements::Change(Player& player,
                                              const net::QuestChangeRequest& request) {
  Tasks& tasks = TasksOf(player.UserId);
  Task* task = Find(tasks, request.QuestId);
  const auto row = FindRow<Row>(request.QuestId);
  const bool isErrand = row && row->SubType == AchievementSubType::Sub;
  if (!isErrand || task == nullptr || task->Status != Status::Inprogress) {
    throw Refusal{Refusal::NotClaimable};
  }
  Profile& profile = m_Lobby.ProfileOf(player.UserId);
  // The first change since BeginDay is free. Each further one costs the amount from the
  // configuration.
  if (tasks.QuestChanges > 0) {
    const data::GameConfigModel& config = data::GameConfigModel::I();
    Take(profile, net::ZarnCurrency(config.ChangeSubQuestByCurrencyId),
         config.ChangeSubQuestByCurrencyValue);
  }
  *task = {.AchievementId = SuccessorOf(tasks, *row)};
  net::QuestChangeResponse response;
  // The number in the answer includes this change.
  response.ChangeAmount = ++tasks.QuestChanges;
  response.NewQuest = DescribeTask(*task);
  response.Currencies = DescribeBalances(profile);
  return response;
}

}  // namespace peer
