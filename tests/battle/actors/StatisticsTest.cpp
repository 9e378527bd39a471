/*
 * Works out an actor's final numbers from base values, equipment, effects and conditional bonuses,
 * and checks regeneration and untargetable markers. Base values and effects feed a calculation
 * whose result is read from Static, while current hit points live in Dynamic. Automatic bonuses
 * are evaluated as time runs and enter that result. Bonuses tied to a hit are asked for at the
 * moment of the hit and stay out of it.
 */
#include "../ArenaTest.h"

namespace battle {
namespace {

using data::EffectKey;
using data::RefAttribute;
using data::TargetType;
using net::EffectValueType;

class StatisticsTest : public ArenaTest {
 protected:
  // Adds 10 points of physical attack under a condition whose meaning of refValue varies: a step,
  // a radius or a limit. The ids are the same on each call, so repeated calls address one bonus,
  // and one removal finds it.
  void AddBonus(RefAttribute condition, float refValue, float refreshTime = 0) {
    Numbers.AddBonusStatistic({.EffectTinkerId = 1,
                               .SkillEffectId = 1,
                               .RefAttribute = condition,
                               .EffectKey = EffectKey::PATK,
                               .ValueType = EffectValueType::Point,
                               .Value = 10,
                               .RefValue = refValue,
                               .RefreshTime = refreshTime,
                               .Chance = 1});
    Numbers.CalculateStatistics();
  }

  VornActorCharacter& Ann = AddPlain(
      1, 1, {.HitPoint = 100, .PhysicalAttack = 100, .MagicAttack = 100, .MovementSpeed = 3});
  // Has to come after Ann, since members are initialised in the order of their declaration.
  VornActorStatistics& Numbers = Ann.ActorStatistics();
};

TEST_F(StatisticsTest, PercentagesMultiplyAndPointsComeAfterThem) {
  const auto points = MakeEffect(902, EffectKey::PATK, 10);
  points->EffectValueType = EffectValueType::Point;
  Numbers.SetBaseStatistics(net::EquipmentSubType::Arm, {.MagicAttack = 100});
  Give(Ann, {MakeEffect(900, EffectKey::PATK, 10), MakeEffect(901, EffectKey::PATK, 10), points,
             MakeEffect(903, EffectKey::Cooldown, -150),
             MakeEffect(904, EffectKey::EquipmentMagicalAttack, 50)});
  // 100 * 1.1 * 1.1 = 121, plus 10 points is 131. Adding the percentages would give 130, and
  // adding the points first 133.1.
  EXPECT_FLOAT_EQ(Ann.Static().PhysicalAttack, 131);
  // The reduction of 150 is cut off at 100 percent.
  EXPECT_EQ(Ann.Static().CooldownPercentage, -100);
  // Her own 100 stay as they are and the weapon's 100 become 150.
  EXPECT_EQ(Ann.Static().MagicAttack, 250) << "only the weapon's share grows";
}

TEST_F(StatisticsTest, ANewMaximumKeepsThePercentageOfHitPointsAndNeverKills) {
  Hurt(Ann, 60);
  Give(Ann, {MakeEffect(900, EffectKey::MaxHp, 50)});
  // She had 40 of 100, and 40 percent of the new maximum of 150 is 60.
  EXPECT_EQ(Ann.Dynamic().HitPoint, 60);
  Hurt(Ann, 59);
  Give(Ann, {MakeEffect(901, EffectKey::MaxHp, -80)});
  // Both effects multiply: 100 * 1.5 * 0.2 = 30. She had 1 of 150, which would now be 0.2 of a
  // point, so the lower bound of 1 applies.
  EXPECT_EQ(Ann.Static().HitPoint, 30);
  EXPECT_EQ(Ann.Dynamic().HitPoint, 1);
}

TEST_F(StatisticsTest, CardsOfTheOwnClassTakeTheirPercentOfTheEquipmentAlone) {
  const auto inventory = Shared<net::InventoryData>::New();
  Ann.UserDetail->UserAppearance = Shared<net::UserAppearance>::New();
  Ann.UserDetail->UserAppearance->LoadoutClassId = 1;
  for (const int32_t place : {0, 1, 2}) {
    const auto card = Put<data::Equipment>(9100 + place);
    card->Type = net::EquipmentType::Card;
    card->EquipmentLevels = {Shared<data::EquipmentLevel>::New()};
    card->EquipmentLevels[0]->PhysicalAttack = 10;
    const auto slot = Shared<net::SlotData>::New(net::InventorySource::Equipment, 100 + place,
                                                 card->Id, net::ItemGroupType::Card, 1, 0.0f);
    // The inner key is the class a card is meant for. The third card is for class 4 and Ann plays
    // class 1, so it must add nothing.
    inventory->EquipmentCardDict.Set(net::EquipmentPart(100 + place), {{place == 2 ? 4 : 1, slot}});
  }
  Ann.SetAdditionalBaseStatistic(inventory);
  // The two matching cards bring 10 each on top of 100. They do not build on each other, which
  // would give 121.
  EXPECT_EQ(Ann.Static().PhysicalAttack, 120);
}

TEST_F(StatisticsTest, RegenerationWaitsForRestAndStartsOverAfterHarm) {
  Numbers.SetBaseStatistics(net::EquipmentSubType::Arm, {.HitPointRegeneration = 5.9f,
                                                         .HitPointRegenerationDelay = 2,
                                                         .HitPointRegenerationInterval = 1});
  Hurt(Ann, 50);
  Run(1.9);
  // Harm after 1.9 seconds, just before the delay of 2 is over, starts the wait again. Without
  // that she would have recovered during the next 1.9.
  Hurt(Ann, 10);
  Run(1.9);
  EXPECT_EQ(Ann.Dynamic().HitPoint, 40);
  Run(1.4);
  // By 3.3 seconds after the last harm two portions have come, at 2 and 3 seconds. Each 5.9 counts
  // as 5 whole points, so 40 becomes 50.
  EXPECT_EQ(Ann.Dynamic().HitPoint, 50);
  // Walking is no rest, so nothing is added however long it lasts.
  Ann.SmoothMove(1, 0);
  Run(4);
  EXPECT_EQ(Ann.Dynamic().HitPoint, 50);
}

TEST_F(StatisticsTest, AnAutomaticBonusFollowsItsConditionAndRecalculatesOnlyOnAChange) {
  AddBonus(RefAttribute::EveryHPLossFromMaxHP, 20);
  int calculations = 0;
  // Counting starts after AddBonus, whose own calculation must not be included.
  Ann.OnStatisticsCalculated.Add(this, [&](VornActorStatistics&) { ++calculations; });
  Hurt(Ann, 59);
  Run(1);
  // A loss of 59 percent holds two whole steps of 20, hence two times 10 points.
  EXPECT_EQ(Ann.Static().PhysicalAttack, 120);
  EXPECT_EQ(calculations, 1);
  Numbers.RemoveBonusStatistic(1, EffectKey::PATK);
  Step();
  EXPECT_EQ(Ann.Static().PhysicalAttack, 100);
}

TEST_F(StatisticsTest, AnAutomaticBonusHoldsItsValueBetweenEvaluations) {
  AddPlain(2, 2, {.HitPoint = 1}, {52, 0, 50});
  AddBonus(RefAttribute::EnemiesSurrounding, 3, 1);
  AddPlain(3, 2, {.HitPoint = 1}, {48, 0, 50});
  AddPlain(4, 2, {.HitPoint = 1}, {50, 0, 54});
  Run(0.5);
  // A calculation for another reason must not count the enemies anew before the second is over.
  Numbers.CalculateStatistics();
  EXPECT_EQ(Ann.Static().PhysicalAttack, 110);
  Run(0.6);
  // The new evaluation finds two enemies within 3 metres; the one 4 metres away is left out.
  EXPECT_EQ(Ann.Static().PhysicalAttack, 120);
}

TEST_F(StatisticsTest, StacksStopAtTheirLimit) {
  // Here the reference value is the highest number of stacks, so the third use adds nothing.
  for (int use = 0; use < 3; ++use) AddBonus(RefAttribute::SkillStack, 2);
  EXPECT_EQ(Ann.Static().PhysicalAttack, 120);
}

TEST_F(StatisticsTest, ABonusAtTheMomentOfAHitCountsOnceInItsRefreshTime) {
  VornActorMonster& blob = AddMonster(1, {50, 0, 51});
  AddBonus(RefAttribute::PVE, 0, 5);
  Run(5.1);
  // Ann is a character, so the condition fails, and asking in vain does not use the bonus up.
  EXPECT_EQ(Numbers.CheckBonusStatistic(EffectKey::PATK, ActorRef(&Ann), 100), 0);
  EXPECT_EQ(Numbers.CheckBonusStatistic(EffectKey::PATK, ActorRef(&blob), 100), 10);
  Run(4.9);
  // Only 4.9 of the 5 seconds have passed since it was granted.
  EXPECT_EQ(Numbers.CheckBonusStatistic(EffectKey::PATK, ActorRef(&blob), 100), 0);
  EXPECT_EQ(Ann.Static().PhysicalAttack, 100);
}

TEST_F(StatisticsTest, UntargetableMarkers) {
  const ActorRef ally = &AddPlain(2, 1, {});
  const ActorRef enemy = &AddPlain(3, 2, {});
  const struct {
    RefAttribute Marker;
    ActorRef Caster;
    TargetType Aim;
    bool IsUnTarget;
  } cases[] = {{RefAttribute::None, enemy, TargetType::Enemies, true},
               {RefAttribute::None, nullptr, TargetType::Enemies, false},
               {RefAttribute::Single, enemy, TargetType::Enemy, true},
               {RefAttribute::Single, enemy, TargetType::Enemies, false},
               {RefAttribute::Single, enemy, TargetType::All, true},
               {RefAttribute::Single, ally, TargetType::Enemy, false},
               {RefAttribute::AreaOfEffect, ally, TargetType::Allies, true},
               {RefAttribute::AreaOfEffect, &Ann, TargetType::Self, true}};
  for (const auto& c : cases) {
    // The id stays the same, so each marker replaces the one before. If None were still in force,
    // Single against Enemies would come out true. A missing caster is never refused.
    Numbers.AddUnTarget(1, c.Marker);
    EXPECT_EQ(Numbers.IsUnTarget(c.Caster, c.Aim), c.IsUnTarget) << &c - cases;
  }
}

}  // namespace
}  // namespace battle
