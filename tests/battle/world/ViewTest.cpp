/*
 * Checks which records the server sends to which client as characters, monsters and loot come into
 * view, move and leave. Ann and Cho form one party against Bob, so a case can compare what an
 * opponent hears with the silence towards a team mate or a distant player. Await waits for an
 * expected record, and Count then reports how many have come since the last Forget, including
 * those that Await returned.
 */
#include "../Match.h"
#include "Spawning.h"

namespace battle {
namespace {

using net::DespawnBroadcast;
using net::EnterAreaBroadcast;
using net::LeaveAreaBroadcast;
using net::MoveCommandBroadcast;

class View : public testing::Test {
 protected:
  View() {
    match.RunUntil(net::MatchTimeState::MatchStart);
    float x = 10;
    // Puts them 25 units apart, at x 35, 60 and 85, so that nobody starts in an opponent's view.
    for (int32_t userId : {Ann, Bob, Cho}) match.Place(userId, x += 25, 10);
    Forget();
  }

  void Forget() {
    // Messages still under way must arrive before the clients forget, or they would be counted in
    // the test.
    match.Run(0.1);
    for (int32_t userId : {Ann, Bob, Cho}) match.Client(userId).Forget();
  }

  // Returns how many records of this type have arrived since the last Forget.
  template <class Record>
  std::size_t Count(int32_t userId) {
    match.Run(0.1);
    return match.Client(userId).Received<Record>().size();
  }

  Match match{{.Parties = {{Ann, Cho}, {Bob}}}};
  // Declared after match, because the system exists only once the match has been set up.
  VornMapSystem& map = *framework::ZarnFramework::GetSystem<VornMapSystem>();
};

TEST_F(View, OpponentsSeeEachOtherUpToTheFieldOfViewAndTeamMatesAlways) {
  match.Place(Ann, 20, 50);
  // The field of view reaches 8 units: 8.1 is outside and 8 is inside. The further step to 7 must
  // not announce Bob again.
  match.Place(Bob, 28.1F, 50);
  EXPECT_EQ(Count<EnterAreaBroadcast>(Ann), 0U);

  match.Place(Bob, 28, 50);
  match.Place(Bob, 27, 50);
  EXPECT_EQ(match.Client(Ann).Await<EnterAreaBroadcast>().UserGameDetail->Data->UserId, Bob);
  EXPECT_EQ(Count<EnterAreaBroadcast>(Ann), 1U);
  EXPECT_EQ(Count<EnterAreaBroadcast>(Bob), 1U);

  // Cho comes from about 10 to about 5 units from Ann, across the limit that counts for opponents,
  // before Ann goes far away. Team mates cause no leave record, so the single one that Ann gets is
  // for Bob.
  match.Place(Cho, 19, 40);
  match.Place(Cho, 19, 45);
  match.Place(Ann, 90, 90);
  EXPECT_EQ(match.Client(Bob).Await<LeaveAreaBroadcast>().UserId, Ann);
  EXPECT_EQ(Count<LeaveAreaBroadcast>(Ann), 1U);
  EXPECT_EQ(Count<LeaveAreaBroadcast>(Cho), 0U);
}

TEST_F(View, WhoIsAlwaysActiveStaysOnEveryClientUntilThatEnds) {
  map.AlwaysActiveUser(Ann, true);
  EXPECT_EQ(Count<EnterAreaBroadcast>(Bob), 1U);
  match.PlaceBeside(Ann, Bob);
  // Only one side loses sight here: Bob leaves Ann's view, but he keeps her because she is always
  // active.
  match.Place(Bob, 90, 90);
  EXPECT_EQ(Count<LeaveAreaBroadcast>(Bob), 0U);
  EXPECT_EQ(Count<LeaveAreaBroadcast>(Ann), 1U);

  map.AlwaysActiveUser(Ann, false);
  EXPECT_EQ(Count<LeaveAreaBroadcast>(Bob), 1U);
  EXPECT_EQ(Count<LeaveAreaBroadcast>(Cho), 0U);
}

TEST_F(View, AMonsterThatLeavesAStandingPlayerFarBehindIsDespawned) {
  match.Place(Bob, 50, 50);
  const MonsterRef monster = SpawnMonster(match, ChalkBlob, 52, 50);
  EXPECT_EQ(match.Client(Bob).Await<net::SpawnMonsterBroadcast>().SpawnMonster->MonsterUID,
            monster->UID());

  // Bob does not move, so the monster's own warp has to cause the despawn.
  monster->WarpTo({90, 0, 90});
  EXPECT_EQ(match.Client(Bob).Await<DespawnBroadcast>().Uid, monster->UID());
  EXPECT_EQ(Count<net::SpawnMonsterBroadcast>(Ann), 0U);
}

TEST_F(View, ASnapshotHoldsWhatIsNearAndWhatIsSeenFromEverywhere) {
  match.Place(Bob, 50, 50);
  // At 8 units the first locker is just near enough, the second at 8.1 is not, and the third
  // counts from anywhere. That makes two items for Bob.
  const int32_t near = Spawn(match, ObjectType::Reward, Locker, 58, 50)->UID;
  Spawn(match, ObjectType::Reward, Locker, 58.1F, 50);
  const int32_t far = Spawn(match, ObjectType::Reward, Locker, 90, 90, true)->UID;

  const auto snapshotFor = [&](int32_t userId) {
    map.ActiveCellRequest(match.Actor(userId), data::UserCache()->UserAddress.at(userId));
    return match.Client(userId).Await<net::SendActiveCellsResponse>();
  };
  const auto snapshot = snapshotFor(Bob);
  ASSERT_EQ(snapshot.UserGameDetailList.Count(), 1);
  EXPECT_EQ(snapshot.UserGameDetailList[0]->Data->UserId, Bob);
  ASSERT_EQ(snapshot.SpawnResponse->ItemList.Count(), 2);
  EXPECT_EQ(snapshot.SpawnResponse->ItemList[0]->UID, near);
  EXPECT_EQ(snapshot.SpawnResponse->ItemList[1]->UID, far);
  EXPECT_EQ(snapshotFor(Ann).UserGameDetailList.Count(), 2) << "and the team mate";
}

TEST_F(View, AChangeOfActiveCellsIsToldToTheOpponentsInThem) {
  const std::vector cells = {map.GetCellByUserID(Bob)->UID, map.GetCellByUserID(Cho)->UID};
  // The second call passes the same cells and must stay silent. The empty list further down takes
  // Ann out of them again, and Cho hears nothing although her cell is among them.
  for (int call = 0; call < 2; ++call) map.UpdateEnterAndLeaveArea(Ann, cells);
  EXPECT_EQ(Count<EnterAreaBroadcast>(Bob), 1U);
  map.UpdateEnterAndLeaveArea(Ann, {});
  EXPECT_EQ(Count<LeaveAreaBroadcast>(Bob), 1U);
  EXPECT_EQ(Count<EnterAreaBroadcast>(Cho) + Count<LeaveAreaBroadcast>(Cho), 0U);
}

TEST_F(View, AWalkIsToldToThoseWhoSeeItAndEndsWithAStop) {
  match.Place(Ann, 50, 50);
  match.Place(Bob, 50, 53);
  match.Client(Bob).Move(30, 0);  // must not be faster than a direction of length 1
  match.Run(1);
  match.Client(Bob).Move(0, 0);
  match.Run(0.5);

  const Vector3 end = match.Actor(Bob).Position();
  // One second at length 1 covers MovementSpeed units; a length of 30 taken as it is would go far
  // beyond the tolerance.
  EXPECT_NEAR(end.x, 50 + match.Actor(Bob).Static().MovementSpeed, 0.2);
  const auto samples = match.Client(Ann).Received<MoveCommandBroadcast>();
  // The walk gives about ten samples in its second, and the stop adds one more.
  ASSERT_NEAR(double(samples.size()), 11, 2);
  EXPECT_FALSE(samples.front().IsServerForceMove);
  EXPECT_TRUE(samples.back().IsServerForceMove);
  EXPECT_EQ(samples.back().Direction->ToVector2(), engine::Vector2::Zero);
  EXPECT_NEAR(samples.back().UserPosition->X, end.x, 0.011);
  EXPECT_EQ(Count<MoveCommandBroadcast>(Cho), 0U);
}

TEST_F(View, AStunStopsNewDirectionsButNotAStop) {
  match.Client(Bob).Move(0, 1);
  match.Run(0.2);
  match.Actor(Bob).Dynamic().IsStun = true;
  const Vector3 stunnedAt = match.Actor(Bob).Position();
  // The stop is accepted during the stun and the direction after it is dropped. Both are sent
  // before Forget, so that the count below covers just the later stop.
  match.Client(Bob).Move(0, 0);
  match.Client(Bob).Move(1, 0);
  match.Run(0.2);
  match.Client(Bob).Forget();
  match.Client(Bob).Move(0, 0);
  match.Run(0.1);
  EXPECT_EQ(Count<MoveCommandBroadcast>(Bob), 1U) << "his phone must know where he stands";

  match.Actor(Bob).Dynamic().IsStun = false;
  // If the stop had been ignored, Bob would walk on now that the stun is over.
  match.Run(0.5);
  EXPECT_NEAR(Distance(match.Actor(Bob).Position(), stunnedAt), 0, 0.01);
}

}  // namespace
}  // namespace battle
