/*
 * Checks the state behind skills without a client: cooldowns and charges, the steps of a button,
 * enhancements by other skills, and card skills that fire by themselves. Most tests build small
 * skill rows, let simulated time pass with Step or Run, and then read the state or count hits.
 * Several repeat an action on purpose, because enhanced values must be worked out afresh from rows
 * that stay unchanged.
 */
#include "SkillTest.h"
#include "battle/skills/data/Enhancement.h"
#include "net/protocol/gameplay/SkillRecords.h"

namespace battle {
namespace {

using data::ButtonActivationType;
using data::SkillConditionType;
using data::SkillType;
using net::EquipmentSubType;
using SkillState = SkillTest;

TEST(Cooldown, IsRoundedToHundredthsWithHalvesToEven) {
  const struct {
    // The percentage applies to the base, and the value is then added in seconds. The halves 0.125
    // and 0.375 go to the even hundredths 0.12 and 0.38. A result below zero becomes 0, and a
    // skill without a cooldown does not get one from the value.
    float Base, Percentage, Value, Expected;
  } cases[] = {{0.5f, -50, 0, 0.25f}, {0.125f, 0, 0, 0.12f}, {0.375f, 0, 0, 0.38f},
               {2, 0, -0.5f, 1.5f},   {1, -100, -1, 0},      {0, 0, 3, 0}};
  for (const auto& c : cases) {
    EXPECT_FLOAT_EQ(ModifiedCooldown(c.Base, c.Percentage, c.Value), c.Expected) << c.Base;
  }
}

TEST_F(SkillState, ChargesComeBackOneAtATimeAndKeepTheirProgress) {
  VornActorSkill& skills = Ann.ActorSkill();
  // Starts with none of 3 charges and gains one every 2 seconds. After 5 seconds there are two,
  // and the third has 1 second to go.
  skills.CreateUseSkillData(77, 0, 3, false, 2);
  Step(5);
  EXPECT_EQ(skills.CalculateSkillAmmo(77), 2);
  EXPECT_FLOAT_EQ(skills.GetCurrentCooldown(77), 1);
  // The 1.5 seconds are added to the 1 that is left. The third charge is therefore still missing
  // after 2 seconds and there after 2.6.
  skills.UpdateCurrentSkillCooldown(77, 1.5f);
  Step(2);
  EXPECT_EQ(skills.CalculateSkillAmmo(77), 2);
  Step(0.6);
  EXPECT_EQ(skills.CalculateSkillAmmo(77), 3);
  EXPECT_EQ(skills.GetCurrentCooldown(77), 0);
}

TEST_F(SkillState, AllStepsOfAChargeButtonWaitEquallyLong) {
  VornActorSkill& skills = Ann.ActorSkill();
  for (const int32_t step : {1, 2}) {
    data::Skill skill;
    skill.Id = 70 + step;
    skill.Sequence = 9;
    skill.ComboSequence = step;
    skill.ActivateType = ButtonActivationType::Charge;
    skills.AddComboStep(skill);
    skills.CreateUseSkillData(skill.Id, 1, 1, false, 5);
  }
  // Only the second step is used, but both share button 9, so both wait 5 + 2 = 7 seconds.
  skills.SpendCharge(9, 72, 5, 2);
  EXPECT_EQ(skills.SecondsUntilReady(71), 7);
  EXPECT_EQ(skills.SecondsUntilReady(72), 7);
}

TEST_F(SkillState, AUseSpendsItsChargeOnlyWhenTheCastTimeIsOver) {
  const TestSkill skill = NewSkill();
  skill.Row.Sequence = 2;
  skill.Level.CastTime = 1;
  VornActorSkill& skills = Ann.ActorSkill();
  // The interrupted round comes first. It must leave the charge unspent, or the second round would
  // fail its opening check.
  for (const bool isInterrupted : {true, false}) {
    ASSERT_TRUE(skills.CheckReadyUseSkill(skill.Row.Id, skill.Level, false));
    // The test itself spends the charge when the skill reports its cooldown, which shows whether
    // and when that report comes.
    skills.OnSetCooldown = [&] { skills.SpendCharge(2, skill.Row.Id, 5, 0); };
    Cast(skill, &Bob);
    Run(0.3);
    EXPECT_TRUE(skills.IsCasting());
    if (isInterrupted) skills.StopCasting();
    // At 0.7 of the 1 second Ann is still busy, even if the cast was stopped. At 1.2 she is ready
    // in both rounds.
    Run(0.4);
    EXPECT_FALSE(Ann.IsReady());
    Run(0.5);
    EXPECT_TRUE(Ann.IsReady());
    EXPECT_EQ(Hits(Bob), isInterrupted ? 0 : 1);
    EXPECT_EQ(skills.CheckReadyUseSkill(skill.Row.Id, skill.Level, false), isInterrupted);
  }
  // With this switch on, the skill counts as ready although its charge was spent just before.
  Combat().IsZeroCooldown = true;
  EXPECT_TRUE(skills.CheckReadyUseSkill(skill.Row.Id, skill.Level, false));
}

TEST(Interruption, ReleasesTheButtonOfTheSkillThatIsCast) {
  Duel duel({.Plays = Role::Standalone});
  const TestSkill first = duel.NewSkill(), next = duel.NewSkill();
  first.Row.Sequence = 2;
  // The cast time belongs to the next skill, which has button 3, while the button that was pressed
  // and frozen is 2. Stopping must release button 2.
  first.Row.RefValue = next.Row.Id;
  next.Row.Sequence = 3;
  next.Level.CastTime = 1;
  std::map<int, bool> frozen;
  VornActorSkill& skills = duel.Ann.ActorSkill();
  skills.OnSetButtonFreeze = [&](uint8_t button, bool isFrozen) { frozen[button] = isFrozen; };
  duel.Cast(first, &duel.Bob);
  ASSERT_TRUE(frozen[2]);
  skills.StopCasting();
  EXPECT_FALSE(frozen[2]);
}

TEST_F(SkillState, ButtonsWalkThroughTheirSteps) {
  Combos combos;
  for (const auto type : {ButtonActivationType::Repeat, ButtonActivationType::Charge}) {
    for (int32_t step = 1; step <= 3; ++step) {
      data::Skill skill;
      skill.Id = skill.ComboSequence = step;
      // The type serves as the number of the button, so each kind of button has its own three
      // steps.
      skill.Sequence = int32_t(type);
      skill.ActivateType = type;
      skill.DurationTime = float(step);
      combos.AddComboStep(skill);
    }
  }
  const auto repeat = int32_t(ButtonActivationType::Repeat),
             charge = int32_t(ButtonActivationType::Charge);
  // Moves the start of the step into the past instead of letting time pass, then asks which step
  // the button has now.
  const auto stepAfter = [&](int32_t button, double seconds) {
    combos.SetComboActiveTime(button, engine::Time::Now() - seconds);
    combos.CheckComboActiveTime(button);
    return combos.GetSkillSequence(button).ComboSequence;
  };
  // Each use moves a repeat button on by one step, and after the third it begins again at the
  // first.
  for (const int32_t next : {2, 3, 1, 2}) {
    combos.CheckNextComboSequence(repeat);
    EXPECT_EQ(stepAfter(repeat, 0.5), next);
  }
  // The second step stays open for 2 seconds, so after 2.1 the button falls back to the first.
  EXPECT_EQ(stepAfter(repeat, 2.1), 1);

  // A charge button moves on with the time it is held. The limits count from the press and are not
  // added up: 2.5 seconds are past the 2 of the second step, so the third is reached.
  for (const auto& [seconds, step] : {std::pair(0.9, 1), {1.5, 2}, {1.9, 2}, {2.5, 3}, {9.0, 3}}) {
    EXPECT_EQ(stepAfter(charge, seconds), step);
  }
  combos.CheckNextComboSequence(charge);
  EXPECT_EQ(stepAfter(charge, 0), 1);
  EXPECT_EQ(stepAfter(charge, 2.5), 3) << "The server asks only when the button is released.";
  // After the release, passing time alone must not move the button on.
  combos.CheckNextComboSequence(charge);
  Step(5);
  combos.CheckComboActiveTime(charge);
  EXPECT_EQ(combos.GetSkillSequence(charge).ComboSequence, 1) << "Nobody holds the button.";
}

TEST_F(SkillState, AnAuraThatRestartsWithTheLevelEndsNoInvisibility) {
  constexpr int32_t handBell = 114, chalkDust = 1009;
  Ann.EquipEquipment(handBell);
  Combat().ApplyItem(chalkDust, &Ann, {}, 0);
  Step();
  // The new level starts the aura of the equipment again. This must not count as an act that makes
  // Ann visible.
  Combat().PerformLevelUp(&Ann, 2);
  Step();
  EXPECT_TRUE(Ann.Dynamic().IsInvisibility);
}

TEST_F(SkillState, AChargedShotGrowsWithTheTimeThatItWasHeld) {
  const TestSkill skill = NewSkill();
  skill.Level.TrueDamage = 0;
  skill.Level.PhysicalAttack = 10;
  skill.Level.SkillEffects.Add(NewEffect(EffectKey::PATK, 100, 2));
  KindOf(skill.Level.SkillEffects[0]).Type = EffectType::Charge;
  VornActorSkill& skills = Ann.ActorSkill();
  // The effect adds up to 100 and is full after 2 seconds. One second gives half of it, 10 + 50 =
  // 60, and five seconds give no more than the full 110.
  for (const auto& [seconds, attack] : {std::pair(0.0, 10), {1.0, 60}, {5.0, 110}}) {
    skills.StartChargingSkill(skill.Row.Id);
    Step(seconds);
    // Cancelling a different skill must leave this charge running.
    skills.CancelChargingSkill(skill.Row.Id + 1);
    const auto ratio =
        VornSkillManager::GetChargeRatio(Ann, *EnhanceEffectEnhance(skill.Level, Ann));
    skills.UseSkill(&Bob, EquipmentSubType::None, skill.Row.Id, 1, {}, ratio);
    EXPECT_EQ(skills.CurrentSkillLevelData()->PhysicalAttack, attack);
  }
  // The bonus went into a copy. The shared row must keep its value, or each shot would start from
  // the one before.
  EXPECT_EQ(skill.Level.PhysicalAttack, 10);
}

TEST_F(SkillState, EffectValuesFollowTheirReference) {
  Ann.Static().MaxHitPoint = 500;
  Ann.Dynamic().HitPoint = 400;
  Ann.UserDetail->Inventory->Currency = 30;
  // The value of 10 is applied to different bases: 10% of 200 is 20, of the 500 maximum 100, of
  // the current 400 health 40, and of the 100 lost 10. Counted by money it is 30 times 10. A price
  // of 30 can just be paid and gives the full 10, but at 31 the effect is worth 0, as it is while
  // Ann is visible.
  const struct {
    RefAttribute Attribute;
    EffectValueType Type;
    float Cost, Expected;
  } cases[] = {{RefAttribute::None, EffectValueType::Percent, 0, 20},
               {RefAttribute::MaxHP, EffectValueType::Percent, 0, 100},
               {RefAttribute::CurrentHP, EffectValueType::Point, 0, 40},
               {RefAttribute::EveryHPLossFromMaxHP, EffectValueType::Point, 0, 10},
               {RefAttribute::MoneyCount, EffectValueType::Point, 0, 300},
               {RefAttribute::Money, EffectValueType::Point, 30, 10},
               {RefAttribute::Money, EffectValueType::Point, 31, 0},
               {RefAttribute::Invisibility, EffectValueType::Point, 0, 0}};
  for (const auto& c : cases) {
    data::SkillEffect effect;
    effect.Target = TargetType::Self;
    effect.RefAttribute = c.Attribute;
    effect.EffectValueType = c.Type;
    effect.RefValue = c.Cost;
    EXPECT_FLOAT_EQ(EffectValueCalculate(200, 10, effect, &Ann, nullptr), c.Expected)
        << engine::EnumText(c.Attribute);
  }
}

TEST_F(SkillState, ALongerReachIsPaidOnce) {
  const TestSkill skill = NewSkill();
  const auto reach = NewEffect(EffectKey::AttackRange, 2, 0, RefAttribute::Money);
  KindOf(reach).Type = EffectType::Enhance;
  reach->RefValue = 30;
  skill.Level.SkillEffects.Add(reach);
  Ann.UserDetail->Inventory->Currency = 100;
  // Adds up all changes of money, so a second payment during the same cast would show as -60.
  int32_t change = 0;
  VornSkillManager::I().OnGeneratePickUpItemRequest.Add(
      this, [&](Shared<net::SlotData> money, int32_t) { change += money->Quantity; });
  Cast(skill, &Bob);
  EXPECT_EQ(change, -30);
}

TEST_F(SkillState, EnhancementsCountOnceHoweverOftenTheSkillIsUsed) {
  const TestSkill used = NewSkill(), passive = NewSkill(), step = NewSkill();
  passive.Row.Type = SkillType::Passive;
  step.Row.Sequence = 9;
  step.Row.HitDelay = 0.5f;
  const auto slow = NewEffect(EffectKey::MSPD, -1, 1);
  // Ann holds the skill together with its two enhancers, one passive and one that is a step of a
  // button. Each gives 10 true damage and the same slowing effect.
  SkillLevels held{{VornSkillManager::GetSkillData(used.Row.Id), 1}};
  for (const TestSkill& enhancer : {passive, step}) {
    enhancer.Row.SkillEnhances.Add(engine::New<data::SkillEnhance>());
    enhancer.Row.SkillEnhances[0]->SkillEnhanceId = used.Row.Id;
    enhancer.Level.SkillEffects.Add(slow);
    held.emplace_back(VornSkillManager::GetSkillData(enhancer.Row.Id), 1);
  }
  VornActorSkill& skills = Ann.ActorSkill();
  skills.AddEquipmentSkill(EquipmentSubType::Weapon, held);
  skills.AddComboStep(step.Row);
  // Repeats both the enhancing and the use. The damage must stay at 10 + 10 + 10 = 30 and the
  // effect at twice -1. If enhancements were added to rows already enhanced, these numbers would
  // grow with each round.
  for (int use = 0; use < 3; ++use) {
    skills.EnhanceEquipmentSkills();
    skills.UseSkill(&Bob, EquipmentSubType::Weapon, used.Row.Id, 1, {});
    skills.UseSkill(&Bob, EquipmentSubType::Weapon, used.Row.Id, 1, {});
    EXPECT_EQ(skills.CurrentSkillData()->HitDelay, 0.5f);
    EXPECT_EQ(skills.CurrentSkillLevelData()->TrueDamage, 30);
    EXPECT_EQ(skills.CurrentSkillLevelData()->SkillEffects[0]->EffectValue, -2);
  }
  // Both enhancers share this one effect row, so merging them must not write into it.
  EXPECT_EQ(slow->EffectValue, -1);
}

TEST_F(SkillState, APassiveAppliesOnceWhileItsEquipmentIsWorn) {
  const TestSkill passive = NewSkill();
  passive.Row.Type = SkillType::Passive;
  const auto immunity = NewEffect(EffectKey::Immunity, 40, -1, RefAttribute::Stun);
  immunity->Target = TargetType::Self;
  passive.Level.SkillEffects.Add(immunity);
  VornActorSkill& skills = Ann.ActorSkill();
  skills.AddEquipmentSkill(EquipmentSubType::Accessory,
                           {{VornSkillManager::GetSkillData(passive.Row.Id), 1}});
  Step();
  // Enhancing again must not apply the passive a second time: the immunity stays at 40 and does
  // not become 80.
  skills.EnhanceEquipmentSkills();
  skills.EnhanceEquipmentSkills();
  Step();
  EXPECT_EQ(Count(Ann, immunity), 1);
  EXPECT_EQ(Ann.ActorStatusEffect().GetImmunityValue(EffectImmunityType::Stun), 40);

  skills.RemoveEquipmentSkill(EquipmentSubType::Accessory);
  skills.EnhanceEquipmentSkills();
  Step();
  EXPECT_EQ(Ann.ActorStatusEffect().GetImmunityValue(EffectImmunityType::Stun), 0);
}

TEST_F(SkillState, EquipmentImprovesSkillsOnlyWhileItIsWorn) {
  const TestSkill passive = NewSkill();
  passive.Row.Type = SkillType::Passive;
  passive.Row.SkillEnhances.Add(engine::New<data::SkillEnhance>());
  VornActorSkill& skills = Ann.ActorSkill();
  // The charm's passive improves whatever skill Ann has on button 1.
  passive.Row.SkillEnhances[0]->SkillEnhanceId = skills.GetSkillSequence(1).SkillId;
  const auto charm = Put<data::Equipment>(9001), ribbon = Put<data::Equipment>(9002);
  charm->SubType = ribbon->SubType = EquipmentSubType::Accessory;
  charm->Skills = {VornSkillManager::GetSkillData(passive.Row.Id)};
  const auto improvement = [&] {
    return skills.GetSkillDataFullEnhanceBySequence(1).Level->TrueDamage;
  };
  // Equipment can go in two ways: by being taken off, or by another piece of the same type taking
  // its place. The improvement must end with both.
  const std::function<void()> waysToTakeItOff[] = {[&] { Ann.UnequipEquipment(charm->Id); },
                                                   [&] { Ann.EquipEquipment(ribbon->Id); }};
  for (const auto& takeOff : waysToTakeItOff) {
    Ann.EquipEquipment(charm->Id);
    EXPECT_EQ(improvement(), 10);
    takeOff();
    Step();
    EXPECT_EQ(improvement(), 0);
  }
}

// Adds a helper that gives a character a card skill with one condition. The meaning of the minimum
// and maximum depends on the type of the condition.
struct AutoCast : SkillTest {
  void Register(VornActorBase& owner, const TestSkill& skill, SkillConditionType type, float min,
                float max, float refresh) {
    const auto condition = engine::New<data::SkillCondition>();
    condition->ConditionType = type;
    condition->MinValue = min;
    condition->MaxValue = max;
    condition->RefreshTime = refresh;
    skill.Level.SkillConditionList = {condition};
    owner.ActorSkill().AddCardSkill(net::EquipmentPart::Chest,
                                    {{VornSkillManager::GetSkillData(skill.Row.Id), 1}});
  }
};

TEST_F(AutoCast, APassiveIsOnWhileItsConditionHolds) {
  const TestSkill skill = NewSkill();
  skill.Row.Type = SkillType::Passive;
  const auto guard = NewEffect(EffectKey::PDEF, 5, -1);
  guard->Target = TargetType::Self;
  skill.Level.SkillEffects.Add(guard);
  Ann.ActorStatistics().SetBaseStatistics(net::EquipmentSubType::Weapon, {.HitPoint = 1000});
  // The refresh time is shorter than the 0.1 seconds of each round, so the condition is looked at
  // again every time. The upper limit belongs to the range: at exactly 30% the passive is on.
  Register(Ann, skill, SkillConditionType::Hp, 0, 30, 0.05f);
  for (const auto& [percent, count] : {std::pair(50, 0), {20, 1}, {30, 1}, {60, 0}, {10, 1}}) {
    Ann.Dynamic().HitPoint = Ann.Static().HitPoint * percent / 100;
    Run(0.1);
    EXPECT_EQ(Count(Ann, guard), count) << percent;
  }
  // Removing the cards ends the status at once, without another step, even though 10% health still
  // meets the condition.
  Ann.ActorSkill().RemoveAllCardSkill();
  EXPECT_EQ(Count(Ann, guard), 0);
}

TEST_F(AutoCast, AnActiveSkillFiresOnceInEachRefreshTime) {
  const TestSkill skill = NewSkill(SkillObjectType::Attack, AreaType::Circle);
  skill.Level.AreaRadius = 5;
  // Needs 1.5 seconds of idling and then 1 second between uses. Nothing has happened at 1.4, and
  // by 3.8 the skill has fired at about 1.5, 2.5 and 3.5.
  Register(Ann, skill, SkillConditionType::Idle, 1.5f, 0, 1);
  Run(1.4);
  EXPECT_EQ(Hits(Bob), 0);
  Run(2.4);
  EXPECT_EQ(Hits(Bob), 3);
}

TEST_F(AutoCast, NewEquipmentMakesNoSkillReadySooner) {
  Run(1);
  const TestSkill skill = NewSkill(SkillObjectType::Attack, AreaType::Circle);
  skill.Level.AreaRadius = 5;
  // Registers the skill three times within 0.6 seconds, less than its refresh time of 1, so only
  // the first use may hit.
  for (int piece = 0; piece < 3; ++piece) {
    Register(Ann, skill, SkillConditionType::Hp, 0, 100, 1);
    Run(0.2);
  }
  EXPECT_EQ(Hits(Bob), 1);
}

TEST_F(AutoCast, TwoSkillsThatAnswerDamageDoNotEchoForEver) {
  Register(Ann, NewSkill(), SkillConditionType::ReceiveDamage, 0, 0, -1);
  Register(Bob, NewSkill(), SkillConditionType::ReceiveDamage, 0, 0, -1);
  // The cast hits Bob, his answer hits Ann, and her answer hits Bob a second time. There the chain
  // must stop.
  Cast(NewSkill(), &Bob);
  EXPECT_EQ(Hits(Ann), 1);
  EXPECT_EQ(Hits(Bob), 2);
}

}  // namespace
}  // namespace battle
