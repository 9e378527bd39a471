/*
 * Keeps the sources of an actor's immunities and adds up their percentages on request. A source is
 * identified by its type and its skill effect row, not by the status that brought it. The sums are
 * not capped here.
 */
#include "battle/skills/status/Immunities.h"

namespace battle {

using data::EffectKey;

// Removing first makes a repeated application replace its entry instead of doubling the
// percentage. Fractions are cut off: 12.5 counts as 12.
void Immunities::AddImmunity(EffectImmunityType type, const data::SkillEffect& source) {
  RemoveImmunity(type, source);
  m_Sources.push_back({type, source.Id, int32_t(source.EffectValue)});
}

void Immunities::RemoveImmunity(EffectImmunityType type, const data::SkillEffect& source) {
  std::erase_if(m_Sources, [&](const ImmunityData& known) {
    return known.Type == type && known.SkillEffectId == source.Id;
  });
}

int32_t Immunities::GetImmunityValue(EffectImmunityType type) const {
  int32_t sum = 0;
  for (const ImmunityData& source : m_Sources) {
    if (source.Type == type) sum += source.Value;
  }
  return sum;
}

Immunities::Resistance Immunities::ResistanceTo(EffectImmunityType type) const {
  const int32_t percent = GetImmunityValue(type);
  if (percent == 0) return {};
  return {percent, *EnumTableOf(type).NameOf(int64_t(type))};
}

// Adds every type that covers the effect. For a stun debuff, 20 against Debuff and 30 against Stun
// give 50, named Stun. Each step overwrites the name, even one that adds 0.
Immunities::Resistance Immunities::ResistanceTo(const data::Effect& effect) const {
  Resistance resistance;
  if (m_Sources.empty()) return resistance;
  // The most specific type determines the name.
  const auto add = [&](EffectImmunityType type) {
    resistance.Percent += GetImmunityValue(type);
    resistance.Name = *EnumTableOf(type).NameOf(int64_t(type));
  };
  if (effect.Type == data::EffectType::Buff) add(EffectImmunityType::Buff);
  if (effect.Type == data::EffectType::Debuff) add(EffectImmunityType::Debuff);
  // Groups and immunities are matched by spelling, so renaming a member in one enumeration breaks
  // the link silently.
  const auto ofGroup = Namesake<EffectImmunityType>(effect.Group);
  if (ofGroup != EffectImmunityType::None) add(ofGroup);
  if (effect.Key == EffectKey::Distance || effect.Key == EffectKey::Knockback ||
      effect.Key == EffectKey::Drag) {
    add(EffectImmunityType::Immovable);
  }
  return resistance;
}

}  // namespace battle
