/*
 * Brings accounts up to the current day, when a player arrives and on every Update. CatchUp stores
 * the new day, raises OnDay and, if a term has passed, OnTerm. Listeners pay old rewards through
 * Turn, which gathers them for one letter at the end.
 */
#include "Periods.h"

#include <algorithm>

#include "../Clock.h"
#include "../Term.h"
#include "Belongings.h"
#include "Mailbox.h"
#include "Progress.h"
#include "Tables.h"
#include "data/tables/ItemTables.h"

namespace peer {
namespace {

// The days by which the date was moved for a trial.
struct MovedDate {
  static constexpr const char* KeptAs = "MovedDate";

  int32_t Days = 0;
  FIELDS(Days)
};

engine::DateTime TermOf(int32_t day) {
  return Term::Of(Clock::DateOf(day)).Start;
}

bool IsExperience(const Profile::Item& goods) {
  return goods.ObjectType == "AccountEXP" || goods.ObjectType == "SchoolPassEXP";
}

}  // namespace

REGISTER_RECORD(MovedDate);
LOBBY_FEATURE(Periods);

bool Turn::Begins(int32_t days) const {
  // True once, even if several periods have passed since the last day.
  return Clock::PeriodOf(Before, days) < Clock::PeriodOf(Today, days);
}

void Turn::Pay(int32_t rewardId, int32_t amount) {
  const auto reward = FindRow<data::Reward>(rewardId);
  if (!reward) return;
  const auto pay = [this](const Profile::Item& goods) {
    // Experience goes straight to the account and is not put into the letter.
    if (IsExperience(goods)) return void(Give(Account, goods));
    // Equal goods share one entry, so 2 and 3 of the same item arrive as 5.
    const auto known = std::ranges::find_if(Earned, [&](const Profile::Item& each) {
      return each.ObjectType == goods.ObjectType && each.ItemId == goods.ItemId;
    });
    known == Earned.end() ? Earned.push_back(goods) : void(known->Amount += goods.Amount);
  };
  // A reward that need not be opened travels as an item. Otherwise it is rolled separately for
  // each one of the amount.
  if (!reward->IsForceOpen) return pay(Goods("Reward", rewardId, amount));
  for (int32_t i = 0; i < amount; ++i) std::ranges::for_each(Roll(*reward), pay);
}

Periods::Periods(LobbyPeer& lobby) : LobbyFeature(lobby, Systems::UserSystem) {
  lobby.OnArrive.Add(this, &Periods::CatchUp);
}

void Periods::MoveOn(int32_t days) {
  // The sum is stored so that Start can move the clock again.
  m_Lobby.GetBooks().Edit<MovedDate>().Days += days;
  Clock::MoveOn(days);
}

void Periods::Start() {
  for (const auto& [number, moved] : m_Lobby.GetBooks().All<MovedDate>()) {
    Clock::MoveOn(moved.Days);
  }
}

void Periods::Update() {
  for (const auto& [userId, player] : m_Lobby.Players()) CatchUp(userId);
}

void Periods::CatchUp(int32_t userId) {
  const auto today = int32_t(Clock::Today());
  if (DayOf(userId) >= today) return;
  Profile& profile = m_Lobby.ProfileOf(userId);
  // The day is stored before any listener runs, so they must take the old one from Before.
  Turn turn{.Account = profile, .Before = std::exchange(profile.Day, today), .Today = today};
  OnDay(turn);
  if (turn.Before != 0 && TermOf(turn.Before) < TermOf(today)) {
    OnTerm(turn);
    m_Lobby.Get<Progress>().TellOfChange(userId);  // the game shows the rank
  }
  if (turn.Earned.empty()) return;
  Post(profile, {.Title = "MAIL_EARNED_TITLE", .Message = "MAIL_EARNED", .Gifts = turn.Earned});
}

}  // namespace peer
