/*
 * Feeds hand-filled tallies to the calculators that turn a finished match into scores, grades,
 * rewards, ratings and action statistics, and compares the results with numbers worked out
 * beforehand. No match is played: a test sets the fields of m_Tallies that it needs and calls the
 * calculator directly. The calculators read the data tables, so the fixture's match has to exist
 * first, and a test that needs other rows replaces them before it calculates. GoogleTest builds a
 * new fixture for each test, so the tallies start out empty.
 */
#include <gmock/gmock.h>

#include "../Match.h"
#include "Requests.h"
#include "battle/server/results/StatsCalculator.h"
#include "data/tables/ItemTables.h"

namespace battle::server {
namespace {

using data::ActivityGroup;
using data::ComparisonType;
using data::TargetKey;
using data::TargetObject;
using net::ItemGroupType;
using testing::ElementsAre;
using Calculator = MatchResultCalculator;

// The match only provides the tables.
class ResultNumbersTest : public testing::Test {
 protected:
  // Reading a table is a routine that only advances while the match steps, so the loop steps until
  // it has finished. Calculating earlier could still meet the old rows.
  template <class Row>
  void Replace(const std::string& rows) {
    const auto read =
        data::Tables().StartRoutine(data::Tables().ReadMasterDataFromString<Row>(rows));
    while (read.IsRunning()) m_Match.Step(0);
  }

  Match m_Match{{.Parties = {{Ann}, {Bob}}}};
  DynamicStatistics m_Tallies;
};

TEST_F(ResultNumbersTest, CountsWhatEachKindOfEntryAsksFor) {
  m_Tallies.Level = 4;
  m_Tallies.IsDead = true;
  m_Tallies.ChampionBoxAmount = 1;
  // Ann heals herself for 2 and the others for 3 + 4 = 7, so the two Support cases below can tell
  // Self from TeamMember.
  m_Tallies.HealCount = {{Ann, 2}, {Bob, 3}, {Cho, 4}};
  m_Tallies.ReviveAmount = {{Bob, 1}, {Cho, 2}};
  m_Tallies.PveKillAmount = {{1, 5}, {3, 4}};
  m_Tallies.PvpKillAmount = {{Bob, 1}, {Cho, 2}};
  // The fractions are chosen to show the rounding: 10.9 and 5.9 are cut to 10 and 5 before they
  // are added, which gives the 15 of the ChangeJob case. Cutting the sum 16.8 would give 16. The
  // 99 seconds with the Ruler belong to another class and must not appear.
  m_Tallies.WeaponTimeAmount = {{Foil, 10.9F}, {GoldenFoil, 5.9F}, {Ruler, 99}};
  m_Tallies.CollectAmount = {{ItemGroupType::Currency, {{1, 70}}},
                             {ItemGroupType::Weapon, {{Foil, 1}}},
                             {ItemGroupType::Item, {{Milk, 3}, {FirstAidKit, 2}}},
                             {ItemGroupType::Material, {{Material, 6}}}};
  // An empty Values means that the entry does not apply at all, while {0} means that it applies
  // but nothing was counted. For example, rank 2 satisfies "at most 2" and yields {1}, but "less
  // than 2" yields {}. Some groups keep one value per player, as Revive does with {1, 2}, and
  // others add up, as KillPVE does with 5 + 4 = 9.
  const struct {
    ActivityGroup Group;
    std::vector<int32_t> Values;
    TargetKey Key = TargetKey::None;  // the key of the only condition; None: no condition
    ComparisonType Compare = ComparisonType::Equal;
    int32_t Value = 0;
    TargetObject Target = TargetObject::None;
    data::ActionKey Action = data::ActionKey::Heal;
    data::ActionTarget Whom = data::ActionTarget::TeamMember;
  } cases[] = {
      {ActivityGroup::TeamRank, {1}, TargetKey::Rank, ComparisonType::LessOrEqual, 2},
      {ActivityGroup::TeamRank, {}, TargetKey::Rank, ComparisonType::Less, 2},
      {ActivityGroup::TeamRank, {}, TargetKey::Level, ComparisonType::Not, 0},
      {ActivityGroup::LevelUp, {1}, TargetKey::Level, ComparisonType::More, 3},
      {ActivityGroup::Support, {7}},
      {.Group = ActivityGroup::Support, .Values = {2}, .Whom = data::ActionTarget::Self},
      {ActivityGroup::Revive, {1, 2}},
      {ActivityGroup::KillPVE, {9}},
      {ActivityGroup::KillPVE, {4}, TargetKey::id, ComparisonType::Equal, 3},
      {ActivityGroup::KillPVP, {1}, TargetKey::Level, ComparisonType::MoreOrEqual, 1},
      {ActivityGroup::ChangeJob, {15}, TargetKey::id, ComparisonType::Equal, 1},
      {.Group = ActivityGroup::CollectChampionBox,
       .Values = {1},
       .Action = data::ActionKey::Collect},
      {.Group = ActivityGroup::CollectChampionBox, .Action = data::ActionKey::EndGame},
      {ActivityGroup::CollectItem,
       {79},
       TargetKey::Rarity,
       ComparisonType::Equal,
       3,
       TargetObject::Item},
      {ActivityGroup::CollectItem, {5}, TargetKey::ItemGroup, ComparisonType::Equal, 7},
      {ActivityGroup::CollectMaterial, {0}, TargetKey::Rarity, ComparisonType::Equal, 3},
      {ActivityGroup::CollectCurrency,
       {70},
       TargetKey::id,
       ComparisonType::Equal,
       1,
       TargetObject::VirtaulCurrency},
      {ActivityGroup::CollectCurrency, {0}, TargetKey::id, ComparisonType::Equal, 1},
      {ActivityGroup::PartyFriends, {}},
  };
  for (const auto& test : cases) {
    data::ActivityDetail detail;
    detail.Group = test.Group;
    detail.Key = test.Action;
    detail.Target = test.Whom;
    // The condition is always built, but for TargetKey::None it is passed on with a length of 0,
    // so the calculator sees an empty list instead of a condition without a key.
    const auto condition = engine::New<data::ActivityTargetCondition>();
    condition->Key = test.Key;
    condition->CompareType = test.Compare;
    condition->TargetValue = test.Value;
    condition->Target = test.Target;
    EXPECT_EQ(GetActivityValue({m_Tallies, Ann, 2}, detail,
                               {&condition, test.Key == TargetKey::None ? 0U : 1U}),
              test.Values)
        << "case " << &test - cases;
  }
}

// With an action_value of 2 and a limit of 3, nine monster kills give 9 / 2 = 4, capped to 3,
// times 10 = 30. The player kills 3, 5 and 9 give 1, 2 and 4, the last one capped to 3, so 6 times
// 10 = 60. A cap on the sum would give only 30. The EXP reward of 500 must not leak into the
// score.
TEST_F(ResultNumbersTest, ALimitCapsEachValueAndNotTheirSum) {
  Replace<data::ActivityDetail>(R"([
      {"id": 901, "activity_id": 1, "activity_group": "KillPVE", "action_value": 2, "limit_amount": 3},
      {"id": 902, "activity_id": 2, "activity_group": "KillPVP", "action_value": 2, "limit_amount": 3}])");
  Replace<data::ActivityReward>(R"([{"id": 1, "activity_detail_id": 901, "reward_value": 10},
      {"id": 2, "activity_detail_id": 902, "reward_value": 10},
      {"id": 3, "activity_detail_id": 902, "reward_key": "EXP", "reward_value": 500}])");
  m_Tallies.PveKillAmount = {{1, 9}};
  m_Tallies.PvpKillAmount = {{2, 3}, {3, 5}, {4, 9}};
  EXPECT_EQ(Calculator().CalculateMatchResultScore({m_Tallies}),
            (Calculator::Scores{{1, 30}, {2, 60}}));
}

// Score 1 may depend on the place only, so level, healing, revival, kills and chests must leave it
// unchanged. Both calls pass place 6. The size of 3 proves that the additional deeds did count,
// but under other keys.
TEST_F(ResultNumbersTest, ThoseWhoEndInTheSamePlaceSurviveEqually) {
  const Calculator calculator;
  const auto idle = calculator.CalculateMatchResultScore({m_Tallies, Ann, 6});
  m_Tallies.Level = 10;
  m_Tallies.HealCount = {{Bob, 900}};
  m_Tallies.ReviveAmount = {{Bob, 1}};
  m_Tallies.PvpKillAmount = {{Cho, 1}};
  m_Tallies.ChestAmount = {{1, 3}};
  const auto busy = calculator.CalculateMatchResultScore({m_Tallies, Ann, 6});
  EXPECT_EQ(busy.at(1), idle.at(1));
  EXPECT_EQ(busy.size(), 3U);
}

TEST_F(ResultNumbersTest, GradesNeedPointsAndTime) {
  // The pair with 900 points shows the time limit: 180 seconds are enough for an A, and one second
  // less makes it a B.
  const std::tuple<int32_t, float, const char*> cases[] = {
      {0, 0, "D"}, {200, 0, "C"}, {900, 180, "A"}, {900, 179, "B"}, {9000, 240, "S"}};
  for (const auto& [points, seconds, name] : cases) {
    EXPECT_EQ(Calculator::GetPlayerGrade(points, seconds)->GradeName, name) << points;
  }
  std::vector<int32_t> rewards;
  for (const auto& row : Calculator::GetMatchReward(200, 0, std::vector{Relic}, {}, 0)) {
    rewards.push_back(row->RewardId);
  }
  // ElementsAre also fixes the order of the rewards, not just which ones are given.
  EXPECT_THAT(rewards, ElementsAre(3502, 3531, 3103));
}

// Calculated by hand for eight bands. The first one earns 300 points and the last one 45.
TEST_F(ResultNumbersTest, TheRatingFollowsRankScoreAndTheStrengthOfTheOthers) {
  const Calculator calculator;
  EXPECT_EQ(calculator.CalculateFinalMmr(1, 8, 300, 0, 0), 9);
  EXPECT_EQ(calculator.CalculateFinalMmr(1, 8, 800, 0, 0), 23);
  EXPECT_EQ(calculator.CalculateFinalMmr(8, 8, 45, 0, 0), -22);
  EXPECT_EQ(calculator.CalculateFinalMmr(8, 8, 45, 1600, 1000), -14);
  // The two ratings can outweigh the place: with 2500 and 1000 even the last of eight gains 103,
  // and with the values swapped the second loses 108.
  EXPECT_EQ(calculator.CalculateFinalMmr(8, 8, 45, 2500, 1000), 103);
  EXPECT_EQ(calculator.CalculateFinalMmr(2, 8, 800, 1000, 2500), -108);
  EXPECT_EQ(calculator.CalculateFinalMmr(1, 8, 800, 1000, 2500), 0) << "a win costs nothing";
  // With a single party there is nobody to compare with, so the rating stays as it is.
  EXPECT_EQ(calculator.CalculateFinalMmr(1, 1, 800, 0, 0), 0);

  const auto party = peer::SupervisorPeer::MakeParty(1, {Ann, Bob, Cho});
  party->UserGameDataList[0]->Mmr = 1000;
  party->UserGameDataList[1]->Mmr = 1001;
  party->UserGameDataList[2]->Data->IsBot = true;
  MatchParties::Store parties;
  parties.Add(1, party);
  // The middle of 1000 and 1001 is 1000.5, and the fraction is cut off.
  EXPECT_EQ(Calculator::CalculateMedianOfAllPlayer(parties), 1000);
  // Here the bot counts as a member with a rating of 0: (1000 + 1001 + 0) / 3 = 667.
  EXPECT_EQ(Calculator::CalculateAverageOfMemberParty(*party), 667);
}

TEST_F(ResultNumbersTest, OnlyRunningBoostersCount) {
  net::UserData user;
  user.UserBoosterList = decltype(user.UserBoosterList)::New();
  // Each type has one running booster and one with no time left. If the ended ones counted, the
  // results would be 1.8 and 30.
  for (const auto& [type, bonus, remaining] :
       {std::tuple(1, 50, 1), {1, 30, 0}, {2, 10, 1}, {2, 20, 0}}) {
    const auto booster = engine::New<net::BoosterData>();
    booster->BoosterType = uint8_t(type);
    booster->DurationType = 1;
    booster->BonusValue = bonus;
    booster->RemainingTime = remaining;
    user.UserBoosterList.Add(booster);
  }
  // The EXP bonus comes back as a factor, 1 + 50 / 100, but the drop rate as the plain bonus.
  EXPECT_EQ(Calculator::CalculateEXpBooster(user), 1.5F);
  EXPECT_EQ(Calculator::CalculateDropRateBooster(user), 10);
}

TEST_F(ResultNumbersTest, ActionsComeInTheirOrderAndWithoutEmptyEntries) {
  m_Tallies.FinishingPlace = 20;
  m_Tallies.KillerType = 0;
  // Both foils belong to class 1, so their kills merge into "Defeat Player 1 x2". The id 9999 is
  // in no table and must be left out without spoiling the rest.
  m_Tallies.PvpClassKillAmount = {{Foil, 1}, {GoldenFoil, 1}, {9999, 1}};
  // Skill types with empty maps must not leave an entry behind.
  m_Tallies.SkillTypeAmount = {{data::SkillType::Buff, {}}, {data::SkillType::Debuff, {}}};
  m_Tallies.DebuffMonster = 3;
  m_Tallies.CollectAmount = {{ItemGroupType::Weapon, {{Foil, 1}}}};
  std::string text;
  for (const auto& stat : StatsCalculator::CalculateUserActionStats({m_Tallies}, Ruler, 20, 2)) {
    text += engine::EnumText(stat->ActionKey);
    // An entry has either a plain value or a list of targets. Both are written into one text, so a
    // single comparison covers order, values and missing entries.
    if (!stat->TargetStats) {
      text += " " + std::to_string(stat->Value) + ", ";
      continue;
    }
    for (const auto& target : stat->TargetStats) {
      for (const auto& object : target->ObjectStats) {
        text += " " + engine::EnumText(target->TargetKey) + " " + std::to_string(object->KeyValue) +
                " x" + std::to_string(object->Value) + ", ";
      }
    }
  }
  EXPECT_EQ(text,
            "PlayGame 1, EndGameRank 0, EndGameGrade 2, DieFirst 1, KilledBy 0, EndGameClass 5, "
            "Defeat Player 1 x2, Debuff Monster -1 x3, InGameLevelUp 1, "
            "GetInGame Equipment 102 x1, UseInGeme Equipment 102 x1, ");
  m_Match.Errors.clear();  // the error about the unknown weapon
}

}  // namespace
}  // namespace battle::server
