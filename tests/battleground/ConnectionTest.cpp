#include "BattleTest.h"

namespace battleground {
namespace {

constexpr int32_t Milk = 1001;

class BattleConnectionTest : public BattleTest {
 protected:
  void LoseConnection() {
    ann.SetPlugged(false);
    Await(ann, "the loss is not noticed", [&] { return ann.Shows("VornLayerReconnect"); });
  }
  void ComeBack() {
    ann.SetPlugged(true);
    Await(ann, "no way back", [&] { return !ann.Shows("VornLayerReconnect"); });
  }
  void ExpectToWalk() {
    const engine::Vector3 start = OnServer(ann).Position();
    ann.Drag("ControllerBackground", {80, 0}, 1);
    ann.Wait(1);
    const engine::Vector3 end = OnServer(ann).Position();
    EXPECT_GT((end - start).Length(), 1);
    EXPECT_LT((end - Self(ann).Position()).Length(), 0.5F);
  }

  Phone& ann = Enter();
  Phone& bob = Enter();
  const Lineup m_Duel{.Parties = {{&ann}, {&bob}}, .Configure = EmptyMap};
};

TEST_F(BattleConnectionTest, OneWhoMissesTheDropLandsOnReturning) {
  OpenMatch(m_Duel);
  ann.Tap("DropArea");
  LoseConnection();
  AwaitLanding(bob);
  ComeBack();
  AwaitLanding(ann);
  ExpectToWalk();
}

TEST_F(BattleConnectionTest, OneWhoIsCutOffInAFightCatchesUp) {
  Play(m_Duel);
  Place(ann, 120, 120);
  Place(bob, 121, 120);
  LoseConnection();
  Picture("connection-lost");
  Strike(ann, &bob, 300);
  Give(ann, Milk, net::ItemGroupType::Item, 2);
  bob.Drag("ControllerBackground", {0, 80}, 0.6);
  ComeBack();
  ann.Wait(1);

  EXPECT_EQ(Self(ann).Dynamic().HitPoint, OnServer(ann).Dynamic().HitPoint);
  EXPECT_EQ(CountOf(ann, Milk), 2);
  const engine::Vector3 rival = OnServer(bob).Position();
  const int32_t bobId = IdOf(bob);
  ann.Use();
  EXPECT_LT((battle::FindCharacter(bobId)->Position() - rival).Length(), 0.5F);
  ExpectToWalk();
}

TEST_F(BattleConnectionTest, AGameThatIsStartedAnewFindsItsMatch) {
  Play(m_Duel);
  Place(ann, 120, 120);
  Give(ann, Milk, net::ItemGroupType::Item, 2);
  ann.Start();
  ann.SignIn();
  Await(ann, "the match is not found",
        [&] { return Session(ann) != nullptr && ann.CanTap("SkillButtons/Attack"); });
  EXPECT_EQ(CountOf(ann, Milk), 2);
  ExpectToWalk();
}

TEST_F(BattleConnectionTest, TheResultOutlastsALostConnection) {
  Play(m_Duel);
  Strike(bob, &ann);
  Await(ann, "no result", [&] { return ann.CanTap("VornLayerResult/StepButton"); });
  LoseConnection();
  ComeBack();
  LeaveResult(ann);
}

TEST_F(BattleConnectionTest, ADeadServerLeavesAMessageAndAWayOut) {
  Play(m_Duel);
  Lobby().Get<peer::Matches>().UseLauncher(BattleServers());
  Await(
      ann, "no message", [&] { return ann.CanTap("VornLayerErrorPanel/AcceptButton"); }, 600);
  Picture("connection-dead-server");
  ann.Tap("VornLayerErrorPanel/AcceptButton");
  Await(
      ann, "no way out", [&] { return ann.IsInHall() || ann.CanTap("Touch2StartButton"); }, 600);
}

TEST_F(BattleConnectionTest, TheMenuLeadsBackToTheHall) {
  Play(m_Duel);
  ann.Tap("MenuButton");
  Picture("menu");
  ann.Tap("QuitGameButton");
  ann.AwaitHall();
  // The character stays behind, and can be beaten.
  const int32_t annId = IdOf(ann);
  Server();
  battle::CombatSystem::I().PerformApplyDamage(battle::FindCharacter(annId),
                                               {.Net = 1'000'000, .IsIgnoreImmune = true});
  Await(bob, "the other does not win", [&] { return bob.Shows("Victory"); });
}

}  // namespace
}  // namespace battleground
