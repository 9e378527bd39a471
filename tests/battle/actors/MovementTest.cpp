/*
 * Moves actors by direction, push, charge, drag, warp and broadcast position, and checks where
 * they end and whether they may act again. The fixture places Ann between a wall and a fence and
 * records how each announced push ended, in order, in Stops. Derived fixtures run the same arena
 * as client or standalone. A server or standalone arena ends pushes by itself, while a client
 * waits for StopPush. Time passes only through Step and Run, so positions can be worked out from
 * speed and duration.
 */
#include "../ArenaTest.h"
#include "engine/navigation/NavObstacle.h"

namespace battle {
namespace {

using testing::ElementsAre;

// Compares on the ground plane only and ignores height. It serves for positions, differences of
// positions and facing directions alike.
MATCHER_P3(IsNear, x, z, tolerance, "") {
  *result_listener << "at " << arg.x << ", " << arg.z;
  return std::hypot(arg.x - x, arg.z - z) <= tolerance;
}

// Ann stands at 50, 50. There is a wall three metres to the north and a fence three metres to the
// south.
class MovementTest : public ArenaTest {
 protected:
  explicit MovementTest(Role role = Role::Server)
      : ArenaTest({.Plays = role,
                   .Walls = {{{50, 1, 53.5f}, {10, 3, 1}},
                             {{50, 0.5f, 46.5f}, {10, 1.5f, 1}, engine::NavArea::LowObstacle}}}) {
    // Subscribing in the body is late enough for Stops to exist, as members are initialised before
    // it runs.
    Combat().OnStopPush.Add(this, [this](ActorRef, const net::StopPushBroadcast& stop) {
      Stops.push_back(stop.IsReachDestination);
    });
  }

  VornActorCharacter& Ann = AddPlain(1, 1, {.HitPoint = 100, .MovementSpeed = 3});
  std::vector<bool> Stops;
};

TEST_F(MovementTest, DirectionsWithinAStepAreAveragedAndTheLastOneHolds) {
  Ann.SmoothMove(1, 0);
  // The start is read after the first call, whose direction has no part in the average. The next
  // three add up to (2, 2), a mean of 0.667 on each axis, and a step of 0.06 metres at speed 3
  // turns that into 0.04.
  const Vector3 start = Ann.Position();
  Ann.SmoothMove(1, 0);
  Ann.SmoothMove(0, 1);
  Ann.SmoothMove(1, 1);
  Step();
  EXPECT_THAT(Ann.Position() - start, IsNear(0.04, 0.04, 0.001));
  Ann.SmoothMove(1, 0);
  Ann.SmoothMove(-1, 0);
  Run(1);
  // The last direction holds for a second: 0.04 - 3 = -2.96. The tolerance leaves room for one
  // step of 0.06.
  EXPECT_THAT(Ann.Position() - start, IsNear(-2.96, 0.04, 0.07));
  Ann.SmoothMove(0, 0);
  Step();
  EXPECT_FALSE(Ann.IsMoving);
  EXPECT_EQ(Ann.UserDetail->UserPosition->X, Ann.Position().x);
}

TEST_F(MovementTest, ACorrectionDoesNotChooseTheSideOnWhichATreeIsPassed) {
  const auto tree = engine::Object::Create("Tree");
  tree->SetPosition({60, 0, 50});
  tree->AddComponent<engine::NavObstacle>()->SetBox({}, {0.8F, 3, 0.8F});
  for (const float error : {0.0F, -0.3F, 0.3F}) {
    Ann.WarpTo({58.8F, 0, 50});
    // The heading leans slightly north, and that alone must decide the side, whether the
    // correction is 0, -0.3 or 0.3.
    Ann.SmoothMove(0.995F, 0.1F, 0, error);
    Run(0.2);
    Ann.SetErrorPosition({});
    Run(0.8);
    EXPECT_GT(Ann.Position().z, 50.5F) << error;
    // A direction holds until it is replaced, so the actor is halted before the next round starts.
    Ann.SmoothMove(0, 0);
    Step();
  }
}

TEST_F(MovementTest, APushHoldsTheActorAndEndsAtAWall) {
  // Speed 10 for 0.5 seconds would carry her 5 metres to 55, but the wall's face is at 53. Being
  // stopped by it still counts as reaching the destination.
  Ann.PushTo({0, 0, 1}, 10, 0.5f, false);
  EXPECT_FALSE(Ann.IsMoveable() || Ann.IsReady());
  Run(0.6);
  EXPECT_THAT(Ann.Position(), IsNear(50, 52.7, 0.3));
  EXPECT_TRUE(Ann.IsMoveable() && Ann.IsReady());
  EXPECT_THAT(Stops, ElementsAre(true));
}

TEST_F(MovementTest, OnlyALeapClearsAFenceAndNoneAWall) {
  const struct {
    float Heading;
    bool IsLeap;
    float EndZ;
  } cases[] = {{-1, false, 47.3f}, {-1, true, 44}, {1, true, 52.7f}};
  for (const auto& c : cases) {
    Ann.WarpTo({50, 0, 50}, {.TowardsActor = true, .KeepTargeting = true});
    // Speed 12 for half a second is 6 metres. Only the leap over the fence covers them all, ending
    // at 44; otherwise she halts about 0.3 before the face at 47 or 53.
    Ann.PushTo({0, 0, c.Heading}, 12, 0.5f, c.IsLeap);
    Run(0.6);
    EXPECT_THAT(Ann.Position(), IsNear(50, c.EndZ, 0.4));
    // A leap has to come down on walkable ground, or the next movement would have no mesh to start
    // from.
    EXPECT_TRUE(Ann.Agent()->IsOnMesh());
  }
}

TEST_F(MovementTest, AChargeStopsBeforeItsTargetOrAtItsLimit) {
  VornActorCharacter& bob = AddPlain(2, 2, {.HitPoint = 1}, {70, 0, 50});
  int arrivals = 0;
  // Bob is 20 metres away but the limit is 5, so the charge ends at 55 and counts as arrived.
  Ann.PushToTarget(&bob, 0.5f, 20, 5, false);
  Run(1);
  EXPECT_THAT(Ann.Position(), IsNear(55, 50, 0.1));
  // A limit of 0 means none. The charge ends half a metre short of Bob, with Ann's own radius
  // taken off as well: 70 - 0.5 - radius.
  Ann.PushToTarget(&bob, 0.5f, 20, 0, false);
  Ann.PushSuccessCallback = [&] { ++arrivals; };
  Run(1);
  EXPECT_THAT(Ann.Position(), IsNear(69.5 - Ann.ActorRadius(), 50, 0.05));
  EXPECT_EQ(arrivals, 1);

  // The point is some 64 metres away and the charge is given up before it gets there, the one
  // false in Stops. Its success callback has to go with it, or the short push that follows would
  // raise arrivals to 2.
  Ann.PushToTarget({5, 0, 50}, 2, false);
  Ann.PushSuccessCallback = [&] { ++arrivals; };
  Run(3.2);
  Ann.PushTo({1, 0, 0}, 1, 0.1f, false);
  Run(0.2);
  EXPECT_THAT(Stops, ElementsAre(true, true, false, true));
  EXPECT_EQ(arrivals, 1) << "a later push is no success of the one that failed";
}

TEST_F(MovementTest, ASecondPushReplacesTheFirst) {
  int ends = 0;
  Ann.PushTo({1, 0, 0}, 5, 2, false);
  Ann.AfterPushCallback = [&] { ++ends; };
  Ann.PushTo({-1, 0, 0}, 5, 1, false);
  // Replacing a push runs its after-push callback at once but announces no stop, which is why
  // Stops holds a single entry in the end.
  EXPECT_EQ(ends, 1);
  EXPECT_TRUE(Ann.IsPushing());
  // Three seconds outlast both pushes, so remains of the first would shift her from 50 - 5 * 1 =
  // 45.
  Run(3);
  EXPECT_THAT(Ann.Position(), IsNear(45, 50, 0.25));
  EXPECT_THAT(Stops, ElementsAre(true));
}

TEST_F(MovementTest, WhoeverHoldsAPushedActorEndsThePushForEverybody) {
  Ann.PushTo({1, 0, 0}, 5, 2, false);
  Run(0.1);
  Ann.SetMoveable(false);
  EXPECT_FALSE(Ann.IsPushing());
  EXPECT_THAT(Stops, ElementsAre(false));
  // The push had its own hold on her. If ending it did not release that, lifting the other hold
  // would not make her moveable.
  Ann.SetMoveable(true);
  EXPECT_TRUE(Ann.IsMoveable());
}

TEST_F(MovementTest, ADragWithoutSpeedRidesOnItsTargetWhileThatIsThere) {
  VornActorCharacter& bob = AddPlain(2, 2, {.HitPoint = 1, .MovementSpeed = 4}, {60, 0, 50});
  bob.SmoothMove(1, 0);
  // With speed 0 she is carried along at Bob's place, about x = 64 after a second. When he is
  // removed the drag has to end by itself, or she would stay held.
  Ann.DragToTarget(&bob, 0, 5, false, false);
  Run(1);
  EXPECT_THAT(Ann.Position(), IsNear(bob.Position().x, 50, 0.1));
  Remove(bob);
  Run(0.1);
  EXPECT_TRUE(Ann.IsMoveable());
}

TEST_F(MovementTest, AWarpBeyondTheGroundEndsOnIt) {
  Ann.WarpTo({120, 0, 65}, {.KeepTargeting = true});
  EXPECT_THAT(Ann.Position(), IsNear(99.7, 65, 0.3));
  // The map must file her under the cell she really reached, not the one asked for.
  EXPECT_EQ(Map().GetCellByUserID(1), Map().GetCellFromPosition(99.5f, 65));
}

class ClientMovementTest : public MovementTest {
 protected:
  ClientMovementTest() : MovementTest(Role::Client) {}
};

TEST_F(ClientMovementTest, APushLastsUntilTheServerSaysWhereItEnded) {
  // The push covers 5 * 0.2 = 1 metre and is long over after a second, yet she stays held until
  // the server's word.
  Ann.PushTo({1, 0, 0}, 5, 0.2f, false);
  Run(1);
  EXPECT_FALSE(Ann.IsMoveable());
  // The server's place wins even though it lies beyond the wall. The second stop finds no push to
  // end and is ignored.
  Ann.StopPush(true, {50, 0, 56});
  Ann.StopPush(true, {20, 0, 20});
  Step();
  EXPECT_THAT(Ann.Position(), IsNear(50, 56, 0.01));
  EXPECT_TRUE(Ann.IsMoveable());
}

TEST_F(ClientMovementTest, ABroadcastPositionIsWalkedToUnlessItIsFarOrAStopBehindAWall) {
  // The last two arguments are the direction the walker is heading in, and zeros mean a stop. The
  // 0.6 metres are walked at 0.06 a step, whereas the place almost 10 metres off is taken in one
  // step.
  Ann.SmoothMoveTo(50.6f, 50, 1, 0);
  Step();
  EXPECT_THAT(Ann.Position(), IsNear(50.06, 50, 0.01));
  Run(0.3);
  EXPECT_THAT(Ann.Position(), IsNear(50.6, 50, 0.1));
  EXPECT_THAT(Ann.Forward(), IsNear(1, 0, 0.01));
  Ann.SmoothMoveTo(60, 50, 0, 0);
  Step();
  EXPECT_THAT(Ann.Position(), IsNear(60, 50, 0.01));
  Ann.WarpTo({50, 0, 52.5f});
  // The target is 2 metres away behind the wall. While the sender is still walking Ann waits at
  // 52.5, but a stop is final, so she is put at 54.5.
  for (const auto& [direction, z] : {std::pair{1.0f, 52.5f}, {0.0f, 54.5f}}) {
    Ann.SmoothMoveTo(50, 54.5f, 0, direction);
    Run(0.5);
    EXPECT_THAT(Ann.Position(), IsNear(50, z, 0.3));
  }
}

TEST_F(ClientMovementTest, AStopEndsAWalkInADirectionAtItsPlace) {
  Ann.SmoothMove(1, 0);
  Run(0.5);
  // The place lies a metre behind her, as if the client had run ahead of the server, so she has to
  // come back to it.
  const Vector3 place = Ann.Position() - Vector3(1, 0, 0);
  Ann.SmoothMoveTo(place.x, place.z, 0, 0);
  Run(1);
  EXPECT_THAT(Ann.Position(), IsNear(place.x, place.z, 0.1));
}

TEST_F(ClientMovementTest, AWalkEndsWithTheWalkersLife) {
  Ann.SmoothMoveTo(52, 50, 1, 0);
  Run(0.06);
  const Vector3 place = Ann.Position();
  Ann.ApplyDead(nullptr);
  Run(0.5);
  EXPECT_EQ(Ann.Position(), place);

  Ann.Dynamic().IsDead = false;  // as if somebody else had got the body
  // Neither the old target at x = 52 nor the old eastward heading may return with the new life.
  Ann.SetDirection({0, 0, 1});
  Ann.SmoothMoveTo(place.x, 51, 0, 0);
  Run(0.5);
  EXPECT_THAT(Ann.Position(), IsNear(place.x, 51, 0.1));
  EXPECT_THAT(Ann.Forward(), IsNear(0, 1, 0.01));
}

class OfflineMovementTest : public MovementTest {
 protected:
  OfflineMovementTest() : MovementTest(Role::Standalone) {}
};

TEST_F(OfflineMovementTest, TheProvokedWalkRoundAWallAndAttackUntilTheProvokerFalls) {
  // The wall spans x from 45 to 55, so the straight way from z = 56 to Ann is shut.
  VornActorCharacter& fencer = AddCharacter(2, 2, {50, 0, 56});
  const auto provoke = MakeEffect(900, data::EffectKey::Provoke, 1, data::EffectType::Debuff);
  // Ann is passed as the caster below, which makes her the one to be attacked.
  provoke->RefAttribute = data::RefAttribute::Caster;
  Give(fencer, {provoke}, &Ann);
  Run(12);
  EXPECT_TRUE(Ann.GetIsDead());
  EXPECT_FALSE(fencer.Dynamic().IsProvoked);
  EXPECT_FALSE(fencer.IsMoving);
}

}  // namespace
}  // namespace battle
