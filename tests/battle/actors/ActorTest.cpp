/*
 * Puts actors into an arena, gives them effects, damage, pushes and deaths, advances the time with
 * Run and reads the state that results. The first fixture covers which effects enter, whom
 * monsters turn on, when summons die and what an actor forgets between two uses. The second plays
 * as Standalone and checks what one player is shown of the others. Two tests depend on the pool:
 * after Remove, the next actor of that kind must be the same object, which they assert first.
 */
#include "../ArenaTest.h"
#include "battle/skills/projectiles/ProjectileRegistry.h"

namespace battle {
namespace {

using data::EffectKey;
using data::EffectType;
using testing::AnyOf;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;

class ActorTest : public ArenaTest {
 protected:
  // A chance of 1 lets the child in whenever its parent is in, and a negative chance keeps it out.
  Shared<data::SkillEffect> MakeChild(int32_t id, int32_t parentId, float chance = 1) {
    const auto child = MakeEffect(id, EffectKey::PDEF, 1);
    child->ParentEffectId = parentId;
    child->Chance = chance;
    return child;
  }

  VornActorCharacter& Ann = AddPlain(1, 1, {.HitPoint = 100, .MovementSpeed = 3});
};

TEST_F(ActorTest, BuffsEnterFirstAndChildrenRollTheirOwnChance) {
  // Child 902 stands before its parent 901 and still enters after it. The debuff 900 comes first
  // in the list and last in the result. 903 fails its roll, and 904 stays out because its parent
  // 999 is not among the effects.
  EXPECT_THAT(Give(Ann, {MakeEffect(900, EffectKey::MSPD, -1, EffectType::Debuff),
                         MakeChild(902, 901), MakeChild(903, 901, -1),
                         MakeEffect(901, EffectKey::PATK, 1), MakeChild(904, 999)}),
              ElementsAre(901, 902, 900));
}

TEST_F(ActorTest, ARandomEffectStandsForSomeOfItsChildren) {
  EXPECT_THAT(
      Give(Ann, {MakeEffect(900, EffectKey::Random, 1), MakeChild(901, 900), MakeChild(902, 900)}),
      ElementsAre(AnyOf(901, 902)));
}

TEST_F(ActorTest, AParentThatTheCasterHasActivatedLetsAllLaterChildrenIn) {
  Ann.ActorSkill().ParentSkillEffectActivatedList = {800};
  // The order counts here. 901 is refused because its parent 801 is not active. 902 enters through
  // 800, and from then on even 903 enters, although it has the same parent as 901.
  EXPECT_THAT(Give(Ann, {MakeChild(901, 801), MakeChild(902, 800), MakeChild(903, 801)}),
              ElementsAre(902, 903));
}

TEST_F(ActorTest, AnEffectWithoutARowIsSkippedAndLogged) {
  const auto broken = MakeEffect(900, EffectKey::PATK, 1);
  broken->EffectId = 12345;
  EXPECT_THAT(Give(Ann, {broken, MakeEffect(901, EffectKey::PATK, 1)}), ElementsAre(901));
  Give(Ann, {broken});
  // Two attempts with the broken effect leave one logged problem. The exchange also empties the
  // list, so the expected problem does not stay in it.
  EXPECT_THAT(std::exchange(Problems, {}), ElementsAre(testing::HasSubstr("12345")));
}

TEST_F(ActorTest, AMonsterTurnsOnItsFirstAttackerUntilTheLockRunsOut) {
  VornActorMonster& blob = AddMonster(7, {80, 0, 80});
  // The summon gets number 1 on purpose, the same as Ann's. A lookup by number alone would confuse
  // the two.
  VornActorMonster& summon = AddMonster(1, {50, 0, 51});
  summon.SetAssistActor(&Ann);
  blob.ResetState();
  Hurt(blob, 1, &summon);
  EXPECT_EQ(blob.GetTargetActor(), &Ann);
  summon.SetAssistActor(nullptr);
  Hurt(blob, 1, &summon);
  EXPECT_EQ(blob.GetTargetActor(), &Ann) << "a monster with Ann's number is somebody else";
  Run(data::GameConfigModel::I().MonsterLockTargetTime + 0.1);
  EXPECT_FALSE(blob.IsLockTarget());
}

TEST_F(ActorTest, ASummonDiesOnceWithItsTimeOrItsSummoner) {
  int deaths = 0;
  // Ann's own death also raises this event, so the sum counts monsters alone.
  Combat().OnActorDead.Add(this, [&](ActorRef victim, ActorRef) { deaths += victim->IsMonster(); });
  for (const int32_t uid : {1, 2}) {
    VornActorMonster& summon = AddMonster(uid, {50, 0, 51});
    summon.SetAssistActor(&Ann);
    // The first summon lives for five seconds. The second has a duration of 0, which sets no
    // limit, so it stays until Ann falls.
    summon.SetDuration(uid == 1 ? 5 : 0);
  }
  Run(4.9);
  EXPECT_EQ(deaths, 0);
  Run(0.2);
  EXPECT_EQ(deaths, 1);
  Hurt(Ann, 100);
  EXPECT_EQ(deaths, 2);
}

TEST_F(ActorTest, APooledActorKeepsNothingOfACastAPushOrAStatus) {
  constexpr int32_t bow = 120;
  VornActorCharacter& archer = AddCharacter(2, 2, {50, 0, 45}, bow, 5);
  // This copy of an untouched character's statistics is the standard for the reused actor at the
  // end.
  const StaticStatistics fresh = AddCharacter(3, 3, {20, 0, 20}).Static();
  int stale = 0;
  Use(archer, 1, &Ann);
  while (ProjectileRegistry::Current().Count() == 0 && engine::Time::Now() < 2) Step();
  ASSERT_EQ(ProjectileRegistry::Current().Count(), 1);
  // The archer now has an arrow in flight and a second skill under way. The lines below add a
  // stun, a bonus, a hiding place, a push and two callbacks, so that Remove has something of each
  // kind to clear.
  Use(archer, 2, &Ann);
  Give(archer, {MakeEffect(900, EffectKey::Stun, 1), MakeEffect(901, EffectKey::PATK, 50)});
  archer.SetHidingInHidingArea(true);
  archer.PushTo({1, 0, 0}, 5, 2, false);
  archer.AfterPushCallback = [&] { ++stale; };
  archer.OnTakeDamage.Add(this, [&](auto...) { ++stale; });
  Remove(archer);

  VornActorCharacter& next = AddCharacter(4, 4, {30, 0, 30});
  ASSERT_EQ(&next, &archer) << "the pool hands out the same actor";
  // The damage would call a listener left over from the archer. The three seconds after it give an
  // old arrow, cast or push the time to show itself in Ann's hit points or in the position.
  Hurt(next, 1);
  Run(3);
  EXPECT_EQ(stale, 0);
  EXPECT_EQ(Ann.Dynamic().HitPoint, 100);
  EXPECT_TRUE(next.IsMoveable() && next.IsReady() && !next.Dynamic().IsHiding);
  EXPECT_EQ(next.Position().XZ(), engine::Vector2(30, 30));
  EXPECT_EQ(next.Static().PhysicalAttack, fresh.PhysicalAttack);
}

TEST_F(ActorTest, ASkillMissesATargetThatWentBackToItsPoolMeanwhile) {
  VornActorCharacter& archer = AddCharacter(2, 2, {20, 0, 20}, 120);
  VornActorMonster& blob = AddMonster(1, {20, 0, 25});
  Use(archer, 1, &blob);
  Run(0.1);
  Remove(blob);
  // The new monster stands to the side of the archer, while the old one stood in front. It can
  // lose hit points only if the skill still follows the reused object.
  VornActorMonster& next = AddMonster(2, {24, 0, 20});
  ASSERT_EQ(&next, &blob);
  Run(3);
  EXPECT_EQ(next.Dynamic().HitPoint, next.Static().HitPoint);
}

class ShownActorTest : public ArenaTest {
 protected:
  ShownActorTest() : ArenaTest({.Plays = Role::Standalone}) {}

  // The part hangs below the actor's object, so its activity tells whether the actor is shown.
  static engine::Object& AddPart(VornActorBase& actor) {
    return *engine::Object::Create("Part", &actor.GetObject());
  }

  VornActorCharacter& Own = AddCharacter(1, 1, {50, 0, 50});
  VornActorCharacter& Ally = AddCharacter(2, 1, {51, 0, 50});
  VornActorCharacter& Enemy = AddCharacter(3, 2, {49, 0, 50});
};

TEST_F(ShownActorTest, AHiddenEnemyVanishesUntilItLeavesTheLastBush) {
  engine::Object& body = AddPart(Enemy);
  engine::Object& spare = AddPart(Enemy);
  spare.SetActive(false);
  engine::Object& allyBody = AddPart(Ally);
  // Both enter twice and leave once, as with two overlapping bushes, so they still count as hidden
  // afterwards.
  for (const bool enters : {true, true, false}) {
    Enemy.SetHidingInHidingArea(enters);
    Ally.SetHidingInHidingArea(enters);
  }
  Enemy.PushTo({1, 0, 0}, 1, 0.1f, false);
  Run(0.3);
  EXPECT_FALSE(body.IsActive()) << "the end of a push gives nobody away";
  EXPECT_TRUE(allyBody.IsActive());
  Enemy.SetHidingInHidingArea(false);
  EXPECT_TRUE(body.IsActive());
  // The spare part was inactive before the enemy hid, so showing the enemy must not switch it on.
  EXPECT_FALSE(spare.IsActive());
}

TEST_F(ShownActorTest, OnlyKnockedDownTeamMatesInReachAreOfferedForRescue) {
  const auto& offered = data::UserCache()->ActorOnIncapacitatedList;
  Own.ApplyIncapacitated(false);
  Hurt(Ally, 100'000);
  Hurt(Enemy, 100'000);
  Run(0.1);
  ASSERT_THAT(offered, ElementsAre(&Ally));
  // This puts 11 metres between the player and the ally at x = 51. The way back below leaves one
  // metre.
  Own.WarpTo({40, 0, 50}, {.TowardsActor = true, .KeepTargeting = true});
  Run(0.1);
  EXPECT_THAT(offered, IsEmpty());
  Own.WarpTo({50, 0, 50}, {.TowardsActor = true, .KeepTargeting = true});
  Run(0.1);
  EXPECT_THAT(offered, SizeIs(1));
  Ally.ApplyRescue(&Own, 0);
  EXPECT_THAT(offered, IsEmpty());
  EXPECT_EQ(Ally.Dynamic().HitPoint, data::GameConfigModel::I().ReviveHP);
}

}  // namespace
}  // namespace battle
