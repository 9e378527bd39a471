#pragma once

#include <string>
#include <vector>

#include "battle/skills/data/EquipmentActivationInfo.h"
#include "battle/skills/data/ProjectileInfo.h"
#include "data/catalogue/AnimationType.h"
#include "data/tables/SkillTables.h"
#include "engine/graphics/Texture.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace battle {

ENUM(SkillObjectType, int32_t, None, Attack, BuffAndDebuff, Barrier, Summon, Projectile);
ENUM(SkillMoveType, int32_t, MoveForward, MoveForwardByAreaDistance, MoveFollowTarget,
     MoveToPositionBySpeed, MoveToPositionByDuration, Warp);
ENUM(SkillReleaseType, int32_t, Duration, AfterMove);
ENUM(AnimationReleaseType, int32_t, Duration, AfterMove, SkillDuration);
ENUM(CameraShakeTargetType, int32_t, Area, Caster, HitTarget, CasterAndHitTarget);
ENUM(CameraShakeAreaType, int32_t, BySkillRadius, ByValue);
ENUM(BuffStatus, int32_t, None, Hp, PAtk, PDef, MAtk, MDef, Dodge, Critical, AttackSpeed, MoveSpeed,
     SkillCooldownReduction, PentrationRate, LifeSteal, RegenerationRate);
ENUM(DebuffStatus, int32_t, None, Burn, Freeze, Stun, Curse, Poison, Blind, Petrify, Bleeding,
     Knockback, Sleep, Silence, SlowCast, Taunt);

// How a caster behaves while the button of a charged skill is held.
struct ChargeInfo {
  bool IsMoveable = true;
  data::AnimationType AnimationType = {};  // Plays while the caster is held in place.
  EffectInfo ChargeEffect;
  FIELDS(IsMoveable, AnimationType, ChargeEffect)
};

struct BuffAndDebuff {
  BuffStatus BuffStat = {};
  DebuffStatus DebuffStat = {};
  float Dulation = 0;
  float Point = 0;
  float Percent = 0;
  bool IsPercent = false;
  bool IsDebuff = false;
  FIELDS(BuffStat, DebuffStat, Dulation, Point, Percent, IsPercent, IsDebuff)
};

// Members that are part of a skill's file format, but that no code reads. The skill's rows and its
// projectile record are used instead.
struct SkillObjectNotes {
  data::AreaType Area = data::AreaType::Single;
  battle::Pivot Pivot = battle::Pivot::Target;
  float Radius = 1, Angle = 1, Range = 0, RangeMin = 0, RangeMax = 0, Width = 1, Height = 1;
  float CastTime = 0, DelayHit = 0, Delay = 0, HitTargetResetTime = 0, SkillDuration = 0;
  float SkillBaseReleaseTime = 0, SkillHitBaseReleaseTime = 0, EndAnimationBaseReleaseTime = 0;
  float MoveBaseReleaseTime = 0, Damage = 0;
  engine::Vector3 AreaOffset;
  int32_t Hit = 0, MaxHitTarget = -1;
  std::string DisplayName;
  bool Reverse = false, ShowDestinationHit = false, IsCharge = false, SelfCollision = false;
  bool HitTargetReset = false, OutOfAreaReset = false, CancelSkillEffectsWhenFinish = false;
  bool IsNonTarget = false;
  DebuffStatus DebuffStat = {};
  BuffStatus BuffStat = {};
  data::ButtonActivationType ButtonActivationType = {};
  std::vector<BuffAndDebuff> BuffAndDebuffList;
  FIELDS(Area, Pivot, Radius, Angle, Range, RangeMin, RangeMax, Width, Height, CastTime, DelayHit,
         Delay, HitTargetResetTime, SkillDuration, SkillBaseReleaseTime, SkillHitBaseReleaseTime,
         EndAnimationBaseReleaseTime, MoveBaseReleaseTime, Damage, AreaOffset, Hit, MaxHitTarget,
         AS("Name", DisplayName), Reverse, ShowDestinationHit, IsCharge, SelfCollision,
         HitTargetReset, OutOfAreaReset, CancelSkillEffectsWhenFinish, IsNonTarget, DebuffStat,
         BuffStat, ButtonActivationType, BuffAndDebuffList)
};

// How a skill is performed: its timing, movement, projectiles, animations, particles and sounds.
// The numbers for the rules are in the skill's rows. Times are in seconds.
class VornSkillObject : public engine::Asset, public SkillObjectNotes {
 public:
  // Calculates the start times of particles and equipment changes for the speed of this cast.
  void UpdateAnimSpeedMultiplier(float speedMultiplier);

  int32_t SkillId = 0;  // set when the asset is loaded, like the name
  std::string SkillName;
  engine::Shared<engine::Sprite> SkillIcon;
  SkillObjectType Type = SkillObjectType::None;
  bool ReturnExistSkill = false;  // a new cast ends what the previous one has left in the scene
  bool HideCombatButtonAfterUse = false;
  framework::TargetConditionPriority OverrideTargetPriority =
      framework::TargetConditionPriority::None;
  bool IsIgnoreIncapacitated = false;

  battle::SkillReleaseType SkillReleaseType = battle::SkillReleaseType::Duration;
  float SkillReleaseTime = 0;     // from the end of the cast time to the release
  float SkillHitReleaseTime = 0;  // from the release, or a projectile's arrival, to the hit

  bool IsMove = false;
  SkillMoveType MoveType = SkillMoveType::MoveForward;
  float MoveSpeed = 0;
  float MoveDuration = 0;
  float MoveReleaseTime = 0;
  bool IgnoreLowObstacle = false;

  float BaseAnimSpeed = 1;
  float AnimSpeedMultiplier = 1;
  data::AnimationType CastAnimation = {};
  data::AnimationType ReleaseAnimation = {};
  data::AnimationType EndAnimation = {};
  AnimationReleaseType EndAnimationReleaseType = AnimationReleaseType::Duration;
  float EndAnimationReleaseTime = 0;
  std::vector<EquipmentActivationInfo> EquipmentActivationList;

  std::vector<EffectInfo> CastEffectList;
  EffectInfo SkillEffect;  // shown on each target when it is hit
  bool HasHitEffect = false;
  bool UseHitDirection = false;
  EffectInfo SkillHitEffect;  // shown with each damage or healing number
  ProjectileInfo Projectile;
  ChargeInfo Charge;

  bool IsShakeCamera = false;
  float ShakeDuration = 0;
  float ShakeSpeed = 0;
  float ShakeAreaRadius = 0;
  engine::Vector3 ShakeValue;
  battle::CameraShakeTargetType CameraShakeTargetType = battle::CameraShakeTargetType::Area;
  battle::CameraShakeAreaType CameraShakeAreaType = battle::CameraShakeAreaType::BySkillRadius;

  FIELDS(BASE(SkillObjectNotes), SkillId, SkillName, SkillIcon, Type, ReturnExistSkill,
         HideCombatButtonAfterUse, OverrideTargetPriority, IsIgnoreIncapacitated, SkillReleaseType,
         SkillReleaseTime, SkillHitReleaseTime, IsMove, MoveType, MoveSpeed, MoveDuration,
         MoveReleaseTime, IgnoreLowObstacle, BaseAnimSpeed, AnimSpeedMultiplier, CastAnimation,
         ReleaseAnimation, EndAnimation, EndAnimationReleaseType, EndAnimationReleaseTime,
         EquipmentActivationList, CastEffectList, SkillEffect, HasHitEffect, UseHitDirection,
         SkillHitEffect, Projectile, Charge, IsShakeCamera, ShakeDuration, ShakeSpeed,
         ShakeAreaRadius, ShakeValue, CameraShakeTargetType, CameraShakeAreaType)
};

}  // namespace battle
