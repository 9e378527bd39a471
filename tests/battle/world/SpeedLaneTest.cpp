/*
 * Checks on the school grounds that a speed lane raises a runner's MovementSpeed along the whole
 * straight, and that its bonus neither lingers nor gets lost. The speed is read from the server's
 * actor before, on and after the lane.
 */
#include "../Match.h"
#include "battle/skills/status/EffectTinker.h"

namespace battle {
namespace {

TEST(SpeedLane, CarriesARunnerAlongTheWholeStraightWithoutAGap) {
  Match match({.Parties = {{Ann}, {Bob}}, .IsOnSchoolGrounds = true});
  match.RunUntil(net::MatchTimeState::MatchStart);
  VornActorCharacter& ann = match.Actor(Ann);
  const float plain = ann.Static().MovementSpeed;
  for (const float x : {176.5F, 215.5F}) {
    match.Place(Ann, x, 123);
    match.Run(0.1);
    match.Client(Ann).Move(0, 1);
    // Keeps the lowest speed seen between z 123 and 147, so that even a short gap shows up, which
    // a look at the end would miss.
    float slowest = ann.Static().MovementSpeed;
    EXPECT_TRUE(match.RunUntil(
        [&] {
          slowest = std::min(slowest, ann.Static().MovementSpeed);
          return ann.Position().z > 147;
        },
        10));
    EXPECT_GT(slowest, plain * 1.7F) << x;
    // One more second takes Ann off the lane. Her speed must then be exactly the plain value
    // again, with no remainder.
    match.Run(1);
    match.Client(Ann).Move(0, 0);
    match.Run(0.1);
    EXPECT_EQ(ann.Static().MovementSpeed, plain);
  }
}

TEST(SpeedLane, StillWorksWhenASpeedSkillHasEnded) {
  Match match({.Parties = {{Ann}, {Bob}}, .IsOnSchoolGrounds = true});
  match.RunUntil(net::MatchTimeState::MatchStart);
  VornActorCharacter& ann = match.Actor(Ann);
  match.Place(Ann, 176.5F, 130);
  match.Run(0.1);
  // This speed already contains the lane's bonus, so the skill has to add to it.
  const float onLane = ann.Static().MovementSpeed;
  const auto sidestep = data::FindRowWhere<data::Skill>(
      [](const data::Skill& skill) { return skill.Name == "Sidestep"; });
  for (const auto& effect : sidestep->SkillLevelList[0]->SkillEffects) {
    ann.ApplyStatus({.Target = &ann,
                     .TargetPosition = ann.Position(),
                     .SkillEffect = effect,
                     .IsPassive = true});
  }
  match.Run(0.1);
  EXPECT_GT(ann.Static().MovementSpeed, onLane);
  // Ten seconds outlast the skill's effects. Their end must take away only their own share.
  match.Run(10);
  EXPECT_EQ(ann.Static().MovementSpeed, onLane);
}

}  // namespace
}  // namespace battle
