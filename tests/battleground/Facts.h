/*
 * Turns what an application knows about a character into named numbers, so that two applications
 * can be compared in one go. FactsOf, OwnFactsOf and AddStacks fill such maps, one for the belief
 * and one for the truth. Differences then lists what deviates by more than the tolerance. A name
 * has to be built the same way on both sides, since it is the only link between two values.
 */
#pragma once

#include <cmath>
#include <map>
#include <string>
#include <vector>

#include "Battle.h"
#include "battle/client/items/OwnInventory.h"
#include "battle/skills/state/VornActorSkill.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/grid/VornMapSystem.h"
#include "engine/reflect/Enum.h"

namespace battleground {

// Something that an application knows about the match, and by how much two applications may differ.
struct Fact {
  double Value = 0;
  // Small enough that flags, numbers of items and counts must match exactly, as they differ by at
  // least 1.
  double Tolerance = 0.01;
};
using Facts = std::map<std::string, Fact>;

// What everybody who sees a character knows about it.
inline Facts FactsOf(battle::VornActorCharacter& actor) {
  const battle::DynamicStatistics& state = actor.Dynamic();
  const battle::StaticStatistics& sum = actor.Static();
  Facts facts{{"x", {actor.Position().x, 0.5}},
              {"z", {actor.Position().z, 0.5}},
              {"looks east", {actor.Forward().x, 0.4}},
              {"looks north", {actor.Forward().z, 0.4}},
              {"health", {double(state.HitPoint), 1.5}},
              {"level", {double(state.Level)}},
              {"is dead", {double(state.IsDead)}},
              {"is down", {double(state.IsIncapacitated)}},
              {"is hiding", {double(state.IsHiding)}},
              {"is invisible", {double(state.IsInvisibility)}},
              {"is stunned", {double(state.IsStun)}},
              {"is silenced", {double(state.IsSilence)}},
              {"is provoked", {double(state.IsProvoked)}},
              {"can walk", {double(actor.IsMoveable())}},
              {"can use skills", {double(actor.IsReady())}},
              {"is pushed", {double(actor.IsPushing())}},
              {"walks", {double(actor.IsMoving)}},
              {"weapon", {double(actor.UserDetail->WeaponId)}},
              {"department", {double(actor.DepartmentId)}},
              {"most health", {double(sum.HitPoint), 1.5}},
              {"speed", {sum.MovementSpeed}},
              {"physical attack", {sum.PhysicalAttack, 0.1}},
              {"physical defence", {sum.PhysicalDefence, 0.1}},
              {"magic attack", {sum.MagicAttack, 0.1}},
              {"magic defence", {sum.MagicDefence, 0.1}},
              {"attack speed", {sum.AttackSpeed}},
              {"dodge", {sum.Dodge}},
              {"critical rate", {sum.CriticalRate}},
              {"attack range", {sum.AttackRange}},
              {"sight range", {sum.SightRange}},
              {"cooldown percentage", {sum.CooldownPercentage}},
              {"penetration", {sum.Penetration}},
              {"life steal", {sum.LifeSteal}},
              {"regeneration", {sum.HitPointRegeneration}}};
  for (const auto& status : actor.ActorStatusEffect().Snapshot()) {
    const std::string name =
        engine::EnumText(status->OriginType) + " status " + std::to_string(status->SkillEffectId);
    // A new entry starts at 0, so this counts equal effects: three of a kind give 3.
    facts[name].Value += 1;
    // A duration of -1 stands for an effect without an end, which has no remaining time to
    // compare.
    if (status->Duration == -1) continue;
    // The message can get lost twice on a bad line.
    facts[name + " ends in"] = {status->Duration - status->Timer, 1};
  }
  for (const auto& [place, item] : actor.UserDetail->Inventory->EquipmentDict) {
    // The weapon is already among the facts above. An empty place and a negative item number both
    // count as 0.
    if (place != net::EquipmentSubType::Weapon)
      facts[engine::EnumText(place)] = {item ? std::max(double(item->ItemId), 0.0) : 0};
  }
  return facts;
}

// What only the player needs to know.
inline Facts OwnFactsOf(battle::VornActorCharacter& actor) {
  Facts facts{{"experience", {double(actor.Dynamic().ExperiencePoint)}}};
  battle::VornActorSkill& skills = actor.ActorSkill();
  // Buttons 2 to 4 become "skill 1" to "skill 3".
  for (int32_t button = 2; button <= 4; ++button) {
    skills.CheckComboActiveTime(button);
    const battle::SkillSequence step = skills.GetSkillSequence(button);
    const std::string name = "skill " + std::to_string(button - 1);
    facts[name] = {double(step.SkillId)};
    facts[name + " is ready in"] = {skills.SecondsUntilReady(step.SkillId), 0.6};
  }
  return facts;
}

// Adds up the quantities per item, so it does not matter how they are split: slots with 2 and 3 of
// item 1001 give 5.
inline void AddStacks(Facts& facts, const std::string& place,
                      const engine::List<engine::Shared<net::SlotData>>& slots) {
  for (const auto& slot : slots)
    facts[place + " " + std::to_string(slot->ItemId)].Value += slot->Quantity;
}

// Where the two differ, in words.
inline std::vector<std::string> Differences(const Facts& belief, const Facts& truth) {
  std::vector<std::string> differences;
  // A missing fact counts as 0. An effect that only one side knows is thus reported, while an item
  // with quantity 0 equals one that is absent.
  const auto valueIn = [](const Facts& facts, const std::string& name) {
    const auto fact = facts.find(name);
    return fact == facts.end() ? 0 : fact->second.Value;
  };
  Facts all = truth;
  // Adds the names that only the belief has. insert() leaves existing entries alone, so the
  // tolerance of the truth decides wherever both know a fact.
  all.insert(belief.begin(), belief.end());
  for (const auto& [name, fact] : all) {
    const double believed = valueIn(belief, name);
    const double real = valueIn(truth, name);
    // With a tolerance of 1.5, a health of 99 instead of 100 passes, while 98 is reported as
    // "health (98 instead of 100)".
    if (std::abs(believed - real) <= fact.Tolerance) continue;
    differences.push_back(engine::Format("{0} ({1} instead of {2})", name, believed, real));
  }
  return differences;
}

}  // namespace battleground
