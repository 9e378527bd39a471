#include <gmock/gmock.h>

#include "../../../peers/lobby/AchievementRules.h"
#include "../../../peers/lobby/Tables.h"
#include "../Match.h"
#include "../world/Spawning.h"
#include "battle/server/results/MatchResultCalculator.h"
#include "battle/server/results/StatsCalculator.h"
#include "battle/skills/state/VornActorSkill.h"

namespace battle::server {
namespace {

using net::ItemGroupType;

constexpr int32_t HandBell = 114, Plaster = 302, SecretSpice = 1106;
constexpr int32_t Thanks = 8, Wave = 17;

// Quests and achievements that count different things.
constexpr int32_t Pests = 103, Boxes = 104, Words = 105, Snacks = 106, Purchases = 108,
                  Friends = 152, Materials = 154, Health = 202, Gestures = 204, Spices = 412,
                  Players = 521;

// Ann and Cho are friends, Bob is their opponent.
class DeedsTest : public testing::Test {
 protected:
  using Counts = std::map<int32_t, int32_t>;

  DeedsTest() {
    m_Match.RunUntil(net::MatchTimeState::MatchStart);
    m_Match.PlaceBeside(Ann, Cho);
    m_Match.Place(Bob, 51, 50);
    m_Match.Run(0.2);
  }

  // Returns the points of each activity.
  Counts Points() {
    return MatchResultCalculator().CalculateMatchResultScore({m_Match.Actor(Ann).Dynamic(), Ann});
  }
  // Returns what counts for each quest and achievement.
  Counts Progress() {
    Counts progress;
    const auto deeds = StatsCalculator::CalculateUserActionStats(
        {m_Match.Actor(Ann).Dynamic(), Ann}, HandBell, 3, 1);
    for (const int32_t id : {Pests, Boxes, Words, Snacks, Purchases, Friends, Materials, Health,
                             Gestures, Spices, Players}) {
      for (const auto& deed : deeds) {
        progress[id] += peer::CountFor(*peer::FindRow<data::Achievement>(id), *deed);
      }
    }
    return progress;
  }
  static Counts Difference(Counts after, const Counts& before) {
    for (const auto& [id, count] : before) after[id] -= count;
    std::erase_if(after, [](const auto& entry) { return entry.second == 0; });
    return after;
  }
  template <class Request>
  void Ask(const Request& request, double seconds = 0.2) {
    m_Ann.Send(request);
    m_Match.Run(seconds);
  }

  Match m_Match{{.Parties = {{Ann, Cho}, {Bob}}}};
  ScriptedClient& m_Ann = m_Match.Client(Ann);
};

TEST_F(DeedsTest, EachDeedEarnsThePointsAndCountsForTheTasksThatNameIt) {
  constexpr int32_t Combat = 2, Exploration = 3;
  const auto expression = [](int32_t id) {
    net::ExpressionRequest request;
    request.MessageId = id;
    return request;
  };
  // Each deed returns by how much it should move the tasks.
  const struct {
    const char* Name;
    Counts Points;
    std::function<Counts()> Do;
  } deeds[] = {
      {"finds coins",
       {},
       [&] {
         m_Match.Give(Ann, 1, ItemGroupType::Currency, 300);
         return Counts();
       }},
      {"finds a snack",
       {{Exploration, 6}},
       [&] {
         m_Match.Give(Ann, Milk, ItemGroupType::Item);
         return Counts();
       }},
      {"finds a weapon",
       {{Exploration, 6}},
       [&] {
         m_Match.Give(Ann, HandBell, ItemGroupType::Weapon);
         return Counts();
       }},
      {"finds spices",
       {{Exploration, 10}},
       [&] {
         m_Match.Give(Ann, SecretSpice, ItemGroupType::Material, 2);
         return Counts{{Materials, 2}, {Spices, 2}};
       }},
      {"drinks milk",
       {},
       [&] {
         Ask(Use(0));
         return Counts{{Snacks, 1}};
       }},
      {"buys milk",
       {{Exploration, 6}},
       [&] {
         m_Match.Server().Shops.AddShopProducts(SnackStand, SnackStand,
                                                net::Position(m_Match.Actor(Ann).Position()));
         Ask(Buy(SnackStand, Milk, ItemGroupType::Item));
         return Counts{{Purchases, 1}};
       }},
      {"says thanks",
       {},
       [&] {
         Ask(expression(Thanks));
         return Counts{{Words, 1}};
       }},
      {"waves",
       {},
       [&] {
         Ask(expression(Wave));
         return Counts{{Gestures, 1}};
       }},
      {"opens a locker",
       {{Exploration, 10}},
       [&] {
         net::ItemSearchRequest request;
         request.UID = Spawn(m_Match, ObjectType::Reward, Locker, 50.5F, 49.2F)->UID;
         Ask(request, 4);
         return Counts{{Boxes, 1}};
       }},
      {"heals a friend",
       {{Combat, 15}},
       [&] {
         VornActorCharacter& friendly = m_Match.Actor(Cho);
         friendly.Dynamic().HitPoint = 1;
         m_Match.Actor(Ann).ActorSkill().UseSkill(&friendly, net::EquipmentSubType::None, Plaster,
                                                  1, {0, 0, 1});
         m_Match.RunUntil([&] { return friendly.Dynamic().HitPoint > 20; }, 2);
         return Counts{{Health, friendly.Dynamic().HitPoint - 1}};
       }},
      {"gets a friend up",
       {{Combat, 75}},
       [&] {
         m_Match.Strike(Cho);
         Ask(Rescue(Ann, Cho), 4);
         return Counts{{Friends, 1}};
       }},
      {"beats a monster",
       {{Combat, 25}},
       [&] {
         Hurt(SpawnMonster(m_Match, ChalkBlob, 50, 52), &m_Match.Actor(Ann));
         return Counts{{Pests, 1}};
       }},
      {"beats a player",
       {{Combat, 300}},
       [&] {
         for (int blow = 0; blow < 2; ++blow) Hurt(&m_Match.Actor(Bob), &m_Match.Actor(Ann));
         return Counts{{Players, 1}};
       }},
  };
  for (const auto& deed : deeds) {
    const Counts points = Points(), progress = Progress();
    const Counts expected = deed.Do();
    EXPECT_EQ(Difference(Points(), points), deed.Points) << "Ann " << deed.Name;
    EXPECT_EQ(Difference(Progress(), progress), expected) << "Ann " << deed.Name;
  }
}

// A player with three friends meets 6 bots in the first matches. Bots form parties of 4, so there
// are 3 parties.
TEST_F(DeedsTest, WhoeverComesLastIsNeverAmongTheBest) {
  constexpr int32_t FewestParties = 3;
  for (const auto& row : peer::RowsOf<data::Achievement>()) {
    net::UserActionStat last;
    last.ActionKey = net::StatActionKey::EndGameRank;
    last.Value = FewestParties;
    EXPECT_EQ(peer::CountFor(*row, last), 0) << row->Name;
  }
}

}  // namespace
}  // namespace battle::server
