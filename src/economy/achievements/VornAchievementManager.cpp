/*
 * Keeps the player's quests and achievements in step with the lobby. Initialize must run before
 * Setup, because Setup keeps only records whose ids are in the dictionaries built from the table.
 * Later answers and broadcasts update known records in place or swap them for successors, then
 * raise events and recompute the badges. Rewards and prices leave through OnReceive. Two guards
 * share the request for daily quests: one tracks whether it is under way, the other whether the
 * player waits for it.
 */
#include "economy/achievements/VornAchievementManager.h"

#include <algorithm>

#include "data/cache/ServerTime.h"
#include "data/masterdata/DatabaseSystem.h"
#include "engine/core/Log.h"
#include "framework/core/ZarnFramework.h"
#include "online/requests/Requests.h"

namespace economy {
namespace {

using data::AchievementSubType;
using Ids = net::Achievement::MessageId;
using net::UserAchievementStatus;
using Records = std::vector<UserAchievementRef>;

auto Lobby() {
  return online::ManagerOf<net::Achievement::Manager>();
}

Records Select(const engine::List<UserAchievementRef>& records, const AchievementRows& rows) {
  Records selected;
  for (const auto& record : records) {
    // Later searches read the id of each record unchecked, so entries that are none must be
    // dropped here.
    if (record && rows.Find(record->AchievementId) != nullptr) selected.push_back(record);
  }
  return selected;
}

UserAchievementRef FindIn(const Records& records, int32_t achievementId) {
  const auto found = std::ranges::find(records, achievementId,
                                       [](const auto& record) { return record->AchievementId; });
  return found == records.end() ? nullptr : *found;
}

void TakeProgress(net::UserAchievement& known, const net::UserAchievement& news) {
  // Written into the existing record, because screens hold references to it.
  known.Progress = news.Progress;
  known.Status = news.Status;
}

bool EndsWithTheDay(const data::Achievement& quest) {
  return quest.SubType == AchievementSubType::Daily ||
         quest.SubType == AchievementSubType::Weekly ||
         quest.SubType == AchievementSubType::Limited;
}

}  // namespace

bool IsForVipsOnly(const net::UserAchievement& achievement) {
  const auto& self = data::UserCache()->CurrentCharacterFullData();
  // While no account data is loaded, the player counts as no VIP.
  return achievement.IsVip && !(self && self->Data && self->Data->IsVip);
}

bool IsClaimable(const net::UserAchievement& achievement) {
  return achievement.Status == UserAchievementStatus::Finished && !IsForVipsOnly(achievement);
}

void VornAchievementManager::Initialize() {
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<data::Achievement>(
      [this](const AchievementRow& row) {
        if (row->Type == data::AchievementType::Achievement) AchievementDict.Set(row->Id, row);
        if (row->Type == data::AchievementType::Quest) QuestDict.Set(row->Id, row);
      });
  const auto lobby = Lobby();
  // Without a lobby, the dictionaries are filled but nothing is listened to.
  if (!lobby) return;
  lobby->SetCallBack(Ids::UpdateAchievementBroadcast, this,
                     &VornAchievementManager::OnUpdateAchievementBroadcast);
  lobby->SetCallBack(Ids::GetDailyQuestResponse, this,
                     &VornAchievementManager::OnGetDailyQuestResponse);
}

void VornAchievementManager::Setup(const engine::List<UserAchievementRef>& userAchievements,
                                   const engine::DateTime& resetTime, int32_t changeQuestAmount) {
  // The first join names the date even if there are no quests. Later, only new quests may do that.
  if (DailyResetTime == engine::DateTime()) DailyResetTime = resetTime;
  if (!userAchievements) return;
  OnUpdateChangeQuestAmount(ChangeQuestAmount = changeQuestAmount);
  UserQuests = Select(userAchievements, QuestDict);
  // Stable, so each half keeps the lobby's order. A VIP quest A followed by B and C becomes B, C,
  // A with the slots 0, 1 and 2.
  std::ranges::stable_partition(UserQuests, [](const auto& quest) { return !quest->IsVip; });
  for (int32_t slot = 0; const auto& quest : UserQuests) quest->slot = slot++;
  UserAchievements = Select(userAchievements, AchievementDict);
  DailyResetTime = resetTime;
  CheckBadge();
}

void VornAchievementManager::CollectReward(const std::vector<int32_t>& achievementIds) {
  // An empty claim is not sent.
  if (achievementIds.empty()) return;
  net::CollectAchievementRewardRequest request;
  // The list has to be created before ids can be added to it.
  request.Ids = request.Ids.New();
  for (const int32_t id : achievementIds) request.Ids.Add(id);
  // Claiming costs nothing, so it goes ahead even while the result of a payment is open.
  m_Guard.Change<net::Achievement::Manager, net::CollectAchievementRewardResponse>(
      Ids::CollectAchievementRewardRequest, request,
      {this, &VornAchievementManager::OnCollectAchievementRewardResponse});
}

bool VornAchievementManager::RefreshDailyQuests(bool isBackground) {
  // The reset second itself still belongs to the old day: with a reset at 1000, the request goes
  // out from 1001.
  if (!Lobby() || data::ServerTime() <= DailyResetTime.ToUnixSeconds()) return false;
  if (!isBackground) m_Guard.Begin(Ids::GetDailyQuestRequest);
  // If a background request is already under way, the player just joins the waiting for it. Its
  // answer ends both waits, and no second request is sent.
  if (!m_BackgroundGuard.IsWaiting(Ids::GetDailyQuestRequest)) RequestDailyQuests();
  return true;
}

void VornAchievementManager::RequestDailyQuests() {
  m_BackgroundGuard.BeginQuietly(Ids::GetDailyQuestRequest);
  Lobby()->SendData(Ids::GetDailyQuestRequest, net::EmptyRequest(), net::LobbyChannel);
}

bool VornAchievementManager::IsRefreshingData() const {
  // Asks only the guard of the visible wait, so a background request does not count.
  return m_Guard.IsWaiting(Ids::GetDailyQuestRequest);
}

void VornAchievementManager::ChangeQuest(int32_t achievementId) {
  net::QuestChangeRequest request;
  request.QuestId = achievementId;
  // A change can cost money, so nothing is sent while another payment is open. The handler keeps
  // the old id, because it needs to know which quest to replace.
  m_Guard.Spend<net::Achievement::Manager, net::QuestChangeResponse>(
      Ids::QuestChangeRequest, request,
      [this, achievementId](const auto& response) { OnQuestChanged(achievementId, *response); });
}

void VornAchievementManager::CheckBadge() const {
  // Both events are raised at each call, even if nothing has changed.
  OnSetActiveStudentBookBadge(std::ranges::any_of(
      UserAchievements, [](const auto& record) { return IsClaimable(*record); }));
  OnSetActiveAssignmentBadge(
      std::ranges::any_of(UserQuests, [](const auto& record) { return IsClaimable(*record); }));
}

void VornAchievementManager::OnUpdateAchievementBroadcast(
    const engine::Shared<net::UpdateAchievementBroadcast>& broadcast) {
  if (!broadcast->UserAchievements) {
    return engine::LogError("OnUpdateAchievementBroadcast no data received.");
  }
  for (const auto& news : broadcast->UserAchievements) {
    const auto known = news ? Find(news->AchievementId) : nullptr;
    // News about a record that the player does not have is skipped, not added.
    if (!known) continue;
    TakeProgress(*known, *news);
    OnUpdatingAchievement(nullptr, known, RowOf(known->AchievementId));
  }
  CheckBadge();
}

void VornAchievementManager::OnCollectAchievementRewardResponse(
    const engine::Shared<net::CollectAchievementRewardResponse>& response) {
  if (!response->Success) {
    // Goes through the background guard, so this request shows no waiting of its own.
    RequestDailyQuests();  // the quest may have ended
    return OnError(online::ErrorTextOf(*response));
  }
  // Called even for an outdated answer, since its toasts are still wanted. The records below are
  // left alone in that case, so that old progress does not overwrite newer.
  OnReceive({.Inventory = response->UserInventory,
             .Balances = response->Currencies,
             .Announce = Toasts::SumOfKind});
  if (response->UserAchievementPairs && !Certainty::Current().IsOutdated()) {
    for (const auto& pair : response->UserAchievementPairs) {
      if (pair && pair->OldUserAchievement) Apply(*pair);
    }
  }
  CheckBadge();
}

void VornAchievementManager::Apply(const net::UserAchievementPair& claim) {
  // A copy of the reference, not a view into the list. It keeps the record alive for the events
  // below after ReplaceQuest has removed it.
  const auto known = Find(claim.OldUserAchievement->AchievementId);
  if (!known) return;
  TakeProgress(*known, *claim.OldUserAchievement);
  const UserAchievementRef& next = claim.NewUserAchievement;
  if (next && QuestDict.Find(next->AchievementId) != nullptr) {
    ReplaceQuest(known, next);
  } else if (next && AchievementDict.Find(next->AchievementId) != nullptr) {
    UserAchievements.push_back(next);  // the previous one of the chain stays in the list
  }
  // Without a successor, the claimed record stays in its list with its new status, and its own row
  // is passed.
  OnUpdatingAchievement(known, next, RowOf((next ? next : known)->AchievementId));
  OnAcceptQuestReward(known->AchievementId);
}

void VornAchievementManager::OnGetDailyQuestResponse(
    const engine::Shared<net::GetDailyQuestResponse>& response) {
  m_BackgroundGuard.End(Ids::GetDailyQuestRequest);
  // Tells whether the player was waiting. If not, a failure stays silent. Either way, a failure
  // leaves quests and reset time as they are, so the next refresh can ask again.
  const bool isAwaited = m_Guard.End(Ids::GetDailyQuestRequest);
  if (!response->Success) return isAwaited ? OnError(online::ErrorTextOf(*response)) : void();
  std::erase_if(UserQuests, [this](const auto& quest) {
    const AchievementRow* row = QuestDict.Find(quest->AchievementId);
    // A quest without a row is kept, because nothing shows that it has ended.
    return row != nullptr && EndsWithTheDay(**row);
  });
  if (response->UserAchievements) {
    for (const auto& quest : response->UserAchievements) {
      if (quest) UserQuests.push_back(quest);
    }
  }
  // Compared before the reset time is overwritten. An answer for the same day, such as after a
  // failed claim, must not set the number of changes back to 0.
  const bool isNewDay = DailyResetTime < response->DailyAchievementResetTime;
  if (isNewDay) OnUpdateChangeQuestAmount(ChangeQuestAmount = 0);
  DailyResetTime = response->DailyAchievementResetTime;
  OnNewQuests();
  CheckBadge();
}

void VornAchievementManager::OnQuestChanged(int32_t oldQuest,
                                            const net::QuestChangeResponse& response) {
  if (!response.Success) return OnError(online::ErrorTextOf(response));
  // The count, balances and quests of an outdated answer are all dropped, as newer ones may be in
  // place.
  if (Certainty::Current().IsOutdated()) return;
  OnUpdateChangeQuestAmount(ChangeQuestAmount = response.ChangeAmount);
  // No toasts are asked for here, so this only updates the balances.
  OnReceive({.Balances = response.Currencies});
  const auto known = FindIn(UserQuests, oldQuest);
  const UserAchievementRef& next = response.NewQuest;
  // The old quest may be gone if the daily quests were renewed during the wait. The count and the
  // balances have then changed, but the list has not.
  if (known && next && QuestDict.Find(next->AchievementId) != nullptr) {
    ReplaceQuest(known, next);
    OnUpdatingAchievement(known, next, RowOf(next->AchievementId));
  }
  CheckBadge();
}

UserAchievementRef VornAchievementManager::Find(int32_t achievementId) const {
  const auto quest = FindIn(UserQuests, achievementId);
  // Quests are searched first, as in RowOf, so that record and row come from the same kind if an
  // id is found in both.
  return quest ? quest : FindIn(UserAchievements, achievementId);
}

AchievementRow VornAchievementManager::RowOf(int32_t achievementId) const {
  const AchievementRow* quest = QuestDict.Find(achievementId);
  const AchievementRow* row = quest ? quest : AchievementDict.Find(achievementId);
  return row ? *row : nullptr;
}

void VornAchievementManager::ReplaceQuest(const UserAchievementRef& old,
                                          const UserAchievementRef& replacement) {
  // The slot preserves the quest's place, as its position in the list changes. Replacing the
  // middle one of the slots 0, 1, 2 leaves the list in the order 0, 2, 1.
  replacement->slot = old->slot;
  // This may move the list's elements, so the old reference must not be one of them. The callers
  // pass a copy of their own.
  UserQuests.push_back(replacement);
  std::erase(UserQuests, old);
}

}  // namespace economy
