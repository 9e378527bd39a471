#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "battle/skills/data/SkillRows.h"

namespace battle {

ENUM(EffectImmunityType, int32_t, None, Freeze, Curse, Poison, Blind, Petrify, Bleeding, Sleep,
     Slow, Stun, Silence, Burn, Flinch, Immovable, Invisibility, Heal, Damage, PhysicalProjectile,
     MagicalProjectile, Buff, Debuff, All);

// The member with the same name in another enumeration, or None if there is no such member.
template <class To, class From>
To Namesake(From value) {
  const std::string* name = EnumTableOf(value).NameOf(int64_t(value));
  return name ? engine::ParseEnumOr(*name, To::None, false) : To::None;
}

// An actor's chances, in percent, to resist statuses, damage and projectiles.
class Immunities {
 public:
  void AddImmunity(EffectImmunityType type, const data::SkillEffect& source);
  void RemoveImmunity(EffectImmunityType type, const data::SkillEffect& source);
  void ClearImmunity() { m_Sources.clear(); }
  int32_t GetImmunityValue(EffectImmunityType type) const;

 protected:
  struct Resistance {
    int32_t Percent = 0;
    std::string_view Name;  // what is resisted, as shown to the player
  };
  Resistance ResistanceTo(EffectImmunityType type) const;
  Resistance ResistanceTo(const data::Effect& effect) const;

 private:
  struct ImmunityData {
    EffectImmunityType Type;
    int32_t SkillEffectId;
    int32_t Value;
  };
  std::vector<ImmunityData> m_Sources;
};

}  // namespace battle
