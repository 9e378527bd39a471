#pragma once

#include <cstdint>

#include "battle/skills/data/SkillRows.h"
#include "engine/math/Vector3.h"

namespace battle {

class VornActorBase;

// One application of a skill effect. Caster and target may be null.
struct StatusApplication {
  VornActorBase* Caster = nullptr;
  VornActorBase* Target = nullptr;
  int32_t DamageCaused = 0;
  engine::Vector3 TargetPosition;
  engine::Shared<data::SkillEffect> SkillEffect;
  net::EffectOriginType OriginType = net::EffectOriginType::Skill;
  bool IsPassive = false;
  bool IsForce = false;  // the effects apply whatever their chances are
  // Applies the effects that are meant for the caster, to the caster. Otherwise the others are
  // applied, to the target.
  bool IsApplySelf = false;
  // These two are 0 except for a status that has already been running on the server.
  float Timer = 0;
  float NextTrigger = 0;
};

// A status as messages name it. Each origin numbers its effects separately.
struct StatusId {
  net::EffectOriginType Origin = {};
  int32_t SkillEffect = 0;

  bool operator==(const StatusId&) const = default;
};

// One running status of an actor. This class keeps its time. EffectHandlers.h has what it does.
class EffectTinker {
 public:
  void Initialise(const StatusApplication& application, engine::Shared<data::Effect> effect);
  void Tick(VornActorBase& owner, float elapsed);
  // True if it needs no more updates, because it neither triggers nor ends by itself.
  bool IsResting() const;
  // Runs the final call of the handler, once.
  void End(VornActorBase& owner);
  bool IsRunning() const { return !ForceEnd && !IsCompleted; }

  // Null if the caster is not in the match.
  VornActorBase* Caster() const;
  VornActorBase* Target() const;
  VornActorBase* AssistCaster() const;

  int32_t UId = 0;
  engine::Shared<data::Effect> RefEffect;
  engine::Shared<data::SkillEffect> RefSkillEffect;
  float Value = 0;
  float Duration = 0;     // seconds including the start delay; -1: until cancelled
  float Interval = 0;     // seconds between triggers; -1 triggers once
  float Timer = 0;        // seconds that have passed
  float NextTrigger = 0;  // -1: no further trigger
  float Chance = 0;
  int32_t DamageCaused = 0;
  net::EffectValueType ValueType = {};
  net::EffectOriginType OriginType = {};
  bool IsPassive = false;
  bool ForceEnd = false;  // cancelled: it ends with the next update
  bool IsApplyOnce = false;
  bool IsCompleted = false;
  engine::Vector3 TargetPosition;
  engine::Vector3 CenterPosition;  // point from which distances are measured
  // Id -1 and type 0 mean no caster.
  int32_t CasterId = -1;
  int32_t CasterType = 0;
  int32_t TargetId = -1;
  int32_t TargetType = 0;
  int32_t AssistCasterId = -1;  // the summoner of a caster that is a summon
  int32_t AssistCasterType = 0;

 private:
  void WorkOutValue(const StatusApplication& application);
  bool IsDue() const;
  bool IsOverdueStart() const;
};

}  // namespace battle
