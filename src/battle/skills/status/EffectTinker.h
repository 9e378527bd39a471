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
  float Timer = 0;  // both other than 0 only for a status that has run on the server for a while
  float NextTrigger = 0;
};

// One status that runs on an actor. It keeps the time; what it does stands in EffectHandlers.h.
class EffectTinker {
 public:
  void Initialise(const StatusApplication& application, engine::Shared<data::Effect> effect);
  void Tick(VornActorBase& owner, float elapsed);
  // Whether it neither triggers nor ends by itself any more, and so needs no tick.
  bool IsResting() const;
  // Runs the handler's end, once.
  void End(VornActorBase& owner);
  bool IsRunning() const { return !ForceEnd && !IsCompleted; }

  // Null for one that is not in the match.
  VornActorBase* Caster() const;
  VornActorBase* Target() const;
  VornActorBase* AssistCaster() const;

  int32_t UId = 0;
  engine::Shared<data::Effect> RefEffect;
  engine::Shared<data::SkillEffect> RefSkillEffect;
  float Value = 0;
  float Duration = 0;     // seconds, with the start delay; -1 until it is cancelled
  float Interval = 0;     // seconds between triggers; -1 triggers once
  float Timer = 0;        // seconds that have passed
  float NextTrigger = 0;  // -1 without one
  float Chance = 0;
  int32_t DamageCaused = 0;
  net::EffectValueType ValueType = {};
  net::EffectOriginType OriginType = {};
  bool IsPassive = false;
  bool ForceEnd = false;  // cancelled: it ends in the next tick
  bool IsApplyOnce = false;
  bool IsCompleted = false;
  engine::Vector3 TargetPosition;
  engine::Vector3 CenterPosition;  // what a distance is measured from
  // Id -1 and type 0 stand for nobody.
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
