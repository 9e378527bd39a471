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

// The vocabulary that all rules of a match share.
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
// A view of effect rows, which a List or a vector converts to. See also AsSkillEffects.
using SkillEffects = std::span<const Shared<data::SkillEffect>>;

// For the enumerations that are sets of bits.
template <class Flags>
constexpr bool HasAny(Flags set, Flags bits) {
  return (int32_t(set) & int32_t(bits)) != 0;
}
template <class Flags, class... More>
constexpr Flags Combine(Flags first, More... more) {
  return Flags((int32_t(first) | ... | int32_t(more)));
}

// The statuses that hits, steps and the use of skills or items may cancel.
inline constexpr auto SkillOrItem =
    Combine(net::EffectOriginType::Skill, net::EffectOriginType::Item);
// The statuses that end when their bearer falls.
inline constexpr auto SkillItemOrArea = Combine(SkillOrItem, net::EffectOriginType::Area);
// Finds those who are knocked down, hiding or invisible too.
inline constexpr auto AnyLivingTarget =
    Combine(data::TargetStatusDetectionType::Incapacitated, data::TargetStatusDetectionType::Hiding,
            data::TargetStatusDetectionType::Invisibility);

}  // namespace battle
