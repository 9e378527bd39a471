/*
 * Keeps a profile's login calendars in step with the days and pays their rewards. When a day
 * begins for an account, Visit settles rewards that are about to lapse, restarts the calendar if
 * needed and moves its day on. Between those turns, players list their calendars and claim single
 * days or bonuses. Both paths share the calendar's Claimed and Bonuses lists, which keep a reward
 * from being paid twice.
 */
#include "Calendars.h"

#include <algorithm>

#include "../Clock.h"
#include "Belongings.h"
#include "Describe.h"
#include "Periods.h"
#include "Presence.h"
#include "Tables.h"
#include "data/tables/ProgressionTables.h"
#include "engine/text/DateTime.h"

namespace peer {
namespace {

using data::DailyLoginType;
using engine::DateTime;
using Ids = net::User::MessageId;
using Calendar = Profile::Calendar;

bool Has(const std::vector<int32_t>& claimed, int32_t id) {
  return std::ranges::count(claimed, id) > 0;
}

// Pays the days from this one to the last visit that the player has not claimed.
void PayDays(Calendar& calendar, int32_t firstDay, Turn& turn) {
  for (const auto& day : RowsOf<data::DailyLoginReward>()) {
    const bool isVisited = day->DayCount >= firstDay && day->DayCount <= calendar.Day;
    // Days that were not visited yet lie above calendar.Day and are left out, even if the table
    // has rows for them.
    if (day->DailyLoginId != calendar.Id || !isVisited) continue;
    if (Has(calendar.Claimed, day->DayCount)) continue;
    calendar.Claimed.push_back(day->DayCount);
    turn.Pay(day->RewardId, day->RewardAmount);
  }
}

// Does not record what it pays, as the calendar is const. The caller must therefore reset the
// calendar right afterwards, or the same bonuses would be paid again.
void PayBonuses(const Calendar& calendar, Turn& turn) {
  for (const auto& bonus : RowsOf<data::DailyRewardOntop>()) {
    const bool isReached = bonus->DailyLoginId == calendar.Id &&
                           std::ssize(calendar.Claimed) >= bonus->DailyLoginAmount;
    if (isReached && !Has(calendar.Bonuses, bonus->DailyLoginAmount)) {
      turn.Pay(bonus->RewardId, bonus->RewardAmount);
    }
  }
}

// Counts today's visit. In an actual month, each visit can only be claimed on the same day, and
// otherwise until the calendar begins again.
void Visit(Calendar& calendar, const data::DailyLogin& row, Turn& turn) {
  const DateTime date = Clock::DateOf(turn.Today);
  const bool isActual = row.Type == DailyLoginType::Actual;
  // Going back to the first of the month tells whether the last visit was in an earlier one: on 3
  // May this is 1 May, which is later than a visit on 30 April.
  const bool isNewMonth = date.AddDays(1 - date.Day()) > Clock::DateOf(turn.Before);
  // Visits on days 10 and 11 are consecutive, but 10 and 12 leave a gap, as 12 > 10 + 1.
  const bool hasMissed = row.IsResetProgress && turn.Today > turn.Before + 1;
  const bool isFull = row.IsRepeat && calendar.Day >= row.DayAmount;
  const bool isNew = isActual ? isNewMonth : hasMissed || isFull;
  // In an actual month only the day of the last visit is still unpaid by right, so payment starts
  // there. Other calendars pay all their visited days, but only when they start over. This must
  // use the old calendar.Day, before it changes below.
  if (isActual || isNew) PayDays(calendar, isActual ? calendar.Day : 1, turn);
  if (isNew) {
    // Runs after PayDays, because the days paid there count towards the bonuses, and before the
    // reset, which drops the lists of claims.
    PayBonuses(calendar, turn);
    calendar = {.Id = calendar.Id, .Day = 0};
  }
  if (!isActual) {
    // Starting from 0 after a reset, this gives day 1. A full calendar that does not repeat stays
    // at its last day.
    calendar.Day = std::min(calendar.Day + 1, row.DayAmount);
  } else {
    // Keeps Day equal to the day of the month, including days without a visit. If day 10 was the
    // last visit and three days have passed, it becomes 13.
    calendar.Day = isNew ? date.Day() : calendar.Day + turn.Today - turn.Before;
  }
}

// Returns the rows of one calendar, sorted by the given member.
template <class Row>
std::vector<engine::Shared<Row>> RowsOfCalendar(int32_t id, int32_t Row::*order) {
  std::vector<engine::Shared<Row>> rows;
  std::ranges::copy_if(RowsOf<Row>(), std::back_inserter(rows),
                       [id](const auto& row) { return row->DailyLoginId == id; });
  std::ranges::sort(rows, {}, [order](const auto& row) { return (*row).*order; });
  return rows;
}

net::Shared<net::UserDaily> Describe(const Calendar& calendar, const data::DailyLogin& row) {
  const auto daily = net::New<net::UserDaily>();
  daily->DailyId = calendar.Id;
  daily->DailyType = engine::EnumText(row.Type);
  daily->CurrentDay = calendar.Day;
  daily->ClaimedAmount = int32_t(calendar.Claimed.size());
  daily->ClaimDailyList = daily->ClaimDailyList.New();
  // The flags carry no day numbers, so their order has to tell the day. With days 1 and 3 of 4
  // claimed, the list is true, false, true, false.
  for (const auto& day : RowsOfCalendar(calendar.Id, &data::DailyLoginReward::DayCount)) {
    daily->ClaimDailyList.Add(Has(calendar.Claimed, day->DayCount));
  }
  daily->BonusDailyList = daily->BonusDailyList.New();
  for (const auto& bonus : RowsOfCalendar(calendar.Id, &data::DailyRewardOntop::DailyLoginAmount)) {
    const auto state = net::New<net::LoginBonus>();
    state->ClaimRequire = bonus->DailyLoginAmount;
    state->IsClaimed = Has(calendar.Bonuses, bonus->DailyLoginAmount);
    daily->BonusDailyList.Add(state);
  }
  return daily;
}

// Adds an entry for a calendar that the profile does not know yet. Use the reference before the
// next call, which may append to the same list.
Calendar& CalendarOf(Profile& profile, int32_t id) {
  const auto known = std::ranges::find(profile.Calendars, id, &Calendar::Id);
  if (known != profile.Calendars.end()) return *known;
  return profile.Calendars.emplace_back(Calendar{.Id = id});
}

Gains PayBonus(Profile& profile, Calendar& calendar, int32_t days) {
  for (const auto& bonus : RowsOf<data::DailyRewardOntop>()) {
    if (bonus->DailyLoginId != calendar.Id || bonus->DailyLoginAmount != days) continue;
    // Here days is a number of claims, not a day of the calendar: a bonus for 7 needs seven
    // claimed days, whichever they are. Leaving the loop leads to the refusal below.
    if (std::ssize(calendar.Claimed) < days || Has(calendar.Bonuses, days)) break;
    calendar.Bonuses.push_back(days);
    return Give(profile, "Reward", bonus->RewardId, bonus->RewardAmount);
  }
  throw Refusal{Refusal::NotClaimable};
}

Gains PayDay(Profile& profile, Calendar& calendar, int32_t day, bool isMissed) {
  for (const auto& row : RowsOf<data::DailyLoginReward>()) {
    if (row->DailyLoginId != calendar.Id || row->DayCount != day) continue;
    if (day > calendar.Day || Has(calendar.Claimed, day)) break;
    // A missed day costs the currency in its row. Taking that first means that a day is not marked
    // as claimed if taking throws.
    if (isMissed) Take(profile, net::ZarnCurrency(row->CurrencyId), row->CurrencyValue);
    calendar.Claimed.push_back(day);
    return Give(profile, "Reward", row->RewardId, row->RewardAmount);
  }
  throw Refusal{Refusal::NotClaimable};
}

}  // namespace

LOBBY_FEATURE(Calendars);

Calendars::Calendars(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
  Serve(Ids::UserGetDailyLoginRequest, &Calendars::List);
  Serve(Ids::ClaimDailyRewardRequest, &Calendars::Claim);
}

void Calendars::Start() {
  m_Lobby.Get<Periods>().OnDay.Add(this, [](Turn& turn) {
    for (Calendar& calendar : turn.Account.Calendars) {
      const auto row = FindRow<data::DailyLogin>(calendar.Id);
      // Calendars that are switched off keep their state but do not advance.
      if (row && row->IsActive) Visit(calendar, *row, turn);
    }
  });
  m_Lobby.Get<Presence>().OnJoin.Add(
      this, [this](const Player& player, net::JoinLobbyResponse& response) {
        response.FullData->UserDailyList = ListOf(m_Lobby.ProfileOf(player.UserId));
      });
}

net::UserGetDailyLoginResponse Calendars::List(Player& player, const net::EmptyRequest&) {
  net::UserGetDailyLoginResponse response;
  response.DailyList = ListOf(m_Lobby.ProfileOf(player.UserId));
  return response;
}

// A calendar that does not repeat ends when everything has been claimed. On a newcomer's first day,
// it is the only one.
Calendars::Dailies Calendars::ListOf(Profile& profile) const {
  const auto dailies = Dailies::New();
  if (!IsOpen) return dailies;
  for (const auto& row : RowsOf<data::DailyLogin>()) {
    if (!row->IsActive) continue;
    // Looking a calendar up here also creates its entry, and the day handler in Start only
    // advances calendars that have one.
    Calendar& calendar = CalendarOf(profile, row->Id);
    const bool isOver = !row->IsRepeat && std::ssize(calendar.Claimed) >= row->DayAmount;
    if (!isOver) dailies.Add(Describe(calendar, *row));
    // Stops at the first calendar of this kind that is on day 1, so later rows are neither listed
    // nor given an entry yet.
    if (!row->IsRepeat && calendar.Day == 1) break;
  }
  return dailies;
}

net::ClaimDailyRewardResponse Calendars::Claim(Player& player,
                                               const net::ClaimDailyRewardRequest& request) {
  Profile& profile = m_Lobby.ProfileOf(player.UserId);
  const auto row = FindRow<data::DailyLogin>(request.DailyId);
  if (!IsOpen || !row || !row->IsActive) throw Refusal{Refusal::NotClaimable};
  Calendar& calendar = CalendarOf(profile, request.DailyId);
  // On day 10 of an actual month, a claim for day 7 is missed. For a bonus, ClaimId is a number of
  // claims, so the comparison means nothing and is cancelled below.
  const bool isMissed = row->Type == DailyLoginType::Actual && request.ClaimId < calendar.Day;
  // The game must say that it wants to pay for a missed day. A plain claim for one gets
  // PeriodIsOver, and a retro claim for a bonus or a day that is not missed gets NotClaimable.
  if (request.IsRetro != (isMissed && !request.IsBonus)) {
    throw Refusal{request.IsRetro ? Refusal::NotClaimable : Refusal::PeriodIsOver};
  }
  net::ClaimDailyRewardResponse response;
  response.UserInventory = net::New<net::UserInventory>();
  response.UserInventory->BackpackItemList =
      request.IsBonus ? PayBonus(profile, calendar, request.ClaimId)
                      : PayDay(profile, calendar, request.ClaimId, isMissed);
  response.Currencys = DescribeBalances(profile);
  return response;
}

}  // namespace peer
