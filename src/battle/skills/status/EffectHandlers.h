#pragma once

#include "data/tables/SkillTables.h"

// What statuses do. A handler runs at each trigger, and once more with isCompleted at the end. Keys
// without a handler only change the statistics, whose calculation reads the running statuses.
namespace battle {

class EffectTinker;
class VornActorBase;

// Runs the handler of the status's key, on the sides that the table of handlers names.
void Effecting(EffectTinker& effect, VornActorBase& owner, bool isCompleted);
// Whether a status of this key does something even when it lasts no time.
bool WorksInAnInstant(data::EffectKey key);

// Counts this status in or out, and returns whether any of its key counts now.
bool CheckEffectStack(const EffectTinker& effect, VornActorBase& owner, bool isCompleted);
void InterruptSkill(VornActorBase& actor);

using EffectHandler = void(EffectTinker& effect, VornActorBase& owner, bool isCompleted);

// ControlEffects.cpp
EffectHandler EffectKeyStun, EffectKeySilence, EffectKeyBlind, EffectKeyProvoke;
// MovementEffects.cpp
EffectHandler EffectKeyDistance, EffectKeyRandomDistance, EffectKeyKnockback, EffectKeyDrag;
// HealthEffects.cpp
EffectHandler EffectKeyHP, EffectKeyMoveRegeneration, EffectKeyResurrection, EffectKeyInstanceDeath;
// ProtectionEffects.cpp
EffectHandler EffectKeyImmunity, EffectKeyDamageReciever, EffectKeyUntargetable,
    EffectKeyCancelStatus;
// SightEffects.cpp
EffectHandler EffectKeyInvisibility, EffectKeyRevealInvisibility, EffectKeyRevealChest;
// BoostEffects.cpp
EffectHandler EffectKeyReload, EffectKeySkillCooldown, EffectKeyBonusStatistic;
// StealEffect.cpp
EffectHandler EffectKeySteal;

}  // namespace battle
