/*
 * Plays real skills, items and cards in a simulated match and compares the measured result with
 * the number that the text or the data row promises. For texts, each row of Phrases pairs a
 * pattern with a Measure, and ExpectAllOf applies it to two Seen records, one without the skill or
 * item and one with it. Observe fills these records for skills, and the item test fills its own.
 * The later tests need no texts: they overlap statuses in pairs, compare a card's row with the
 * statistics, and follow worn cards through a bit stream. The actors are shared within a test, so
 * each measurement first clears what the one before it left.
 */
#include <cmath>
#include <regex>

#include "../Match.h"
#include "SkillTest.h"
#include "battle/actors/combat/Formulas.h"
#include "battle/server/match/MatchParties.h"
#include "battle/server/match/PlayableWeapons.h"
#include "battle/server/players/PlayerRecords.h"

// The texts of skills and items, compared with what characters get on the battle server.
namespace battle {
namespace {

// What happened to a character and its opponent.
struct Seen {
  // These are copies, so they keep the values of one moment while the actors go on changing.
  StaticStatistics Own, Others;
  // Only Observe fills these three. In the item test they stay 0.
  float Coins = 0, Reach = 0, Resistance = 0;
  // Of the skill itself, and of its statuses later, without the opponent's defence.
  std::vector<float> Harm, LaterHarm, Heals, LaterHeals;
  // Kept beside Harm because life steal is promised as a share of the damage that arrived, whereas
  // Harm has the defence divided out.
  float Damage = 0;  // of the first blow, after the defence
  // The item test adds up all heals here, so an item that heals in several ticks counts with its
  // total.
  float Gained = 0;  // hit points from an item
};

using Measure = std::function<float(const Seen& without, const Seen& with)>;
// Every capital N in the text becomes a number pattern, so a phrase must not use that letter for
// anything else.
struct Phrase {
  const char* Text;  // with the promised number in brackets
  // Gives the number in the unit of the text, be it percent, points, metres or health.
  Measure Given;
};

// Percent(30, 200) is 15. A whole of 0 gives infinity or NaN, and EXPECT_NEAR fails on both.
float Percent(float part, float whole) {
  return part / whole * 100;
}
// The change in percent without its sign, so that one measure serves both "more" and "slows by":
// 100 to 130 gives 30, and so does 100 to 70. The second pointer chooses between the character and
// its opponent.
Measure Share(float StaticStatistics::*statistic, StaticStatistics Seen::*whose = &Seen::Own) {
  return [=](const Seen& without, const Seen& with) {
    return std::fabs(Percent(with.*whose.*statistic, without.*whose.*statistic) - 100);
  };
}
// For statistics that are promised in points and not as a share: 10 to 15 gives 5. Unlike Share it
// also works when the statistic starts at 0 or below.
Measure Points(float StaticStatistics::*statistic) {
  return [=](const Seen& without, const Seen& with) {
    return std::fabs(with.Own.*statistic - without.Own.*statistic);
  };
}
// The first hit as a percentage of the statistic that the character has without the skill: a hit
// of 150,000 with an attack of 100,000 gives 150. If nothing hit, the result is 0, which fails
// against a promise instead of reading an empty vector.
Measure First(std::vector<float> Seen::*hits, float StaticStatistics::*of) {
  return [=](const Seen& without, const Seen& with) {
    return (with.*hits).empty() ? 0 : Percent((with.*hits)[0], without.Own.*of);
  };
}
float MaxHealth(const Seen& seen) {
  return float(seen.Own.MaxHitPoint);
}

using Block = StaticStatistics;
// All rows are tried on each text, and several may match the same number. "5% more defence" fits
// both the physical and the magic row, so both statistics must have grown by 5%. "Attack 5%
// harder" works likewise for the two kinds of attack.
const Phrase Phrases[] = {
    {"(N)% more attack|(?:[Aa]ttack|Hit) (N)% harder", Share(&Block::PhysicalAttack)},
    {"(N)% more magic attack|(?:[Aa]ttack|Hit) (N)% harder", Share(&Block::MagicAttack)},
    {"(N)% more (?:physical )?defence|adds (N)% physical defence", Share(&Block::PhysicalDefence)},
    {"(N)% more defence", Share(&Block::MagicDefence)},
    {"(N)% more recovery|recover (N)% faster", Share(&Block::HitPointRegeneration)},
    {"(N)% more health",
     [](const Seen& without, const Seen& with) {
       // Signed, unlike Share: a loss of health gives a negative number and fails.
       return Percent(MaxHealth(with), MaxHealth(without)) - 100;
     }},
    {"^(N)% faster|([Ww]alks?|sight and) (N)% faster", Share(&Block::MovementSpeed)},
    {"(N)% faster attacks|Attacks (N)% faster", Share(&Block::AttackSpeed)},
    {"[Dd]odges (N)% more|(N)% more dodging", Points(&Block::Dodge)},
    {"(N)% more critical hits", Points(&Block::CriticalRate)},
    {"(N)% more experience", Points(&Block::ExperienceRate)},
    {"ignores (N)% of defence", Points(&Block::Penetration)},
    {"ready (N)% sooner", Points(&Block::CooldownPercentage)},
    {"matches are (N)% cheaper", Points(&Block::DiscountRate)},
    {"drop things (N)% more often", Points(&Block::DropRate)},
    {"(N)% more coins", [](const Seen& without,
                           const Seen& with) { return Percent(with.Coins, without.Coins) - 100; }},
    {"shakes off (N)%", [](const Seen&, const Seen& with) { return with.Resistance; }},
    {"reaches (N) m farther",
     [](const Seen& without, const Seen& with) { return with.Reach - without.Reach; }},
    {"attacks give you (N)% of their damage",
     [](const Seen&, const Seen& with) {
       // Compares the heal with the blow after the defence, because the text speaks of the damage
       // that was done.
       return with.Heals.empty() ? 0 : Percent(with.Heals[0], with.Damage);
     }},
    {"(N)% more damage to the",
     [](const Seen& without, const Seen& with) {
       // If no blow landed, at() throws and the test fails.
       return Percent(with.Harm.at(0), without.Harm.at(0)) - 100;
     }},
    {"eals (N)% of your attack", First(&Seen::Harm, &Block::PhysicalAttack)},
    {"eals (N)% of your magic attack", First(&Seen::Harm, &Block::MagicAttack)},
    {"Restores[a-z ]* (N)% of your magic attack", First(&Seen::Heals, &Block::MagicAttack)},
    {"(N)% of that each second",
     [](const Seen&, const Seen& with) {
       // Both values were divided by the same defence factor, so it cancels out here.
       return with.LaterHarm.empty() ? 0 : Percent(with.LaterHarm[0], with.Harm.at(0));
     }},
    {"(N)% of (?:your|their) health each second",
     [](const Seen&, const Seen& with) {
       return with.LaterHeals.empty() ? 0 : Percent(with.LaterHeals[0], MaxHealth(with));
     }},
    {"slows by (N)%", Share(&Block::MovementSpeed, &Seen::Others)},
    {"lowers physical defence by (N)%", Share(&Block::PhysicalDefence, &Seen::Others)},
    {"Restores (N)% of your health[. ](?!each)|Heals (N)% over",
     [](const Seen&, const Seen& with) { return Percent(with.Gained, MaxHealth(with)); }},
    {"Restores (N) health", [](const Seen&, const Seen& with) { return with.Gained; }},
};

// Compares each phrase of the text, and returns how many there are. No percentage may be left over.
int ExpectAllOf(const std::string& description, const Seen& without, const Seen& with) {
  // Everybody here has a third of the health.
  const std::string text = std::regex_replace(description, std::regex(" while below 40%"), "");
  // Percent signs are blanked out in this copy only. The text itself stays whole, so that a later
  // phrase can still match a number that was already compared.
  std::string rest = text;
  int found = 0;
  for (const Phrase& phrase : Phrases) {
    // The number must end in a digit, so the full stop of a sentence is not taken with it: "by
    // 2.5." yields 2.5.
    const std::regex pattern(
        std::regex_replace(std::string(phrase.Text), std::regex("N"), "[0-9.]*[0-9]"));
    std::smatch match;
    // The search stops at the first place that fits, so one phrase compares at most one number of
    // a text.
    if (!std::regex_search(text, match, pattern)) continue;
    ++found;
    // Each alternative has its own groups, and those of the alternatives that did not match are
    // unset. A group may also hold words: in "sight and 20% faster" the second group is "sight
    // and" and the third is "20". The loop ends because each phrase has a group for a number.
    std::size_t group = 1;
    while (!match[group].matched || !std::isdigit(match[group].str()[0])) ++group;
    // Blanks out the character right behind the number, which is the percent sign where there is
    // one. The signs that remain at the end belong to numbers that no phrase covers.
    rest.at(std::size_t(match.position(group) + match.length(group))) = ' ';
    // The tolerance below is 0.06 for promises up to 10 and 0.6% above that, so 150 may be off by
    // 0.9.
    const float promised = std::stof(match[group].str());
    // The texts are rounded.
    EXPECT_NEAR(phrase.Given(without, with), promised, std::max(0.06F, promised * 0.006F))
        << text << "\n"
        << phrase.Text;
  }
  EXPECT_EQ(std::ranges::count(rest, '%'), 0) << "nothing compares all of: " << text;
  return found;
}

// Ann is the character that is measured. Bob is in her party and receives the friendly skills, Cho
// is in the other party and receives the harmful ones. Each test gets a new fixture, and with it a
// new match.
class Promises : public testing::Test {
 protected:
  Promises() {
    match.RunUntil(net::MatchTimeState::MatchStart);
    // So much attack and health that rounding does not matter, and enough health to bear it.
    StaticStatistics strong;
    strong.HitPoint = 1'000'000;
    strong.PhysicalAttack = strong.MagicAttack = 1e5F;
    // Far enough below zero that a bonus of some points still brings no critical hit, which would
    // distort the measured damage. The dodge of the others is lowered for the same reason: no blow
    // may miss.
    strong.CriticalRate = -100;
    Ann.ActorStatistics().SetBaseStatistics(net::EquipmentSubType::Costume, strong);
    StaticStatistics tough;
    // Observe starts each fight at a third of this, about 33 million, which bears hundreds of
    // blows from an attack of about 100,000.
    tough.HitPoint = 100'000'000;
    tough.Dodge = -100;
    for (VornActorCharacter* other : {&Bob, &Cho}) {
      other->ActorStatistics().SetBaseStatistics(net::EquipmentSubType::Costume, tough);
    }
    // The level is held in two places, which have to agree.
    Ann.Dynamic().Level = Ann.UserDetail->Level = 9;
  }

  // Ann holds the weapon and knows only its normal attack and, from level 1 on, this skill.
  void Learn(const data::Equipment& weapon, const data::Skill& skill, int32_t level) {
    const auto tree = engine::New<net::UserSkill>();
    tree->DepartmentId =
        uint8_t(data::FindRow<data::CharacterClass>(weapon.CharacterClassId)->DepartmentId);
    tree->ClassSkillList = engine::List<Shared<net::ClassSkill>>::New();
    // The normal attack is listed with level 1 whatever the level of the skill. If the skill is
    // the normal attack itself, its id is listed twice, first with 1 and then with the given
    // level.
    for (const auto& [id, known] : {std::pair(weapon.Skills[0]->Id, 1), {skill.Id, level}}) {
      // Level 0 means that the skill is not known at all, so it gets no entry.
      if (known == 0) continue;
      const auto learned = engine::New<net::ClassSkill>();
      learned->SkillId = id;
      learned->Level = known;
      tree->ClassSkillList.Add(learned);
    }
    // The whole list is replaced, so nothing from an earlier call stays learned. The weapon is put
    // on afterwards, when the new levels are in place.
    Ann.UserDetail->UserSkillList = {tree};
    Ann.EquipEquipment(weapon.Id);
  }

  // Records what Ann has and does with the skill at this level, where 0 stands for not knowing it.
  // An active skill is used itself. A passive one is judged by the statistics and by a normal
  // attack on Cho, in which its bonuses show.
  Seen Observe(const data::Equipment& weapon, const data::Skill& skill, int32_t level) {
    const bool isActive = skill.Type == data::SkillType::Active;
    const bool isHarmful =
        !isActive || HasAny(skill.TargetType, Combine(TargetType::Enemy, TargetType::Enemies));
    VornActorCharacter& other = isHarmful ? Cho : Bob;
    const data::Skill& used = isActive ? skill : *weapon.Skills[0];
    const float reach = used.SkillLevelList[0]->AreaDistance;
    match.Place(battle::Ann, 50, 50);
    // Stands at 80% of the reach, but at least 1 away: a reach of 10 gives a distance of 8.
    match.Place(other.UID(), 50, 50 + std::max(reach * 0.8F, 1.0F));
    // The third character waits far off, so that a skill with an area does not hit it too.
    match.Place(isHarmful ? battle::Bob : battle::Cho, 90, 90);
    // The order matters. Unlearning the skill and removing all statuses clears what the previous
    // call left, and only then is the skill learned. Clearing after the second Learn would also
    // remove the statuses that a passive skill has just brought.
    Learn(weapon, skill, 0);
    for (VornActorCharacter* actor : {&Ann, &other}) {
      actor->ActorStatusEffect().RemoveAllStatus();
      // A third is below the 40% that some texts name as their condition, and it leaves room for
      // heals.
      actor->Dynamic().HitPoint = actor->Static().MaxHitPoint / 3;
    }
    Learn(weapon, skill, level);
    // Gives passive skills time to take effect before the statistics are copied.
    match.Run(0.3);

    Seen seen{.Own = Ann.Static(), .Others = other.Static()};
    seen.Coins = Ann.ActorStatistics().Modifier().InCurrencyMultiplier;
    seen.Resistance = float(Ann.ActorStatusEffect().GetImmunityValue(EffectImmunityType::Debuff));
    // The reach of the normal attack with its enhancements, since a skill may promise to lengthen
    // it.
    seen.Reach = Ann.ActorSkill().GetSkillDataFullEnhanceBySequence(1).Level->AreaDistance;
    // Without an active skill there is nothing to use, so the record holds statistics but no hits.
    if (isActive && level == 0) return seen;

    if (!isActive) {
      // Some passive skills promise more damage to opponents in a certain state. The same two
      // effects are applied with and without the skill, so the skill alone makes the difference
      // between the two blows. This comes after the copy of the statistics, which therefore does
      // not show them.
      for (const int32_t slowing : {707, 1403}) {
        other.ActorStatusEffect().ApplyStatus(
            {.Caster = &Ann,
             .Target = &other,
             .SkillEffect =
                 data::FindRow<data::Skill>(slowing)->SkillLevelList[0]->SkillEffects[0]});
      }
    }
    // The share of a blow that gets through the defence. Dividing by it gives the blow before the
    // defence: with a factor of 0.8, a hit of 80 counts as 100.
    const float passes =
        DefenceFactor(used.DamageType == data::DamageType::Magical ? other.Static().MagicDefence
                                                                   : other.Static().PhysicalDefence,
                      Ann.Static().Penetration);
    const auto watch = [&](const Hit& hit) {
      if (hit.Caster != &Ann) return;
      // A hit under another id than that of the used skill is taken to come from a status.
      const bool isLater = hit.SkillId != used.Id;
      if (hit.IsHeal) {
        (isLater ? seen.LaterHeals : seen.Heals).push_back(float(hit.Net));
      } else {
        (isLater ? seen.LaterHarm : seen.Harm).push_back(float(hit.Net) / passes);
        // Only the first blow is kept; 0 means that there was none yet.
        if (!isLater && seen.Damage == 0) seen.Damage = float(hit.Net);
      }
    };
    // The callback refers to local variables, so it is bound to an object that goes out of scope
    // before them.
    engine::Tracked watcher;
    // Both are watched, because blows land on the opponent while stolen life comes back to Ann.
    for (VornActorCharacter* actor : {&Ann, &other}) actor->OnTakeDamage.Add(&watcher, watch);
    Ann.ActorSkill().UseSkill(&other, net::EquipmentSubType::Weapon, used.Id, isActive ? level : 1,
                              {0, 0, 1}, nullptr, 1);
    // Only hits within this time are recorded, so it has to cover the blow and the first tick of
    // the statuses.
    match.Run(0.9);
    // An active skill changes statistics by being used, so they are copied again. For a passive
    // one the earlier copy stays, free of what the normal attack caused.
    if (isActive) seen.Own = Ann.Static(), seen.Others = other.Static();
    return seen;
  }

  // Must be declared before the references, which are initialised from it in this order.
  Match match{{.Parties = {{battle::Ann, battle::Bob}, {battle::Cho}}}};
  VornActorCharacter& Ann = match.Actor(battle::Ann);
  VornActorCharacter& Bob = match.Actor(battle::Bob);
  VornActorCharacter& Cho = match.Actor(battle::Cho);
};

TEST_F(Promises, EverySkillGivesWhatItsTextSays) {
  int compared = 0;
  // Weapons can share a skill. It is compared once, with the first weapon that has it.
  std::set<int32_t> seen;
  const server::PlayableWeapons weapons;
  for (const int32_t weaponId : weapons.All()) {
    const auto weapon = data::FindRow<data::Equipment>(weaponId);
    for (const Shared<data::Skill>& skill : weapon->Skills) {
      if (!seen.insert(skill->Id).second) continue;
      // One record without the skill serves as the basis for all its levels.
      const Seen without = Observe(*weapon, *skill, 0);
      for (const Shared<data::SkillLevel>& level : skill->SkillLevelList) {
        SCOPED_TRACE(skill->Name);
        compared +=
            ExpectAllOf(level->FullDescription, without, Observe(*weapon, *skill, level->Level));
      }
    }
  }
  // Keeps the test from passing when the texts are empty and nothing is compared.
  EXPECT_GT(compared, 250);
}

TEST_F(Promises, EveryItemGivesWhatItsTextSays) {
  int compared = 0;
  match.Place(battle::Ann, 50, 50);
  data::Tables().ForEachRow<data::Item>([&](const Shared<data::Item>& item) {
    if (item->Type != net::ItemType::Usable) return;
    Ann.ActorStatusEffect().RemoveAllStatus();
    // With a single hit point left, a heal has nearly the whole health to fill.
    Ann.Dynamic().HitPoint = 1;
    Seen without{.Own = Ann.Static()}, with;
    engine::Tracked watcher;
    Ann.OnTakeDamage.Add(&watcher, [&](const Hit& hit) {
      if (hit.IsHeal && hit.Caster == &Ann) with.Gained += float(hit.Net);
    });
    CombatSystem::I().ApplyItem(item->Id, &Ann, {}, 0);
    match.Run(0.1);
    // Copied early, while a short boost still runs. The longer run that follows collects the heals
    // that come over time.
    with.Own = Ann.Static();
    match.Run(6);
    compared += ExpectAllOf(item->Description, without, with);
  });
  EXPECT_GE(compared, 9);
}

// The statistic that a status changes; none if it changes something else.
float StaticStatistics::*ChangedBy(EffectKey key) {
  const std::pair<EffectKey, float Block::*> changes[] = {
      {EffectKey::PATK, &Block::PhysicalAttack},
      {EffectKey::MATK, &Block::MagicAttack},
      {EffectKey::PDEF, &Block::PhysicalDefence},
      {EffectKey::MDEF, &Block::MagicDefence},
      {EffectKey::MSPD, &Block::MovementSpeed},
      {EffectKey::ASPD, &Block::AttackSpeed},
      {EffectKey::Dodge, &Block::Dodge},
      {EffectKey::HPRegen, &Block::HitPointRegeneration},
      {EffectKey::Cooldown, &Block::CooldownPercentage},
      {EffectKey::Blind, &Block::HitRate}};
  for (const auto& [changing, statistic] : changes) {
    if (changing == key) return statistic;
  }
  // A null member pointer counts as false, and the list of statuses below drops such effects by
  // this. It must not be applied to an object.
  return nullptr;
}

// First plays each status alone and notes its result. Then, for each pair that changes the same
// thing in the same direction, it starts the second in the middle of the first. A statistic must
// stay at least as far changed as by either status alone, and changes of health must add up.
TEST_F(Promises, AStatusHoldsWhileOthersOfItsKindRun) {
  constexpr double Tick = 0.1;
  struct Given {
    std::string From;
    Shared<data::SkillEffect> Row;
    EffectKey Key;
    float Alone = 0;  // the statistic while only this status runs, or all changes of health
  };
  std::vector<Given> all;
  const auto list = [&](const std::string& from, const auto& effects) {
    if (!effects) return;
    for (const auto& row : effects) {
      const EffectKey key = VornSkillManager::GetEffectData(row->EffectId)->Key;
      // Statuses without a positive duration are left out, because the test needs a middle and an
      // end.
      if (row->Duration > 0 && (ChangedBy(key) || key == EffectKey::HP))
        all.push_back({from, row, key});
    }
  };
  data::Tables().ForEachRow<data::Skill>([&](const Shared<data::Skill>& skill) {
    const bool isOfAnArea = skill->Code.starts_with("AFX_");
    if (!isOfAnArea) list(skill->Name, skill->SkillLevelList.Items().back()->SkillEffects);
  });
  data::Tables().ForEachRow<data::Item>([&](const Shared<data::Item>& item) {
    if (item->Type == net::ItemType::Usable) list(item->Name, item->Effects);
  });

  match.Place(battle::Cho, 50, 50);
  float health = 0;
  Cho.OnTakeDamage.Add(this, [&](const Hit& hit) {
    // Heals count up and damage counts down, so the sign tells the direction for health as well.
    if (hit.Caster == &Ann) health += float(hit.IsHeal ? hit.Net : -hit.Net);
  });
  // The damage is the same each time, so a status that depends on it is equally strong alone and
  // in a pair. The call also advances the match by one tick, which the loops below take into
  // account.
  const auto start = [&](const Given& given) {
    Cho.ApplyStatus(
        {.Caster = &Ann, .Target = &Cho, .DamageCaused = 1000, .SkillEffect = given.Row});
    match.Step(Tick);
  };
  const auto clean = [&] {
    Cho.ActorStatusEffect().RemoveAllStatus();
    // Half of the health leaves room for healing and for harm.
    Cho.Dynamic().HitPoint = Cho.Static().MaxHitPoint / 2;
    health = 0;
  };
  clean();
  const StaticStatistics usual = Cho.Static();
  for (Given& given : all) {
    clean();
    start(given);
    if (given.Key == EffectKey::HP) {
      for (float run = 0; run < given.Row->Duration; run += Tick) match.Step(Tick);
      given.Alone = health;
    } else {
      given.Alone = Cho.Static().*ChangedBy(given.Key);
    }
  }
  int pairs = 0;
  for (const Given& first : all) {
    // The pairs include both orders, and each status with itself.
    for (const Given& second : all) {
      if (first.Key != second.Key) continue;
      const float base = first.Key == EffectKey::HP ? 0 : usual.*ChangedBy(first.Key);
      const bool isMore = first.Alone > base;
      // An increase and a decrease work against each other, so neither could be expected to hold.
      if (isMore != (second.Alone > base)) continue;
      SCOPED_TRACE(first.From + ", then " + second.From);
      ++pairs;
      clean();
      start(first);
      // With durations of 4 and 6 seconds, the second starts at 2 and the end is at 8.
      const double later = first.Row->Duration / 2;
      const double end = std::max<double>(first.Row->Duration, later + second.Row->Duration);
      bool holds = true;
      for (double now = Tick; now < end - 2 * Tick; now += Tick) {
        // The window is one tick wide, so that the second status starts in a single turn. As
        // starting it already steps the match, each turn takes one tick either way.
        now >= later&& now < later + Tick ? start(second) : match.Step(Tick);
        if (first.Key == EffectKey::HP) continue;
        const float value = Cho.Static().*ChangedBy(first.Key);
        for (const auto& [given, from] : {std::pair(&first, 0.0), {&second, later + Tick}}) {
          // The edges are left out, since the exact tick of a start or an end is not tested: a
          // status of 4 seconds that starts at 0 is checked between 0.1 and 3.7.
          if (now <= from + Tick || now >= from + given->Row->Duration - 3 * Tick) continue;
          holds &= isMore ? value >= given->Alone - 1e-3F : value <= given->Alone + 1e-3F;
        }
      }
      if (first.Key == EffectKey::HP) {
        // The loop stops short of the end, so this lets the last ticks arrive. Results of 300 and
        // 200 alone must then give at least 499.5 together.
        match.Run(3 * Tick);
        holds = std::fabs(health) >= std::fabs(first.Alone + second.Alone) * 0.999F;
      }
      EXPECT_TRUE(holds);
    }
  }
  EXPECT_GT(pairs, 100);
}

TEST_F(Promises, ACardGivesWhatItsRowSays) {
  // These columns are percentages of the statistic: 15 in the row turns 200 into 230. Cooldown and
  // life steal are checked apart from them, because their points are added.
  const std::pair<float data::EquipmentLevel::*, float Block::*> columns[] = {
      {&data::EquipmentLevel::PhysicalAttack, &Block::PhysicalAttack},
      {&data::EquipmentLevel::PhysicalDefence, &Block::PhysicalDefence},
      {&data::EquipmentLevel::MagicAttack, &Block::MagicAttack},
      {&data::EquipmentLevel::MagicDefence, &Block::MagicDefence},
      {&data::EquipmentLevel::Dodge, &Block::Dodge},
      {&data::EquipmentLevel::CriticalRate, &Block::CriticalRate},
      {&data::EquipmentLevel::AttackSpeed, &Block::AttackSpeed},
      {&data::EquipmentLevel::MoveSpeed, &Block::MovementSpeed},
      {&data::EquipmentLevel::HpRegenRate, &Block::HitPointRegeneration}};
  const StaticStatistics without = Ann.Static();
  // Hands over a new inventory with just this card. The comparison with the bare statistics relies
  // on each call replacing the card before it.
  const auto wear = [&](int32_t cardId) {
    const auto inventory = engine::New<net::InventoryData>();
    const auto slot = engine::New<net::SlotData>(net::InventorySource::Equipment, 100, cardId,
                                                 net::ItemGroupType::Card, 1, 0.0F);
    inventory->EquipmentCardDict[net::EquipmentPart::ArmL_1].Set(
        Ann.UserDetail->UserAppearance->LoadoutClassId, slot);
    Ann.SetAdditionalBaseStatistic(inventory);
  };
  int cards = 0;
  data::Tables().ForEachRow<data::Equipment>([&](const Shared<data::Equipment>& card) {
    if (card->Type != net::EquipmentType::Card) return;
    SCOPED_TRACE(card->Name);
    ++cards;
    wear(card->Id);
    const data::EquipmentLevel& row = *card->EquipmentLevels[0];
    // The tolerance allows for hit points being rounded.
    EXPECT_NEAR(Percent(float(Ann.Static().MaxHitPoint), float(without.MaxHitPoint)), 100 + row.Hp,
                0.2);
    EXPECT_FLOAT_EQ(Ann.Static().CooldownPercentage, without.CooldownPercentage + row.CooldownTime);
    EXPECT_FLOAT_EQ(Ann.Static().LifeSteal, without.LifeSteal + row.LifeSteal);
    for (const auto& [column, statistic] : columns) {
      EXPECT_NEAR(Ann.Static().*statistic, without.*statistic * (1 + row.*column / 100), 0.01);
    }
  });
  EXPECT_GT(cards, 20);
}

// Classes 1 and 2 each wear their own copy of the same card. Only the id of the copy tells them
// apart, so a search by item id would mix up their slots.
TEST_F(Promises, ACardCountsForTheClassThatWearsThisCopy) {
  constexpr int32_t OwlCard = 2101;
  server::DataMemberParty member;
  member.UserGameData = engine::New<net::UserGameData>();
  member.UserGameData->Data = engine::New<net::UserData>();
  member.UserGameData->Inventory = engine::New<net::UserInventory>();
  const auto appearance = member.UserGameData->Data->Appearance =
      engine::New<net::UserAppearance>();
  appearance->UserLoadouts.Clear();
  for (const auto& [classId, uid, slotId] : {std::tuple(1, 901, 102), {2, 902, 108}}) {
    const auto look = engine::New<net::ClassAppearance>();
    look->ClassId = uint8_t(classId);
    // The loadout names the copy, not the kind of card.
    look->CardIds = {uid};
    appearance->UserLoadouts.Add(look);
    const auto card = engine::New<net::UserItem>();
    card->Id = uid;
    card->ItemId = OwlCard;
    card->SlotId = int16_t(slotId);
    member.UserGameData->Inventory->BackpackItemList.Add(card);
  }
  const auto detail = server::CreateUserFullDetail(member, 102, 1, {});
  net::BitStream stream;
  // Writes the inventory and reads it back, so that the receiving side is held to the same result.
  detail->Inventory->WriteToBitStream(stream);
  net::BitStream arrived(stream.Bytes());
  net::InventoryData received;
  received.ReadBitStream(arrived);
  for (const net::InventoryData* inventory : {&*detail->Inventory, &received}) {
    std::vector<std::pair<int32_t, int32_t>> worn;  // class and slot
    for (const auto& [part, slots] : inventory->EquipmentCardDict) {
      for (const auto& [classId, slot] : slots) worn.emplace_back(classId, slot->SlotId);
    }
    // Sorted so that the order within the dictionaries does not matter.
    std::ranges::sort(worn);
    EXPECT_EQ(worn, (std::vector<std::pair<int32_t, int32_t>>{{1, 102}, {2, 108}}));
  }
}

}  // namespace
}  // namespace battle
