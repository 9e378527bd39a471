#pragma once

#include "data/tables/SkillTables.h"

// What statuses do. A handler runs at each trigger, and once more with isCompleted at the end. Keys
// without a handler only change the statistics, whose calculation reads the running statuses.
namespace battle {

class EffectTinker;
class VornActorBase;

// Runs the handler for the status's key, on the sides that the table of handlers lists.
void Effecting(EffectTinker& effect, VornActorBase& owner, bool isCompleted);
// Whether a status with this key has an effect even if its duration is 0.
bool WorksInAnInstant(data::EffectKey key);

// Adds this status to the count of its key, or removes it. Returns whether any status of that key
// still counts.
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
