#include <gmock/gmock.h>

#include "../Match.h"
#include "net/protocol/lobby/LobbyRecords.h"

namespace battle {
namespace {

using net::MatchTimeState;
using testing::ElementsAre;
using Message = net::Gameplay::MessageId;

TEST(MatchFlowTest, StartsMovesAndEnds) {
  Match match({.Parties = {{Ann}, {Bob}}});
  match.RunUntil(MatchTimeState::Parachute);
  net::DropoutInformRequest wish;
  wish.DropPosition = engine::New<net::Position>(20.0F, 300.0F);
  match.Client(Ann).Send(wish);
  const net::Position landed = *match.Client(Ann).Await<net::DropoutResponse>().DropPosition;
  EXPECT_NEAR(landed.X, 20, 1.5);
  EXPECT_NEAR(landed.Z, 100, 3);

  match.RunUntil(MatchTimeState::MatchStart);
  std::vector<MatchTimeState> states;
  for (const auto& news : match.Client(Bob).Received<net::MatchTimeBroadcast>()) {
    states.push_back(news.TimeState);
  }
  EXPECT_THAT(states, ElementsAre(MatchTimeState::MatchCountdown, MatchTimeState::Parachute,
                                  MatchTimeState::MatchStart));

  match.PlaceBeside(Ann, Bob);
  match.Client(Bob).Move(1, 0);
  EXPECT_EQ(match.Client(Ann).Await<net::MoveCommandBroadcast>().UserId, Bob);
  match.Client(Bob).Move(0, 0);
  match.Run(0.2);
  match.PlaceBeside(Ann, Bob);
  match.Client(Ann).Attack(Bob);
  EXPECT_EQ(match.Client(Bob).Await<net::SkillCommandBroadcast>().UserId, Ann);
  const auto hit = match.Client(Bob).Await<net::HitBroadcast>();
  EXPECT_EQ(hit.TargetId, Bob);
  EXPECT_LT(hit.CurrentHp, hit.MaxHp);

  match.Strike(Bob, Ann);
  EXPECT_EQ(match.Client(Bob).Await<net::ResultBroadcast>().Data->Ranking, 2);
  const auto won = match.Client(Ann).Await<net::ResultBroadcast>();
  EXPECT_EQ(won.Data->Ranking, 1);
  EXPECT_EQ(won.Data->ResultList[0]->Kill, 1);
  match.RunUntilExit();
  EXPECT_EQ(match.ExitCode, 0);
  EXPECT_EQ(match.Results.size(), 2U);
  EXPECT_EQ(match.Web.Results().size(), 1U);
}

}  // namespace
}  // namespace battle
