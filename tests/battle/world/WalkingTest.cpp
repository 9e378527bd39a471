/*
 * Checks how a client brings the walking it shows into line with the positions that the server
 * reports, and which directions its steering sends. One test runs a phone beside a server match
 * over a line with delay and loss and measures every frame. Others hand made-up reports straight
 * to MoveReplay, or call Steering and look at the sent directions, the callback and the place
 * reached. Checks made before the next Run see only the immediate effect of a report.
 */
#include "Phone.h"
#include "battle/client/replay/MoveReplay.h"

namespace battle {
namespace {

using engine::Vector2;

// Simulates a thumb that changes its direction about once a second and sometimes lets go.
class Thumb {
 public:
  explicit Thumb(int32_t seed) : m_Random(seed) {}

  // m_Frames starts at 0, so the first call chooses at once. A draw of 10 keeps the direction for
  // ten calls, this one included, and the eleventh chooses again.
  Vector2 Direction(Vector2 position) {
    if (--m_Frames > 0) return m_Direction;
    m_Frames = m_Random.NextInt(10, 90);
    // Steers back towards the middle of the floor.
    const Vector2 inwards = (Vector2(50, 50) - position) / 12;
    // At (62, 50) the inward pull is (-1, 0) and it grows with the distance, which keeps the
    // random walk around the middle.
    m_Direction = m_Random.NextFloat() < 0.2F ? Vector2::Zero
                                              : (m_Random.NextInDisc() + inwards).Normalized();
    return m_Direction;
  }

 private:
  engine::Random m_Random;
  Vector2 m_Direction;
  int m_Frames = 0;
};

TEST(WalkingOnline, DelayAndLossNeitherPullTheOwnCharacterBackNorMakeOthersJump) {
  Match match({.Parties = {{Ann, Bob}, {Cho}}});
  match.RunUntil(net::MatchTimeState::MatchStart);
  match.Place(Ann, 50, 50);
  match.Place(Bob, 48, 50);
  match.Place(Cho, 1, 1);
  data::GameConfigModel::I().BehaviorIdleTime1 = 1000;
  Phone phone(match, Ann);
  framework::ZarnFramework::GetSystem<VornMapSystem>()->ActiveCellRequest(
      match.Actor(Ann), data::UserCache()->UserAddress.at(Ann));
  match.Run(0.2);
  // Looked up inside the phone, this is Ann's picture of Bob, while match.Actor(Bob) is the
  // server's.
  const CharacterRef bob = phone.Do([] { return FindCharacter(Bob); });
  match.Network.Weather = {.Delay = 0.1, .Jitter = 0.02, .Loss = 0.05};

  Thumb annsThumb(1);
  Thumb bobsThumb(2);
  Vector2 steered;
  Vector2 bobSteered;
  // Captures steered by reference, so the loop turns the stick by changing the variable.
  phone.OnFrame = [&] { Steering().Navigate(steered, false); };
  const float step = phone.Own().Static().MovementSpeed * float(Match::Frame);
  int pullsBack = 0, warps = 0, jumpsOfBob = 0, framesHeld = 0;
  double correction = 0;
  for (int frame = 0; frame < 6000; ++frame) {
    const Vector2 from = phone.Own().Position().XZ();
    const Vector2 bobFrom = bob->Position().XZ();
    const Vector2 before = std::exchange(steered, annsThumb.Direction(from));
    const Vector2 bobs = bobsThumb.Direction(match.Actor(Bob).Position().XZ());
    if (std::exchange(bobSteered, bobs) != bobs) match.Client(Bob).Move(bobs.x, bobs.y);
    match.Step();

    const Vector2 moved = phone.Own().Position().XZ() - from;
    warps += moved.Length() > 3 * step;
    jumpsOfBob += Distance(bob->Position().XZ(), bobFrom) > 3 * step;
    // Frames at rest or with a fresh direction are left out, because their movement need not match
    // the stick.
    if (steered == Vector2::Zero || steered != before) continue;
    ++framesHeld;
    pullsBack += Dot(moved, steered) <= 0;
    // Measured in steps: a frame that covers 0.9 of a step straight ahead adds 0.1.
    correction += Distance(moved, steered * step) / step;
  }
  std::printf(
      "In 2 minutes: %d pulls back, %d warps, corrections %.1f %% of the way, %d jumps of the "
      "other\n",
      pullsBack, warps, 100 * correction / framesHeld, jumpsOfBob);
  EXPECT_EQ(pullsBack, 0);
  EXPECT_EQ(warps, 0);
  EXPECT_EQ(jumpsOfBob, 0);
  EXPECT_LT(correction / framesHeld, 0.1);

  steered = {};
  match.Run(2);
  EXPECT_LT(Distance(phone.Own().Position(), match.Actor(Ann).Position()), 0.15F);
}

// The limit lies between 0.63 and 0.64: the first error leaves x at 50, the second puts it on
// 50.64 at once. Shortly after a stun even 2.4 does not warp.
TEST(WalkingOnline, ASmallErrorOfTheOwnCharacterIsWalkedOffAndALargeOneWarps) {
  // The server stuns a moment earlier, so the error may be larger after that.
  for (const auto& [error, wasStunned, x] :
       {std::tuple{0.63F, false, 50.0F}, {0.64F, false, 50.64F}, {2.4F, true, 50.0F}}) {
    Arena phone({.Plays = Role::Client, .MoreServices = {"Zarn.Vorn.Navigation.MoveReplay"}});
    data::UserCache()->IsLoggedIn = true;
    VornActorCharacter& own = phone.AddCharacter(Ann, 1, {50, 0, 50});
    own.Dynamic().IsStun = wasStunned;
    phone.Run(1);
    own.Dynamic().IsStun = false;

    const auto report = engine::New<net::MoveCommandBroadcast>();
    report->UserId = Ann;
    report->UserPosition = engine::New<net::Position>(50 + error, 50);
    report->Direction = engine::New<net::Position>(0, 1);
    framework::ZarnFramework::GetSystem<client::MoveReplay>()->OnMoveCommandBroadcast(report);
    // No frame has run since the report, so this sees a warp but no gliding.
    EXPECT_NEAR(own.Position().x, x, 0.001);
    Steering().Navigate({0, 1}, false);
    // The stick points along z only, so without a warp the movement in x is the correction.
    phone.Run(0.1);
    EXPECT_GT(own.Position().x, 50.1F);
  }
}

// The character starts 0.6 seconds of walking ahead, and each report moves on by a tenth of a
// second. At full speed it would end at 2.6 seconds with the last report at 1.9, a lead of 0.7.
// Less than 0.3 may remain.
TEST(WalkingOnline, WhoeverIsAheadByMoreThanTheRoundTripLetsTheServerCatchUp) {
  Arena phone({.Plays = Role::Client, .MoreServices = {"Zarn.Vorn.Navigation.MoveReplay"}});
  data::UserCache()->IsLoggedIn = true;
  VornActorCharacter& own = phone.AddCharacter(Ann, 1, {50, 0, 50});
  const float speed = own.Static().MovementSpeed;
  const auto report = engine::New<net::MoveCommandBroadcast>();
  report->UserId = Ann;
  report->Direction = engine::New<net::Position>(0, 1);
  Steering().Navigate({0, 1}, false);
  phone.Run(0.6);
  for (int tenths = 0; tenths < 20; ++tenths) {
    report->UserPosition = engine::New<net::Position>(50, 50 + speed * float(tenths) / 10);
    framework::ZarnFramework::GetSystem<client::MoveReplay>()->OnMoveCommandBroadcast(report);
    phone.Run(0.1);
  }
  EXPECT_LT(own.Position().z - report->UserPosition->Z, speed * 0.3F);

  // A report that has waited for a lost packet is late, but not wrong.
  const Vector3 place = own.Position();
  // This lies half a second of walking behind. No frame runs before the check, so the place must
  // be exactly the same.
  report->UserPosition = engine::New<net::Position>(50, place.z - speed / 2);
  framework::ZarnFramework::GetSystem<client::MoveReplay>()->OnMoveCommandBroadcast(report);
  EXPECT_EQ(own.Position(), place);
}

TEST(WalkingOnline, WhoeverIsHeldGlidesToThePlaceOfHisStop) {
  Arena phone({.Plays = Role::Client, .MoreServices = {"Zarn.Vorn.Navigation.MoveReplay"}});
  data::UserCache()->IsLoggedIn = true;
  phone.AddCharacter(Ann, 1, {40, 0, 50});
  VornActorCharacter& bob = phone.AddCharacter(Bob, 2, {50, 0, 50});
  const auto report = [&](float x, float direction) {
    const auto record = engine::New<net::MoveCommandBroadcast>();
    record->UserId = Bob;
    record->UserPosition = engine::New<net::Position>(x, 50);
    record->Direction = engine::New<net::Position>(direction, 0);
    record->IsServerForceMove = direction == 0;
    framework::ZarnFramework::GetSystem<client::MoveReplay>()->OnMoveCommandBroadcast(record);
    phone.Run(0.1);
    return bob.Position().x;
  };
  bob.Dynamic().IsStun = true;
  bob.SetDirection({0, 0, 1});
  EXPECT_EQ(report(51, 1), 50);
  // Unlike the report of walking before it, the stop moves him, but gradually: after a tenth of a
  // second he is between 50.1 and 50.7.
  EXPECT_GT(report(51, 0), 50.1F);
  EXPECT_LT(bob.Position().x, 50.7F);
  EXPECT_FALSE(bob.IsMoving);
  phone.Run(0.5);
  EXPECT_NEAR(bob.Position().x, 51, 0.1);
  // He has glided along x and must still look along z.
  EXPECT_NEAR(bob.Forward().z, 1, 0.001);
  bob.Dynamic().IsStun = false;
  // During a push the stop at 53 must not draw him along x.
  bob.PushTo({0, 0, 1}, 5, 1, false);
  EXPECT_LT(report(53, 0), 51.1F);
}

TEST(WalkingOnline, TheServerLeadsTheProvokedAndThenTheirThumbDoes) {
  Arena phone({.Plays = Role::Client, .MoreServices = {"Zarn.Vorn.Navigation.MoveReplay"}});
  data::UserCache()->IsLoggedIn = true;
  VornActorCharacter& own = phone.AddCharacter(Ann, 1, {50, 0, 50});
  std::vector<Vector2> sent;
  Steering().OnDirectionChanged.Add(&sent, [&](Vector2 direction) { sent.push_back(direction); });
  const auto report = engine::New<net::MoveCommandBroadcast>();
  report->UserId = Ann;
  report->IsServerForceMove = true;
  report->Direction = engine::New<net::Position>(1, 0);
  Steering().Navigate({0, 1}, false);
  own.Dynamic().IsProvoked = true;
  for (const float x : {50.3F, 50.6F, 50.9F, 51.2F, 51.5F}) {
    report->UserPosition = engine::New<net::Position>(x, 50);
    framework::ZarnFramework::GetSystem<client::MoveReplay>()->OnMoveCommandBroadcast(report);
    Steering().Navigate({0, 1}, false);
    phone.Run(0.1);
  }
  EXPECT_LT(Distance(own.Position(), {51.5F, 0, 50}), 0.5F);
  own.Dynamic().IsProvoked = false;
  Steering().Navigate({0, 1}, false);
  // One entry is from before the provocation and one from after it. The five calls between send
  // nothing, and afterwards the direction goes out again although it has not changed.
  EXPECT_EQ(sent, (std::vector<Vector2>{{0, 1}, {0, 1}}));
}

TEST(WalkingOnline, OnlyNewDirectionsAndStopsAreSent) {
  Arena phone({.Plays = Role::Client});
  phone.AddCharacter(Ann, 1, {50, 0, 50});
  std::vector<Vector2> sent;
  Steering().OnDirectionChanged.Add(&sent, [&](Vector2 direction) { sent.push_back(direction); });
  for (const Vector2 stick : {Vector2(0.3F, 0.4F), {0.3F, 0.4F}, {0, -0.1F}, {0, 0}})
    Steering().Navigate(stick, false);
  // (0.3, 0.4) has length 0.5 and is sent as (0.6, 0.8), but its repetition is not sent. The weak
  // (0, -0.1) becomes a full (0, -1), and zero is sent as the stop.
  EXPECT_EQ(sent, (std::vector<Vector2>{{0.6F, 0.8F}, {0, -1}, {0, 0}}));
}

// Puts the walker at x = 50 and the target at x = 54 with a wall at x = 52. The counter goes on
// over several starts within one test.
class AutoMove : public testing::Test {
 protected:
  // Walks to an opponent behind a wall and counts the callbacks.
  void Start(float reach, bool untilVisible) {
    Steering().NavigateByNavmesh(&own, &other.GetObject(), reach, untilVisible,
                                 [this] { ++calls; });
  }

  // Must be declared before the two characters, which are obtained from it during construction.
  Arena arena{{.Plays = Role::Standalone, .Walls = {{{52, 1, 50}, {0.5F, 3, 8}}}}};
  VornActorCharacter& own = arena.AddCharacter(Ann, 1, {50, 0, 50});
  VornActorCharacter& other = arena.AddCharacter(Bob, 2, {54, 0, 50});
  int calls = 0;
};

TEST_F(AutoMove, EndsAtOnceWithinReachUnlessTheTargetMustBeSeen) {
  // The distance is 4, so a reach of 5 is already met and the callback comes before Start returns.
  Start(5, false);
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(Steering().IsOnAutoNavigate());

  Start(5, true);
  arena.Run(5);
  EXPECT_EQ(calls, 2);
  EXPECT_GT(std::fabs(own.Position().z - 50), 3.5F);
}

TEST_F(AutoMove, FollowsATargetThatMovesAndGivesUpOneThatHides) {
  Start(1, false);
  arena.Run(0.5);
  other.WarpTo({40, 0, 40}, {.KeepTargeting = true});
  arena.Run(8);
  EXPECT_NEAR(Distance(own.Position(), other.Position()), 0.9, 0.2);

  other.WarpTo({20, 0, 40}, {.KeepTargeting = true});
  Start(1, false);
  other.SetHiding(true);
  arena.Run(0.1);
  // Giving up calls back too: one call is from the arrival, one from the hiding.
  EXPECT_EQ(calls, 2);
  EXPECT_FALSE(own.IsMoving);
}

TEST_F(AutoMove, EndsWhereTheWalkerFalls) {
  // The plus turns each lambda into a function pointer, so the list has a single element type.
  for (const auto fall : {+[](VornActorCharacter& actor) { actor.ApplyIncapacitated(true); },
                          +[](VornActorCharacter& actor) { actor.ApplyDead(nullptr); }}) {
    own.ApplyIncapacitated(false);
    Start(1, false);
    arena.Run(0.2);
    fall(own);
    arena.Run(0.1);
    EXPECT_FALSE(Steering().IsOnAutoNavigate());
    const Vector3 place = own.Position();
    arena.Run(1);
    EXPECT_EQ(own.Position(), place);
  }
}

TEST_F(AutoMove, TheJoystickCancelsItWithoutTheCallback) {
  Start(1, false);
  arena.Run(0.2);
  Steering().Navigate({-1, 0}, false);
  arena.Run(5);
  EXPECT_EQ(calls, 0);
  EXPECT_LT(own.Position().x, 45);
}

}  // namespace
}  // namespace battle
