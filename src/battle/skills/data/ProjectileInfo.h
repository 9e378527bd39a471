#pragma once

#include "battle/skills/data/EffectInfo.h"
#include "engine/math/Easing.h"
#include "engine/math/Random.h"

namespace battle {

ENUM(ProjectileType, int32_t, Normal, Orbit, Attach, Warp);
ENUM(ProjectileAttachType, int32_t, None, Caster, Target, Ground);
ENUM(ProjectileDurationType, int32_t, UntilReachDestination, ParticleDuration, SkillDuration,
     UntilMoveEnd);
ENUM(ProjectileApplyEffectType, int32_t, EveryProjectile, FirstProjectile, LastProjectile);

// Either the fixed offset MinOffset or a random one between two corners.
struct OffsetDataInfo {
  bool IsRandom = false;
  engine::Vector3 MinOffset;
  engine::Vector3 MaxOffset;
  FIELDS(IsRandom, MinOffset, MaxOffset)

  // Draws x, y and z in this order. Unless the direction is zero, x and z are multiplied by those
  // of the direction.
  engine::Vector3 Offset(const engine::Vector3& direction, engine::Random& random) const;
};

// How the projectiles of a skill fly, hit and end.
struct ProjectileInfo {
  ProjectileType Type = ProjectileType::Normal;
  // Actor that it orbits or sticks to.
  ProjectileAttachType AttachType = ProjectileAttachType::None;
  ProjectileDurationType DurationType = ProjectileDurationType::UntilReachDestination;
  ProjectileApplyEffectType ApplyEffectType = ProjectileApplyEffectType::EveryProjectile;
  OffsetDataInfo StartOffset;
  OffsetDataInfo EndOffset;  // offset from a followed target
  OffsetDataInfo TangentA;   // control points of the curve, seen from the start and from the target
  OffsetDataInfo TangentB;
  engine::Easing MoveEase = engine::Easing::Linear;
  int32_t SpawnCount = 1;
  int32_t Hit = 1;
  int32_t MaxHitTarget = -1;  // number of actors after which a piercing projectile ends; -1: never
  float Velocity = 1;         // in units of 4 m/s; for an orbit in degrees per second
  float Duration = 0;
  float DelaySpawn = 0;
  float DelayHit = 0;
  float HitTargetResetTime = 0;
  bool IsAttachRotation = false;
  bool IsRandomTargetPosition = false;
  bool FreezeRotation = false;  // summons do not turn to the direction of the cast
  bool ImmediateReturnAfterHit = true;
  bool HitHighObstacle = false;
  bool HitAtTargetCenter = false;
  bool HasHitEffect = false;
  bool UseHitDirection = false;
  bool HasDestinationEffect = false;
  bool AlwayCheckHit = false;     // piercing: hits in every frame instead of only on arrival
  bool HitTargetReset = false;    // an actor can be hit again after HitTargetResetTime
  bool OutOfAreaReset = false;    // an actor that leaves the area can be hit again
  bool ResetSkillEffects = true;  // an actor that leaves the area loses the skill's statuses
  bool CancelSkillEffectsWhenFinish = false;
  bool SpawnAtCasterPosition = false;
  bool UseCasterStatistic = false;  // summons hit with the statistics of their summoner
  bool UseCasterSkillLevel = false;
  EffectInfo MainEffect;
  EffectInfo HitEffect;
  EffectInfo DestinationEffect;
  FIELDS(Type, AttachType, DurationType, ApplyEffectType, StartOffset, EndOffset, TangentA,
         TangentB, MoveEase, SpawnCount, Hit, MaxHitTarget, Velocity, Duration, DelaySpawn,
         DelayHit, HitTargetResetTime, IsAttachRotation, IsRandomTargetPosition, FreezeRotation,
         ImmediateReturnAfterHit, HitHighObstacle, HitAtTargetCenter, HasHitEffect, UseHitDirection,
         HasDestinationEffect, AlwayCheckHit, HitTargetReset, OutOfAreaReset, ResetSkillEffects,
         CancelSkillEffectsWhenFinish, SpawnAtCasterPosition, UseCasterStatistic,
         UseCasterSkillLevel, MainEffect, HitEffect, DestinationEffect)
};

}  // namespace battle
