/*
 * Checks the numbers of combat, from the bare formulas to hits, heals, kills, experience and
 * revival. The fixture has one plain skill and two opponents, Ann and Bob. Cast sends the skill
 * through the combat system, while Hurt deals a fixed net damage that no defence reduces.
 * Listeners collect the broadcast hits and kills, and the tests compare these with the statistics
 * of the actors. Many expected values follow from Ann's attack of 100 against Bob's defence of
 * 150, which makes 50.
 */
#include "../ArenaTest.h"
#include "battle/actors/combat/Formulas.h"
#include "battle/actors/combat/HitRolls.h"

namespace battle {
namespace {

using data::EffectKey;
using data::TargetType;
using testing::ElementsAre;
using Cause = net::ZarnExtendedDeadByEnvironment;

// The expected values fit a factor of 150 / (150 + defence) for each kind of attack. 100 against
// 150 gives 50, and 90 magic against 75 gives 60, together 110. Penetration is a percentage of the
// defence that is ignored, so 100 leaves the full attack. A critical hit doubles the attack but
// not the true damage: 2 * 50 + 7 = 107.
TEST(Formulas, Damage) {
  // Fractions round up for each hit, so three hits of 0.4 make 3 and not 2. With a defence of -150
  // the divisor would be 0. It is held at 1, which gives 2 * 150 = 300. Huge results stop at the
  // largest integer.
  const std::pair<DamageTerms, int32_t> cases[] = {
      {{.PhysicalAttack = 100, .PhysicalDefence = 150}, 50},
      {{.PhysicalAttack = 100, .PhysicalDefence = 150, .Penetration = 100}, 100},
      {{.PhysicalAttack = 100, .MagicAttack = 90, .PhysicalDefence = 150, .MagicDefence = 75}, 110},
      {{.PhysicalAttack = 100, .PhysicalDefence = 150, .TrueDamage = 7, .IsCritical = true}, 107},
      {{.PhysicalAttack = 10.2f, .EffectDamage = 5}, 16},
      {{.PhysicalAttack = 0.4f, .HitCount = 3}, 3},
      // Extreme defence values must neither cause a division by zero nor heal.
      {{.PhysicalAttack = 2, .PhysicalDefence = -150}, 300},
      {{.PhysicalAttack = 2, .PhysicalDefence = 300, .Penetration = 400}, 300},
      {{.PhysicalAttack = 1e30f}, INT32_MAX},
  };
  for (const auto& [terms, damage] : cases) EXPECT_EQ(FinalDamage(terms), damage);
}

TEST(Formulas, HealsRoundUpAndExperienceAwayFromZero) {
  EXPECT_EQ(FinalHeal(10.1f, -50, 4, 2), 17);
  EXPECT_EQ(FinalExperience(10, 15, 0), 12);
  // 10 less 15 percent is 8.5 and becomes 9, where rounding half to even would give 8. The 14.4
  // below shows that experience does not simply round up.
  EXPECT_EQ(FinalExperience(10, -15, 0), 9);
  EXPECT_EQ(FinalExperience(10, 0, 4.4f), 14);
}

class CombatTest : public ArenaTest {
 protected:
  CombatTest() {
    Skill.Id = 77;
    Skill.TargetType = TargetType::Enemy;
    // Both hit counts are 1 and the multiplier is 1, so a cast is one hit with the caster's full
    // attack.
    Skill.HitCount = Level.HitCount = 1;
    Level.PhysicalAttackMultiplier = 1;
    Combat().OnHit.Add(this,
                       [this](ActorRef, const net::HitBroadcast& hit) { Hits.push_back(hit); });
    Combat().OnKill.Add(this, [this](const net::KillBroadcast& kill) { Kills.push_back(kill); });
  }

  void Cast(VornActorBase& caster, VornActorBase& target) {
    Combat().ApplySkill(Skill, Level, nullptr, &caster, ActorList{&target}, {});
  }
  static bool HasStatuses(VornActorBase& actor) {
    return !actor.ActorStatusEffect().Tinkers().empty();
  }

  VornActorCharacter& Ann = AddPlain(1, 1, {.HitPoint = 1000, .PhysicalAttack = 100});
  // The spare hit points are what Bob has while he is knocked down. Ann has none, so losing all
  // her hit points kills her at once.
  VornActorCharacter& Bob =
      AddPlain(2, 2, {.HitPoint = 1000, .SpareHitPoint = 300, .PhysicalDefence = 150});
  data::Skill Skill;
  data::SkillLevel Level;
  std::vector<net::HitBroadcast> Hits;
  std::vector<net::KillBroadcast> Kills;
};

// A critical hit cannot be dodged, so the first case has no misses despite a dodge of 100. A
// negative hit rate and the dodge are two separate hurdles: with -50 and 50, half of the half that
// is left gets through, and 75 percent miss.
TEST_F(CombatTest, ChancesOfNormalAttacks) {
  const struct {
    float CriticalRate, HitRate, Dodge;
    double Critical, Missed;
  } cases[] = {{100, 0, 100, 1, 0},
               {25, 0, 0, 0.25, 0},
               {0, -30, 0, 0, 0.3},
               {0, 0, 40, 0, 0.4},
               {0, -50, 50, 0, 0.75}};
  // With 4000 tries the standard deviation of a share is below 0.008, so the tolerance of 0.03
  // leaves nearly four of them.
  constexpr int tries = 4000;
  for (const auto& c : cases) {
    Ann.Static().CriticalRate = c.CriticalRate;
    Ann.Static().HitRate = c.HitRate;
    Bob.Static().Dodge = c.Dodge;
    double critical = 0, missed = 0;
    for (int i = 0; i < tries; ++i) {
      const bool isCritical = RollCritical(Ann, true);
      critical += isCritical;
      missed += RollDodge(Ann, Bob, isCritical);
    }
    EXPECT_NEAR(critical / tries, c.Critical, 0.03);
    EXPECT_NEAR(missed / tries, c.Missed, 0.03);
  }
}

TEST_F(CombatTest, OnlyNormalAttacksAreCriticalDodgedOrStealLife) {
  Hurt(Ann, 500);
  Hits.clear();
  Ann.Static().CriticalRate = Bob.Static().Dodge = 100;
  Ann.Static().LifeSteal = 25.9f;
  // This cast is no normal attack. Despite the certain critical hit and the certain dodge, it
  // deals the plain 50 and steals nothing.
  Cast(Ann, Bob);
  EXPECT_EQ(Bob.Dynamic().HitPoint, 950);
  EXPECT_EQ(Ann.Dynamic().HitPoint, 500);

  Skill.IsNormalAttack = true;
  // Now the hit is critical, so it deals 100 and ignores the dodge. Ann steals 25.9 percent of it,
  // rounded down to 25.
  Cast(Ann, Bob);
  EXPECT_EQ(Bob.Dynamic().HitPoint, 850);
  EXPECT_EQ(Ann.Dynamic().HitPoint, 525);

  // Without the critical hit, the dodge of 100 makes each normal attack miss, and a miss brings no
  // debuff either.
  Ann.Static().CriticalRate = 0;
  Level.SkillEffects.Add(MakeEffect(900, EffectKey::MSPD, -10, data::EffectType::Debuff));
  Cast(Ann, Bob);
  EXPECT_TRUE(Hits.back().IsMiss);
  EXPECT_EQ(Hits.back().TargetId, Ann.UID()) << "a miss shows over the attacker";
  EXPECT_FALSE(HasStatuses(Bob));
}

TEST_F(CombatTest, AReceiverTakesItsShareAndShieldsFromStatusesOnlyWithAll) {
  VornActorCharacter& guard = AddPlain(3, 2, {.HitPoint = 1000});
  Level.SkillEffects.Add(MakeEffect(900, EffectKey::MSPD, -10, data::EffectType::Debuff));
  // Guard 3 takes 100 percent of Bob's damage. The amount is still reckoned with Bob's defence, so
  // the guard loses 50 although it has no defence itself.
  Bob.ActorStatusEffect().AddDamageReceiver(3, 1, net::EffectValueType::Percent, 100);
  Cast(Ann, Bob);
  EXPECT_EQ(guard.Dynamic().HitPoint, 950);
  EXPECT_EQ(Bob.Dynamic().HitPoint, 1000);
  EXPECT_FALSE(HasStatuses(Bob));

  // The guard has enough hit points for two of the five hits.
  Level.HitCount = 5;
  // The five hits share the damage of 50, which makes 10 each. The guard pays for two and keeps 5,
  // too few for a third. Bob takes the other three, and since he was hit himself, the debuff
  // reaches him.
  guard.Dynamic().HitPoint = 25;
  Cast(Ann, Bob);
  EXPECT_EQ(guard.Dynamic().HitPoint, 5);
  EXPECT_EQ(Bob.Dynamic().HitPoint, 970);
  EXPECT_TRUE(HasStatuses(Bob));
}

TEST_F(CombatTest, WardsLoseOnePointPerHitAndImmuneActorsNone) {
  VornActorMonster& ward = AddMonster(2, {50, 0, 51}, 8);
  Level.HitCount = 2;
  Cast(Ann, ward);
  // Ann's attack of 100 does not matter here: two hits cost two points, and her statistics count
  // just those.
  EXPECT_EQ(ward.Dynamic().HitPoint, ward.Static().HitPoint - 2);
  EXPECT_EQ(Ann.Dynamic().PveDamage, 2);

  Bob.ActorStatusEffect().AddImmunity(EffectImmunityType::Damage,
                                      *MakeEffect(900, EffectKey::Immunity, 100));
  Cast(Ann, Bob);
  EXPECT_TRUE(Hits.back().IsImmune);
  EXPECT_EQ(Hits.back().Damage, 0);
  EXPECT_EQ(Bob.Dynamic().HitPoint, 1000);
}

TEST_F(CombatTest, AHealIsCreditedOnlyForTheHurtAndNeverReachesTheKnockedDown) {
  VornActorCharacter& healer = AddPlain(3, 2, {.HitPoint = 1000, .PhysicalAttack = 100});
  Skill.TargetType = TargetType::Ally;
  // Bob still has all his hit points, so the heal restores nothing and earns no credit.
  Cast(healer, Bob);
  EXPECT_TRUE(healer.Dynamic().HealCount.empty());

  Hurt(Bob, 30);
  Cast(healer, Bob);
  EXPECT_EQ(Bob.Dynamic().HitPoint, 1000);
  EXPECT_EQ(healer.Dynamic().HealCount[2], 1);
  // The heal is worth more than the 30 that Bob lacks, but only what he regains is counted.
  EXPECT_EQ(healer.Dynamic().HealDone, 30);

  // This knocks Bob down to his 300 spare hit points. The next blow leaves 100, and the heal must
  // not change that.
  Hurt(Bob, 1000);
  Hurt(Bob, 200);
  Cast(healer, Bob);
  EXPECT_EQ(Bob.Dynamic().HitPoint, 100);
}

TEST_F(CombatTest, PractisingBeforeTheDropCountsForNothing) {
  Bob.ActorStatistics().IsSpar = true;
  Hurt(Bob, 30, &Ann);
  EXPECT_EQ(Hits.back().Damage, 30);
  EXPECT_EQ(Ann.Dynamic().PvpDamage, 0);
}

TEST_F(CombatTest, AKnockDownThenBleedingOutIsTheAttackersOneKill) {
  Bob.Exp = 50;
  Hurt(Bob, 5000, &Ann);
  // The broadcast shows the full blow, but Ann is credited only with the 1000 hit points that Bob
  // had.
  EXPECT_EQ(Hits.back().Damage, 5000);
  EXPECT_EQ(Ann.Dynamic().PvpDamage, 1000);
  EXPECT_TRUE(Hits.back().IsIncapacitated);
  EXPECT_EQ(Hits.back().MaxHp, 300);

  Bob.ActorStatistics().KnockdownDamageValue = 100;
  Step();
  // A new calculation of the statistics must not fill up the hit points of somebody who is knocked
  // down.
  Bob.ActorStatistics().CalculateStatistics();
  EXPECT_EQ(Bob.Dynamic().HitPoint, 200) << "the first loss comes at once, and nothing refills";
  // As long as somebody is entered as a rescuer, the bleeding pauses. After the entry is cleared,
  // two more losses of 100 use up the remaining 200.
  Bob.ActorStatistics().RescuerDict.insert(9);
  Run(20);
  EXPECT_EQ(Bob.Dynamic().HitPoint, 200);
  Bob.ActorStatistics().RescuerDict.clear();
  Run(20);

  ASSERT_EQ(Kills.size(), 2u);
  EXPECT_EQ(Kills[0].ActionType, net::ZarnActionType::Beatdown);
  EXPECT_EQ(Kills[1].ActionType, net::ZarnActionType::Dead);
  EXPECT_EQ(Kills[1].KillerName, "Player1");
  EXPECT_EQ(Ann.Dynamic().Kill, 1);
  EXPECT_EQ(Ann.Dynamic().ExperiencePoint, 50);
  // Bob's survival time stops with his death, while Ann's goes on.
  EXPECT_LT(Bob.Dynamic().TimeSurvive, Ann.Dynamic().TimeSurvive - 5);
}

TEST_F(CombatTest, DeathsWithoutAKillerNameTheirCause) {
  Combat().PerformApplyDamage(&Ann, {.Net = 5000, .DeadBy = Cause::AreaZone});
  // The first blow knocks Bob down without a kill broadcast, and the second finishes him. That
  // makes two broadcasts, with Ann's death as the first.
  Hurt(Bob, 5000);
  Hurt(Bob, 5000);
  ASSERT_EQ(Kills.size(), 2u) << "a knock-down by nobody is no news";
  EXPECT_EQ(Kills[0].ExtendedDeadByEnvironment, Cause::AreaZone);
  EXPECT_EQ(Ann.Dynamic().KillerType, 0);
  EXPECT_EQ(Kills[1].ExtendedDeadByEnvironment, Cause::BleedOut);
  EXPECT_EQ(Kills[1].KillerId, -1);
}

TEST_F(CombatTest, APartySharesASummonsKillAndTheKnockedDownKeepTheirSlot) {
  const auto shares = Put<data::ShareGamePoint>(4);
  shares->Participant = 3;
  // Percentages for a party of three. Of the 45 points, Ann gets 22.5, rounded to 23, and the mate
  // gets 9. The second share of 30 percent belongs to the member who is knocked down. It is lost
  // and does not pass to the mate.
  shares->Player1 = 50, shares->Player2 = 30, shares->Player3 = 20;
  VornActorCharacter& down = AddPlain(3, 1, {.HitPoint = 1, .SpareHitPoint = 300});
  VornActorCharacter& mate = AddPlain(4, 1, {.HitPoint = 1});
  Hurt(down, 1);
  VornActorMonster& summon = AddMonster(5, {50, 0, 51});
  // Through this link, the summon's kill counts as Ann's.
  summon.SetAssistActor(&Ann);
  VornActorMonster& prey = AddMonster(6, {50, 0, 52}, 2);
  prey.Exp = 45;
  Hurt(prey, 100'000, &summon);

  EXPECT_EQ(Ann.Dynamic().ExperiencePoint, 23);
  EXPECT_EQ(down.Dynamic().ExperiencePoint, 0);
  EXPECT_EQ(mate.Dynamic().ExperiencePoint, 9);
  EXPECT_EQ(Ann.Dynamic().PveKillAmount[2], 1);
  EXPECT_EQ(mate.Dynamic().PveAssistAmount[2], 1);
  EXPECT_TRUE(Kills.empty());
}

TEST_F(CombatTest, OneGrantRaisesSeveralLevelsUpToTheLast) {
  VornActorCharacter& fencer = AddCharacter(3, 3, {50, 0, 50});
  const int32_t firstMaximum = fencer.Static().HitPoint;
  std::vector<int> levels;
  float progress = 0;
  fencer.OnLevelUp.Add(this, [&](uint8_t level) { levels.push_back(level); });
  fencer.OnExperience.Add(this, [&](float share) { progress = share; });
  const auto cost = [](int32_t level) { return data::FindRow<data::LevelUp>(level)->ExpDif; };
  // Pays for levels 2 and 3 and leaves 5 points towards level 4. Each level is announced
  // separately, and the progress is the rest divided by the cost of the next level.
  Combat().PerformApplyExperience(&fencer, float(cost(2) + cost(3) + 5));
  EXPECT_THAT(levels, ElementsAre(2, 3));
  EXPECT_FLOAT_EQ(progress, 5.0f / float(cost(4)));
  EXPECT_GT(fencer.Static().HitPoint, firstMaximum);
  EXPECT_EQ(fencer.Exp, data::FindRow<data::LevelUp>(3)->KillRewardExp);

  // Far more than the table can use up. The level stops at the last row, and the progress stays
  // full.
  Combat().PerformApplyExperience(&fencer, 1e6f);
  EXPECT_EQ(progress, 1);
  EXPECT_TRUE(data::FindRow<data::LevelUp>(fencer.Dynamic().Level));
  EXPECT_FALSE(data::FindRow<data::LevelUp>(fencer.Dynamic().Level + 1));
}

TEST_F(CombatTest, AForcedLevelBringsItsStatisticsAndIsAnnounced) {
  VornActorCharacter& fencer = AddCharacter(3, 3, {50, 0, 50});
  int announced = 0, shown = 0;
  Combat().OnLevelUp.Add(this, [&](ActorRef, const auto& record) { announced = record.Level; });
  // Reads the hit points inside the callback, so the test fails if the level is announced before
  // the statistics are calculated.
  fencer.OnLevelUp.Add(this, [&](auto) { shown = fencer.Static().HitPoint; });
  Combat().PerformLevelUp(&fencer, 5);
  EXPECT_EQ(announced, 5);
  EXPECT_EQ(shown, fencer.Static().HitPoint);
  EXPECT_EQ(fencer.Static().HitPoint, AddCharacter(4, 4, {50, 0, 50}, 102, 5).Static().HitPoint);
}

TEST_F(CombatTest, WhoTakesOverAPooledBodyInheritsNeitherItsKnockDownNorItsSummon) {
  VornActorMonster& first = AddMonster(500, {52, 0, 50});
  VornActorMonster& summon = AddMonster(501, {54, 0, 50});
  summon.SetAssistActor(&first);
  // Bob now remembers this monster as the one who knocked him down. The summon refers to it too.
  // After its removal, both references point to an object that monster 502 takes over.
  Hurt(Bob, 1000, &first);
  Remove(first);
  ASSERT_EQ(&AddMonster(502, {52, 0, 50}), &first);
  EXPECT_FALSE(summon.AssistActor());
  Hurt(Bob, 1000);
  EXPECT_EQ(Kills.back().KillerType, net::eActorType::None);
}

TEST_F(CombatTest, ADepartmentsBonusLastsWhileOneOfItsStudentsLives) {
  VornActorCharacter& mate = AddPlain(3, 3, {.HitPoint = 100, .PhysicalDefence = 100});
  VornActorCharacter* fencers[] = {&AddCharacter(4, 3, {50, 0, 50}),
                                   &AddCharacter(5, 3, {50, 0, 50})};
  // The mate has a defence of 100 of its own. The rest comes from the two fencers in its party.
  const float withBonus = mate.Static().PhysicalDefence;
  EXPECT_GT(withBonus, 100);
  // A new member also gets the bonus, although the first member of the party has no department.
  VornActorCharacter& late = AddPlain(6, 3, {.HitPoint = 100, .PhysicalDefence = 100});
  Combat().ApplyAllPartyDepartmentStatus(&late, false);
  EXPECT_EQ(late.Static().PhysicalDefence, withBonus);

  // One fencer still lives, so the bonus must stay. It ends with the second death, and the defence
  // returns to exactly 100.
  Combat().PerformDead(fencers[0], nullptr);
  Run(0.1);
  EXPECT_EQ(mate.Static().PhysicalDefence, withBonus);
  Combat().PerformDead(fencers[1], nullptr);
  Run(0.1);
  EXPECT_EQ(mate.Static().PhysicalDefence, 100);
}

TEST_F(CombatTest, ARevivingItemNeedsAKnockedDownTeamMate) {
  // Looks up an item by its effect, so the test does not depend on a particular number in the
  // tables.
  const int32_t item = data::FindRowWhere<data::ItemEffect>([](const data::ItemEffect& row) {
                         return row.Effect->Key == EffectKey::Resurrection;
                       })->ItemId;
  VornActorCharacter& mate = AddCharacter(3, 1, {50, 0, 50});
  int refusals = 0;
  Ann.OnInvalidTarget.Add(this, [&] { ++refusals; });
  // The mate is on Ann's side but not knocked down, so this is refused. Bob is knocked down but an
  // enemy, so the second use is refused too.
  Combat().ApplyItem(item, &Ann, {}, 3);
  Hurt(Bob, 5000);
  Combat().ApplyItem(item, &Ann, {}, 2);
  EXPECT_EQ(refusals, 2);

  const int32_t maximum = mate.Static().HitPoint;
  Hurt(mate, 5000);
  Combat().ApplyItem(item, &Ann, {}, 3);
  Run(0.1);
  EXPECT_FALSE(mate.GetIsIncapacitated());
  // The smaller maximum of the knocked-down state must be gone after the revival.
  EXPECT_EQ(mate.Static().HitPoint, maximum);
  EXPECT_EQ(Ann.Dynamic().ReviveAmount[3], 1);
}

TEST_F(CombatTest, AHitWithinAHitLosesNoTargetOfTheFirst) {
  VornActorCharacter& cho = AddPlain(3, 2, {.HitPoint = 1000, .PhysicalAttack = 10});
  Level.SkillEffects.Add(MakeEffect(900, EffectKey::MSPD, -10, data::EffectType::Debuff));
  // Cho strikes back while Ann's skill is still being applied, so a second cast runs inside the
  // first. The outer one must keep its own targets and still bring its debuff to Bob and Cho.
  cho.OnTakeDamage.Add(this, [&](const Hit&) { Cast(cho, Ann); });
  // The empty entry in the middle must be skipped without ending the list.
  Combat().ApplySkill(Skill, Level, nullptr, &Ann, ActorList{&Bob, nullptr, &cho}, {});
  EXPECT_EQ(Ann.Dynamic().HitPoint, 990);
  EXPECT_EQ(Bob.Dynamic().HitPoint, 950);
  EXPECT_EQ(cho.Dynamic().HitPoint, 900);
  EXPECT_TRUE(HasStatuses(Ann) && HasStatuses(Bob) && HasStatuses(cho));
}

}  // namespace
}  // namespace battle
