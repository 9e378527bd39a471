#pragma once

#include <cstdint>
#include <span>
#include <vector>

#include "data/catalogue/VornActorObjects.h"
#include "data/tables/SkillTables.h"
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/appearance/StatusRecords.h"
#include "net/protocol/gameplay/GameplayEnums.h"

// Type aliases and constants that all rules of a match share.
namespace battle {

using engine::Ref;
using engine::Shared;
using engine::Vector3;

class CombatSystem;
class VornActorBase;
class VornActorCharacter;
class VornActorMonster;

using ActorRef = Ref<VornActorBase>;
using CharacterRef = Ref<VornActorCharacter>;
using MonsterRef = Ref<VornActorMonster>;
using ActorList = std::vector<ActorRef>;
// A view of effect rows. A List and a vector both convert to it. See also AsSkillEffects.
using SkillEffects = std::span<const Shared<data::SkillEffect>>;

// For enumerations whose values are bit flags.
template <class Flags>
constexpr bool HasAny(Flags set, Flags bits) {
  return (int32_t(set) & int32_t(bits)) != 0;
}
template <class Flags, class... More>
constexpr Flags Combine(Flags first, More... more) {
  return Flags((int32_t(first) | ... | int32_t(more)));
}

// The origins of statuses that hits, steps and the use of skills or items may cancel.
inline constexpr auto SkillOrItem =
    Combine(net::EffectOriginType::Skill, net::EffectOriginType::Item);
// The origins of statuses that end when their bearer is knocked down or dies.
inline constexpr auto SkillItemOrArea = Combine(SkillOrItem, net::EffectOriginType::Area);
// Also finds targets that are knocked down, hiding or invisible.
inline constexpr auto AnyLivingTarget =
    Combine(data::TargetStatusDetectionType::Incapacitated, data::TargetStatusDetectionType::Hiding,
            data::TargetStatusDetectionType::Invisibility);

}  // namespace battle
