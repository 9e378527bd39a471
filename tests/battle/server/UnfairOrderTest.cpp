#include "../Match.h"
#include "Requests.h"
#include "battle/world/spawns/InstanceData.h"
#include "data/cache/VornUserCache.h"
#include "net/transport/RequestBudget.h"

namespace battle {
namespace {

using net::ItemGroupType;

constexpr int32_t Stranger = 77;

// Ann sends only what the game's own client could send, but at the worst moments.
class UnfairOrderTest : public testing::Test {
 protected:
  UnfairOrderTest() {
    m_Match.Connect(Stranger);
    m_Match.RunUntil(net::MatchTimeState::MatchStart);
    m_Match.Place(Ann, 50, 50);
    m_Match.Run(2);
  }

  // How often Ann hits the air while she changes through these weapons.
  std::size_t Attacks(const std::vector<int32_t>& weapons) {
    m_Ann.ChooseClass(weapons.back());
    m_Match.Run(3);
    m_Ann.Forget();
    for (int frame = 0; frame < 300; ++frame) {
      m_Ann.Attack(-1);
      if (weapons.size() > 1 && frame % 5 == 0) m_Ann.ChooseClass(weapons[frame / 5 % 2]);
      m_Match.Step();
    }
    return m_Ann.Received<net::SkillCommandBroadcast>().size();
  }
  const net::UserFullDetail& Find(const net::RegisterResponse& response, int32_t userId) {
    for (const auto& other : response.AnotherUserFullDetails) {
      if (other->Data->UserId == userId) return *other;
    }
    throw std::runtime_error("the user is not listed");
  }

  Match m_Match{{.Parties = {{Ann}, {Bob}}, .Configure = [](data::GameConfigModel& config) {
                   config.BehaviorIdleTime1 = 1e9F;
                 }}};
  ScriptedClient& m_Ann = m_Match.Client(Ann);
};

TEST_F(UnfairOrderTest, ChangingTheClassMakesNoAttackReadySooner) {
  const std::size_t honest = std::max(Attacks({Ruler}), Attacks({Foil}));
  EXPECT_GT(honest, 3U);
  EXPECT_LE(Attacks({Foil, Foil}), honest);
  EXPECT_LE(Attacks({Ruler, Foil}), honest);
}

TEST_F(UnfairOrderTest, RegisteringAgainTellsOnlyWhatCanBeSeen) {
  m_Match.Actor(Bob).Dynamic().HitPoint /= 2;
  m_Match.Give(Bob, Milk, ItemGroupType::Item);
  for (const bool isNear : {true, false}) {
    m_Match.Place(Bob, isNear ? 53 : 95, 50);
    m_Match.Run(0.5);
    m_Ann.Register(Ann);
    const auto response = m_Ann.Await<net::RegisterResponse>();
    const net::UserFullDetail& bob = Find(response, Bob);
    EXPECT_EQ(std::abs(bob.UserPosition->X - (isNear ? 53 : 95)) < 1, isNear);
    EXPECT_EQ(bob.HpRatio < 0.6F, isNear);
    EXPECT_TRUE(bob.CurrentDataUseSkillList.IsNoneOrEmpty());
    EXPECT_TRUE(bob.Inventory->BackpackList.IsNoneOrEmpty());
  }
}

TEST_F(UnfairOrderTest, AConnectionThatNeverRegistersHearsNothing) {
  EXPECT_FALSE(m_Ann.Received<net::DropoutBroadcast>().empty());
  EXPECT_EQ(m_Match.Client(Stranger).BytesReceived, 0U);
}

TEST_F(UnfairOrderTest, WhatIsDroppedAndLootedIsStillCoolingDownAndCountsOnce) {
  m_Match.Give(Ann, Milk, ItemGroupType::Item, 4);
  const auto& tallies = m_Match.Actor(Ann).Dynamic();
  for (int round = 0; round < 3; ++round) {
    m_Ann.Send(Use(0));
    m_Ann.Send(Drop(0, 0));
    m_Match.Run(0.1);
    ASSERT_EQ(data::UserCache()->ItemDict.Count(), 1);
    net::PlayerLootItemRequest loot;
    loot.ObjectType = framework::ObjectType::Item;
    loot.UID = data::UserCache()->ItemDict.begin()->first;
    m_Ann.Send(loot);
    m_Match.Run(0.1);
  }
  EXPECT_EQ(tallies.UseItemAmount.at(Milk), 1);
  EXPECT_EQ(tallies.CollectAmount.at(ItemGroupType::Item).at(Milk), 4);
}

TEST_F(UnfairOrderTest, ASkillChargesOnlyWhileItIsReadyAndItsButtonIsHeld) {
  constexpr uint8_t Button = 4;
  net::SkillCommandRequest paperPlane;
  paperPlane.SkillId = 504;
  const auto hold = [&](double seconds, bool hitsMeanwhile = false) {
    m_Ann.Forget();
    m_Ann.Send(GameplayId(net::Gameplay::MessageId::SkillChargeRequest), paperPlane);
    m_Match.Run(0.5);
    if (hitsMeanwhile) m_Ann.Attack(-1);
    m_Match.Run(seconds - 0.5);
    m_Ann.Forget();
    m_Ann.Attack(-1, Button);
    return m_Ann.Await<net::SkillCommandBroadcast>();
  };
  m_Match.Run(15);
  const auto first = hold(3);
  ASSERT_EQ(first.SkillId, 504);
  EXPECT_EQ(first.ChargeRatio->PhysicalAttackChargeRatio, 1);
  m_Match.Run(1);
  EXPECT_LT(hold(first.Cooldown - 0.8).ChargeRatio->PhysicalAttackChargeRatio, 0.3F);
  m_Match.Run(15);
  EXPECT_EQ(hold(3, true).ChargeRatio->PhysicalAttackChargeRatio, 0);
}

TEST_F(UnfairOrderTest, AFloodReachesNobodyAndCostsTheConnection) {
  for (int i = 0; i < 5000; ++i) m_Ann.ChooseClass(i % 2 == 0 ? Foil : Ruler);
  m_Match.Run(2);
  EXPECT_LT(m_Match.Client(Bob).Received<net::ChangeClassBroadcast>().size(), 200U);
  EXPECT_TRUE(m_Match.Client(Bob).IsConnected());
  EXPECT_FALSE(m_Ann.IsConnected());
  const std::string line = "sends far too many requests";
  EXPECT_NE(m_Match.Log.find(line), std::string::npos);
  EXPECT_EQ(m_Match.Log.find(line), m_Match.Log.rfind(line));
}

// A phone that comes back after ten seconds sends at once what the player did meanwhile.
TEST(RequestBudgetTest, ServesAnHonestBurstAfterAStall) {
  const net::ZarnUdpRakNetId move = RecordId<net::MoveCommandRequest>::Value;
  const net::ZarnUdpRakNetId change = RecordId<net::ChangeClassRequest>::Value;
  net::RequestBudget budget(100);
  for (double now = 130; now < 200; now += 10) {
    for (int i = 0; i < 900; ++i)
      EXPECT_EQ(budget.Spend(i % 45 == 0 ? change : move, now), net::RequestBudget::Verdict::Serve);
  }
}

}  // namespace
}  // namespace battle
