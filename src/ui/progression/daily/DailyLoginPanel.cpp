/*
 * Builds the cells of a login calendar from table rows and the player's record, and keeps them
 * current after claims. SetPanel comes first: it stores the shared record, sorts and splits the
 * rows, and fills two lists through SetDay, which also enters each cell in a map by day. A press
 * reports a claim through OnClaim or OnRetro, and SetClaim later finds the cell in that map. The
 * monthly panel adds bonus cells with their own map, and texts worked out from the same record.
 */
#include "ui/progression/daily/DailyLoginPanel.h"

#include <algorithm>
#include <vector>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/DatabaseSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "framework/core/ZarnFramework.h"
#include "ui/progression/daily/DailyRewardButton.h"
#include "ui/widgets/CellList.h"

namespace ui {
namespace {

using data::LocalizeSystem;
using economy::DailyClaim;
using engine::Format;
using engine::Shared;
using Cell = DailyRewardButton;

// Returns the rows of one calendar, sorted by the given member.
template <class Row>
std::vector<Shared<Row>> RowsOf(int32_t dailyId, int32_t Row::*order) {
  std::vector<Shared<Row>> rows;
  framework::ZarnFramework::GetSystem<data::DatabaseSystem>()->ForEachRow<Row>(
      [&](const Shared<Row>& row) {
        if (row->DailyLoginId == dailyId) rows.push_back(row);
      });
  std::ranges::stable_sort(rows, {}, [order](const auto& row) { return (*row).*order; });
  return rows;
}

// Returns the icon and the amount of the row's reward.
template <class Row>
Cell::Content ContentOf(const Row& row) {
  Cell::Content content;
  const auto reward = battle::InventoryHelper::GetReward(row.RewardId);
  // A row with an unknown reward still gets a cell, just without icon and amount.
  if (!reward) return content;
  content.Reward = RewardFace::Of(*reward, true);
  const auto& details = reward->RewardDetails;
  // A reward that opens at once and holds one thing is counted in that thing: 2 rewards of 50 show
  // 100. Otherwise the amount is 2.
  const bool isOneThing = reward->IsForceOpen && details && details.Count() == 1;
  content.RewardAmount = row.RewardAmount * (isOneThing ? details[0]->RewardAmount : 1);
  return content;
}

bool HasDay(const net::UserDaily& daily, int32_t day) {
  return day >= 1 && day <= daily.ClaimDailyList.Count();
}

// Days start at 1 and the list at 0. A day outside the list counts as not claimed.
bool IsClaimed(const net::UserDaily& daily, int32_t day) {
  return HasDay(daily, day) && daily.ClaimDailyList[day - 1];
}

// Returns how many successive days were claimed. Today only counts if it has been claimed.
int32_t DaysInARow(const net::UserDaily& daily) {
  int32_t day = std::min(daily.CurrentDay, daily.ClaimDailyList.Count());
  // With days 1, 3 and 4 claimed and day 5 as today, counting starts at 4 and gives 2. If the list
  // ends before today, its last day is not skipped.
  if (day == daily.CurrentDay && !IsClaimed(daily, day)) --day;
  int32_t count = 0;
  while (IsClaimed(daily, day - count)) ++count;
  // The loop has stopped at a gap or at day 0, which IsClaimed rejects.
  return count;
}

// Today is not counted, as it can still be claimed. On day 5 with only days 1 and 3 claimed, the
// result is 2.
int32_t MissedDays(const net::UserDaily& daily) {
  int32_t count = 0;
  for (int32_t day = 1; day < daily.CurrentDay && HasDay(daily, day); ++day) {
    if (!IsClaimed(daily, day)) ++count;
  }
  return count;
}

}  // namespace

REGISTER_CLASS(DailyLoginPanel, "Zarn.Vorn.Layer.DailyLogin.DailyLoginPanel");
REGISTER_CLASS(MonthlyLoginPanel, "Zarn.Vorn.Layer.DailyLogin.MonthlyLoginPanel");

void DailyLoginPanel::SetPanel(const Shared<net::UserDaily>& userDaily) {
  m_UserDaily = userDaily;
  // Otherwise days of the previous calendar could remain and lead to cells that now show something
  // else.
  m_DailyRewardButtonDict.clear();
  if (const auto row = data::FindRow<data::DailyLogin>(userDaily->DailyId))
    m_Title->Text = row->Name;
  std::vector<Shared<data::DailyLoginReward>> days =
      RowsOf(userDaily->DailyId, &data::DailyLoginReward::DayCount);
  // SetDay reads the list without a check and relies on this filter.
  std::erase_if(days, [&](const auto& row) { return !HasDay(*userDaily, row->DayCount); });
  // The returned range is the second part, the large days. Both parts stay sorted: with 7 and 30
  // days, it holds 7, 14, 21 and 28.
  const auto big = std::ranges::stable_partition(
      days, [this](const auto& row) { return !IsBig(row->DayCount); });
  const auto fill = [this](Cell& cell, const auto& row) { SetDay(cell, row); };
  m_DailyRewards->Show<Cell>(std::vector(days.begin(), big.begin()), fill);
  m_BigDailyRewards->Show<Cell>(std::vector(big.begin(), big.end()), fill);
}

void DailyLoginPanel::SetClaim(const DailyClaim& claim) {
  // For a bonus, ClaimId is a number of claimed days. Without this check, the bonus for 7 days
  // would mark day 7 as claimed.
  if (claim.IsBonus || !HasDay(*m_UserDaily, claim.ClaimId)) return;
  const auto cell = m_DailyRewardButtonDict.find(claim.ClaimId);
  if (cell != m_DailyRewardButtonDict.end()) cell->second->Claim();
}

bool DailyLoginPanel::IsBig(int32_t dayCount) const {
  // The test for a positive value comes first, because a remainder by 0 is undefined.
  return BigDailyRewardIndex == -1 ||
         (BigDailyRewardIndex > 0 && dayCount % BigDailyRewardIndex == 0);
}

void DailyLoginPanel::SetDay(Cell& cell, const Shared<data::DailyLoginReward>& row) {
  const net::UserDaily& daily = *m_UserDaily;
  const int32_t day = row->DayCount;
  const bool isActual =
      engine::ParseEnum<data::DailyLoginType>(daily.DailyType) == data::DailyLoginType::Actual;
  Cell::Content content = ContentOf(*row);
  content.DayCount = day;
  content.Description = content.Reward.Name;
  content.IsClaimed = daily.ClaimDailyList[day - 1];
  content.IsClaimable = !content.IsClaimed && day <= daily.CurrentDay;
  // On day 5, an unclaimed day 3 has to be bought in an Actual calendar, but is claimed directly
  // in other types.
  content.IsRetro = isActual && day < daily.CurrentDay && !content.IsClaimed;
  content.IsToday = day == daily.CurrentDay;
  const DailyClaim claim{daily.DailyId, day, false, content.IsRetro};
  const DailyLoginPopup::Offer offer{.Reward = content.Reward,
                                     .RewardAmount = content.RewardAmount,
                                     .CurrencyId = row->CurrencyId,
                                     .RequireCurrency = row->CurrencyValue};
  // The claim and the offer are copied, because the press comes after this method has returned.
  content.OnPress = [this, claim, offer] {
    claim.IsRetro ? OnRetro(claim, offer) : OnClaim(claim);
  };
  cell.SetButton(content);
  m_DailyRewardButtonDict[day] = &cell;
}

void MonthlyLoginPanel::SetPanel(const Shared<net::UserDaily>& userDaily) {
  // Has to come first, since it stores the record that both calls below read.
  DailyLoginPanel::SetPanel(userDaily);
  SetBonusPanel();
  UpdateProgressionText();
}

void MonthlyLoginPanel::SetClaim(const DailyClaim& claim) {
  DailyLoginPanel::SetClaim(claim);
  for (const auto& [days, cell] : m_BonusDailyRewardButtonDict) {
    if (claim.IsBonus && claim.ClaimId == days) cell->Claim();
    // Runs after Claim(), so that the bonus just collected is not offered again. The shared record
    // must already have the new ClaimedAmount.
    if (!cell->IsClaimed() && days <= m_UserDaily->ClaimedAmount) cell->SetClaim(false, true);
  }
  UpdateProgressionText();
}

void MonthlyLoginPanel::SetBonusPanel() {
  m_BonusDailyRewardButtonDict.clear();
  auto rows = RowsOf(m_UserDaily->DailyId, &data::DailyRewardOntop::DailyLoginAmount);
  const auto& bonuses = m_UserDaily->BonusDailyList;
  // Rows and bonus records are matched by position, so the longer list is cut: 5 rows and 3
  // records give 3 cells.
  rows.resize(std::min(rows.size(), bonuses.Items().size()));
  m_BonusDailyRewards->Show<Cell>(rows, [&](Cell& cell, const auto& row) {
    const int32_t days = row->DailyLoginAmount;
    // The map grows by one with each cell, so its size is the position of the row. This needs the
    // clear above and a different number of days in each row.
    const auto& bonus = bonuses[int(m_BonusDailyRewardButtonDict.size())];
    Cell::Content content = ContentOf(*row);
    content.DayCount = days;
    content.Description = Format(LocalizeSystem::Get("MONTHLY_BONUS_DAY_REWARD"), days);
    content.IsClaimed = bonus && bonus->IsClaimed;
    content.IsClaimable = bonus && days <= m_UserDaily->ClaimedAmount;
    content.IsToday = true;
    const DailyClaim claim{m_UserDaily->DailyId, days, true};
    content.OnPress = [this, claim] { OnClaim(claim); };
    cell.SetButton(content);
    m_BonusDailyRewardButtonDict[days] = &cell;
  });
}

void MonthlyLoginPanel::UpdateProgressionText() {
  const int32_t past = m_UserDaily->CurrentDay - 1;
  ContinueLoginInfo->Text =
      Format(LocalizeSystem::Get("MONTHLY_CONTINUE_LOGIN"), DaysInARow(*m_UserDaily));
  MonthlyLoginInfo->Text =
      Format(LocalizeSystem::Get("MONTHLY_TOTAL_LOGIN"), m_UserDaily->ClaimedAmount);
  // On day 1 there are no past days, and the text stays empty. On day 5, the missed days are given
  // out of 4.
  PremierPassInfo->Text =
      past < 1 ? ""
               : Format(LocalizeSystem::Get("PREMIER_RETRO_LOGIN"), MissedDays(*m_UserDaily), past);
}

}  // namespace ui
