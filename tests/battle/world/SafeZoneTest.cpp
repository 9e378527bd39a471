/*
 * Plays through a safe zone of two short steps and follows it by the messages that Bob's client
 * receives. A step announces its circle, counts down and shrinks; after the last one the circle
 * collapses to nothing. Bob stands outside, then inside, then in the collapsed centre, while Ann
 * stays in the middle and Cho is struck down at the start.
 */
#include "../Match.h"
#include "battle/world/zone/VornPlayzoneSystemServer.h"
#include "data/cache/VornUserCache.h"

namespace battle {
namespace {

using net::ActorOutsidePlayzoneResponse;

void AddStep(float diameter, int32_t damage, float interval) {
  const auto steps = data::FindRow<data::WorldMap>(1)->SafeZones;
  const auto step = engine::New<data::SafeZone>();
  // The sequence counts from 1 in the order of the calls. The step added to an empty list gets no
  // shrinking time, later ones get 2 seconds.
  step->ZoneSequence = steps.Count() + 1;
  step->Diameter = diameter;
  step->CountdownDuration = 4;
  step->ShrinkingDuration = steps.IsEmpty() ? 0 : 2;
  step->Damage = damage;
  step->DamageInterval = interval;
  steps.Add(step);
}

TEST(SafeZone, ShrinksStepByStepToNothingAndHurtsWhoIsOutside) {
  Match match({.Parties = {{Ann}, {Bob}, {Cho}}, .Configure = [](data::GameConfigModel& config) {
                 config.SafeZoneStartCountdown = 2;
                 AddStep(60, 10, 0.5F);
                 AddStep(30, 12, 2);
               }});
  match.RunUntil(net::MatchTimeState::MatchStart);
  match.Place(Ann, 50, 50);
  match.Place(Bob, 5, 50);
  match.Strike(Cho);
  ScriptedClient& bob = match.Client(Bob);
  const VornPlayzoneSystemServer& zone = *match.Server().Zone;
  bob.Forget();

  const float loss = zone.GetZoneScale() - 60;
  const auto first = bob.Await<net::SpawnNextCircleBroadcast>();
  EXPECT_EQ(first.NextCircleScale, 60);
  // The new centre may be off by at most a tenth of the lost diameter along X, plus 0.01 for
  // rounding.
  EXPECT_NEAR(first.NextCirclePosition->X, 50, 0.1 * loss + 0.01);
  EXPECT_EQ(bob.Await<net::CountdownBroadcast>().CurrentTime, 4);
  // Half the scale is the radius, and the corners lie about 70.7 from the centre, so the starting
  // scale has to exceed 141.4.
  EXPECT_GT(zone.GetZoneScale() / 2, std::hypot(50, 50)) << "the map's corners are safe at first";

  EXPECT_FALSE(bob.Await<net::ShrinkBroadcast>().IsDisappear);
  EXPECT_TRUE(bob.Await<ActorOutsidePlayzoneResponse>().IsOutside);
  match.Run(2.2);
  EXPECT_EQ(zone.GetZoneScale(), 60);
  const auto hits = bob.Received<net::HitBroadcast>();
  // An interval of 0.5 fits four times into the 2.2 seconds.
  ASSERT_EQ(hits.size(), 4U);
  EXPECT_EQ(hits[0].Damage, 5);
  EXPECT_TRUE(match.Client(Ann).Received<net::HitBroadcast>().empty());

  match.Place(Bob, 51, 50);
  EXPECT_FALSE(bob.Await<ActorOutsidePlayzoneResponse>().IsOutside);
  EXPECT_EQ(bob.Await<net::ShrinkBroadcast>().NextCircleScale, 30);
  EXPECT_TRUE(bob.Await<net::ShrinkBroadcast>().IsDisappear);
  EXPECT_EQ(zone.GetZoneScale(), 30) << "who comes back now sees the last circle collapse";
  EXPECT_EQ(data::UserCache()->NextCircleScale, 0);
  match.Run(2.1);
  // Even the centre hurts once the circle is gone. Forget drops older hits, so the 12 is from the
  // last step.
  match.Place(Bob, zone.GetZonePosition().X, zone.GetZonePosition().Z);
  bob.Forget();
  EXPECT_EQ(bob.Await<net::HitBroadcast>().Damage, 12);
  for (const auto& news : match.Client(Cho).Received<ActorOutsidePlayzoneResponse>())
    EXPECT_FALSE(news.IsOutside) << "Whoever watches a dead player would see the violet edge.";
}

}  // namespace
}  // namespace battle
