/*
 * Checks who is hidden in bushes and when a house shows its shell. Volume builds the trigger
 * boxes, tests attach a hiding area or a house to them, and Go moves a player and lets the match
 * notice it. What counts is whether a friend of the viewer shares the place.
 */
#include "../Arena.h"
#include "../Match.h"
#include "battle/world/hiding/HidingArea.h"
#include "battle/world/hiding/InsideHouseSingleTrigger.h"
#include "engine/physics/BoxCollider.h"

namespace battle {
namespace {

using engine::Object;

// Makes a trigger 6 m wide around x, so 50 covers 47 to 53. The caller adds the behaviour, or
// names a parent that has it.
Ref<Object> Volume(float x, Ref<Object> parent = nullptr) {
  const Ref<Object> object = Object::Create("Volume", parent);
  object->SetPosition({x, 0, 50});
  const auto box = object->AddComponent<engine::BoxCollider>();
  box->SetSize({6, 4, 6});
  box->SetTrigger(true);
  return object;
}

TEST(HidingMonsters, AreShownOnlyToWhoeverIsInTheirBush) {
  for (const Role role : {Role::Client, Role::Server}) {
    Arena arena({.Plays = role});
    Volume(50)->AddComponent<HidingArea>();
    const VornActorMonster& monster = arena.AddMonster(7, {50, 0, 50});
    arena.Run(0.1);
    EXPECT_TRUE(monster.Dynamic().IsHiding);
    arena.AddCharacter(Ann, 1, {51, 0, 50});
    arena.Run(0.1);
    // On a client the monster is revealed to the player beside it. The server decides for everyone
    // and keeps it hidden.
    EXPECT_EQ(monster.Dynamic().IsHiding, role == Role::Server) << "others are still outside";
  }
}

class Hiding : public testing::Test {
 protected:
  Hiding() {
    match.RunUntil(net::MatchTimeState::MatchStart);
    // Position 20 is outside all volumes used below.
    for (int32_t userId : {Ann, Bob, Cho}) Go(userId, 20);
    // On Ann's phone, Bob is an enemy.
    match.Actor(Bob).CharacterType = framework::ZarnCharacterType::Enemy;
  }

  void Go(int32_t userId, float x) {
    match.Place(userId, x, 50);
    match.Run(0.1);
  }

  bool IsHiding(int32_t userId) { return match.Actor(userId).Dynamic().IsHiding; }

  Match match{{.Parties = {{Ann, Cho}, {Bob}}}};
};

TEST_F(Hiding, AnEnemyInABushShowsOnlyWhileAFriendIsInItToo) {
  const auto bush = Volume(50)->AddComponent<HidingArea>();
  Go(Bob, 50);
  EXPECT_TRUE(IsHiding(Bob));
  Go(Ann, 51);
  EXPECT_FALSE(IsHiding(Bob));
  EXPECT_TRUE(IsHiding(Ann));
  Go(Ann, 20);
  EXPECT_TRUE(IsHiding(Bob));
  EXPECT_FALSE(IsHiding(Ann));
  Go(Ann, 51);
  match.Actor(Ann).ApplyDead(nullptr);
  EXPECT_TRUE(IsHiding(Bob)) << "the dead see nobody";

  // Bob has not moved, so switching the bush off must release whoever is inside.
  bush->GetObject().SetActive(false);
  EXPECT_FALSE(IsHiding(Bob));
}

TEST_F(Hiding, WhoLeavesOneOfTwoBushesStaysHidden) {
  const auto bush = Volume(50)->AddComponent<HidingArea>();
  Volume(54)->AddComponent<HidingArea>();
  // The bushes cover 47 to 53 and 51 to 57, so 52 lies in both and the second still hides Ann.
  Go(Ann, 52);
  bush->GetObject().SetActive(false);
  match.Run(0.1);
  EXPECT_TRUE(IsHiding(Ann));
}

TEST_F(Hiding, AHouseGetsItsShellBackWhenTheLastFriendHasLeft) {
  const Ref<Object> house = Object::Create("House");
  const Ref<Object> shell = Object::Create("Shell");
  // Two volumes belong to one house and meet at 53, so friends have to be counted across both.
  Volume(50, house);
  Volume(56, house);
  house->AddComponent<InsideHouseSingleTrigger>()->TriggerHouseObject = shell;

  Go(Bob, 50);
  // Bob counts as an enemy and does not open the house.
  EXPECT_TRUE(shell->IsActive());
  Go(Ann, 53);
  Go(Cho, 56);
  Go(Ann, 20);
  // Ann has left but Cho is still in the other volume, so the shell stays off.
  EXPECT_FALSE(shell->IsActive());
  Go(Cho, 20);
  EXPECT_TRUE(shell->IsActive());
}

}  // namespace
}  // namespace battle
