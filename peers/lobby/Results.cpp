/*
 * Turns the action statistics of one player's match into running totals, and the totals into the
 * scores of a profile. Add reads a result through Deeds, which searches the nested lists of
 * statistics, and raises the counters. Score divides the sums by the number of matches only when
 * it is asked, and Describe formats the scores and derives the favourite weapons from the class
 * counts. Since only sums are kept, a change to the point constants affects later matches and
 * leaves the earlier totals as they are.
 */
#include "Results.h"

#include <algorithm>
#include <cmath>
#include <numeric>

#include "Tables.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Time.h"
#include "engine/text/Format.h"
#include "net/protocol/gameplay/SupervisorRecords.h"

namespace peer {
namespace {

using Action = net::StatActionKey;
using Target = net::StatTargetKey;
using net::ScoreType;

constexpr int32_t PointsOfWinner = 100;  // divided by the place: the second gets half
constexpr int32_t PointsOfKill = 20;
constexpr int32_t PointsOfAssist = 10;
constexpr int32_t PointsOfMonster = 2;
constexpr int32_t PointsOfBox = 5;
constexpr int32_t FirstWeapon = 101;
constexpr std::size_t FavouriteCount = 3;

// What a player has done in a match.
struct Deeds {
  // Only a reference, so the result must outlive this object. Both methods read UserActionStats
  // without a check for null, which Add makes before it calls them.
  const net::UserEndMatchData& Result;

  // None if the player has not done this.
  std::optional<int32_t> ValueOf(Action action) const {
    for (const auto& stat : Result.UserActionStats) {
      if (stat->ActionKey == action) return stat->Value;
    }
    return std::nullopt;
  }
  int32_t CountOf(Action action, Target target) const {
    // Adds up all objects below the matching action and target: two kinds of monster with the
    // values 3 and 4 give 7. A missing list on either inner level counts as nothing.
    int32_t count = 0;
    for (const auto& stat : Result.UserActionStats) {
      if (stat->ActionKey != action || !stat->TargetStats) continue;
      for (const auto& against : stat->TargetStats) {
        if (against->TargetKey != target || !against->ObjectStats) continue;
        for (const auto& object : against->ObjectStats) count += object->Value;
      }
    }
    return count;
  }
};

// Results contain the class, but not the weapon, so the first weapon of the class is returned.
net::List<int32_t> FavouriteWeapons(const std::vector<int32_t>& classCounts) {
  std::vector<int32_t> classes(classCounts.size());
  std::iota(classes.begin(), classes.end(), 0);
  // The sort is stable, so classes with equal counts stay in the order of their ids. The counts
  // {0, 2, 5, 2} give the classes 2, 1, 3, 0.
  std::ranges::stable_sort(classes, std::greater(), [&](int32_t id) { return classCounts[id]; });
  const auto weapons = net::List<int32_t>::New();
  for (const int32_t classId : classes) {
    // The counts are falling here, so the first zero ends the search. A class without a weapon
    // takes none of the places, and the next class can fill it.
    if (classCounts[classId] == 0 || weapons.Items().size() == FavouriteCount) break;
    const auto& rows = RowsOf<data::Equipment>();
    const auto weapon = std::ranges::find_if(rows, [&](const auto& row) {
      return row->Id >= FirstWeapon && row->CharacterClassId == classId;
    });
    if (weapon != rows.end()) weapons.Add((*weapon)->Id);
  }
  return weapons;
}

}  // namespace

REGISTER_RECORD(MatchResults);

void MatchResults::Add(const net::UserEndMatchData& result, bool isRanked) {
  const Deeds deeds{result};
  if (!result.UserActionStats || !deeds.ValueOf(Action::PlayGame)) return;
  const int32_t place = deeds.ValueOf(Action::EndGameRank).value_or(0);
  const int32_t kills = deeds.CountOf(Action::Defeat, Target::Player);
  const int32_t assists = deeds.CountOf(Action::AssistToDefeat, Target::Player);
  ++Matches;
  Wins += place == 1;
  Kills += kills;
  Assists += assists;
  // Only the winners can have survived. The result names no killer but players and the safe zone.
  Deaths += place > 1 || deeds.ValueOf(Action::KilledBy);
  // An integer division: the third place gets 100 / 3 = 33. A result without a rank has place 0
  // and gets nothing, which also keeps zero out of the divisor.
  Survival += place > 0 ? PointsOfWinner / place : 0;
  Combat += kills * PointsOfKill + assists * PointsOfAssist +
            deeds.CountOf(Action::Defeat, Target::Monster) * PointsOfMonster;
  Exploration += deeds.CountOf(Action::UseInGeme, Target::Reward) * PointsOfBox +
                 deeds.CountOf(Action::GetInGame, Target::Item) +
                 deeds.CountOf(Action::GetInGame, Target::Equipment);
  if (isRanked && place == 1) LastRankedWin = int32_t(engine::Time::UnixSeconds());
  const auto classId = uint8_t(deeds.ValueOf(Action::EndGameClass).value_or(0));
  // Without a class the match still counts in all the totals above, but not towards the favourite
  // weapons.
  if (classId == 0) return;
  // Grows the list up to this class id and never shrinks it. The id is a uint8_t, so there are at
  // most 256 entries.
  ClassCounts.resize(std::max<std::size_t>(ClassCounts.size(), classId + 1));
  ++ClassCounts[classId];
}

double MatchResults::Score(ScoreType type) const {
  const double matches = std::max(Matches, 1);
  switch (type) {
    case ScoreType::win_rate:
      return 100.0 * Wins / matches;
    case ScoreType::survival:
      return Survival / matches;
    case ScoreType::combat:
      return Combat / matches;
    case ScoreType::exploration:
      return Exploration / matches;
    default:
      return (Survival + Combat + Exploration) / matches;
  }
}

std::string MatchResults::ScoreText(ScoreType type) const {
  return engine::ToText(Score(type), "0.##");
}

engine::Shared<net::UserScore> MatchResults::Describe() const {
  const auto score = net::New<net::UserScore>();
  score->WinRate = ScoreText(ScoreType::win_rate);
  score->Survival = ScoreText(ScoreType::survival);
  score->Combat = ScoreText(ScoreType::combat);
  score->Exploration = ScoreText(ScoreType::exploration);
  score->Overall = ScoreText(ScoreType::overall);
  score->Mvp = Mvps;
  // Rounds to two decimals: 7 kills, 4 assists and 3 deaths give 1100 / 3, rounded to 367, and so
  // 3.67. No deaths count as one, to avoid a division by zero.
  score->Kda = std::round(100.0F * float(Kills + Assists) / float(std::max(Deaths, 1))) / 100;
  score->FavouriteWeapon = FavouriteWeapons(ClassCounts);
  return score;
}

}  // namespace peer
