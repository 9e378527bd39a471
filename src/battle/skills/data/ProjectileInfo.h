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

// A fixed offset, MinOffset, or a random one between two corners.
struct OffsetDataInfo {
  bool IsRandom = false;
  engine::Vector3 MinOffset;
  engine::Vector3 MaxOffset;
  FIELDS(IsRandom, MinOffset, MaxOffset)

  // Draws x, y and z in this order. A direction other than zero scales x and z by its own.
  engine::Vector3 Offset(const engine::Vector3& direction, engine::Random& random) const;
};

// How the projectiles of a skill fly, hit and end.
struct ProjectileInfo {
  ProjectileType Type = ProjectileType::Normal;
  ProjectileAttachType AttachType = ProjectileAttachType::None;  // whom it orbits or sticks to
  ProjectileDurationType DurationType = ProjectileDurationType::UntilReachDestination;
  ProjectileApplyEffectType ApplyEffectType = ProjectileApplyEffectType::EveryProjectile;
  OffsetDataInfo StartOffset;
  OffsetDataInfo EndOffset;  // The offset from a followed target.
  OffsetDataInfo TangentA;   // the curve's control points, from the start and from the target
  OffsetDataInfo TangentB;
  engine::Easing MoveEase = engine::Easing::Linear;
  int32_t SpawnCount = 1;
  int32_t Hit = 1;
  int32_t MaxHitTarget = -1;  // a piercing projectile ends after so many actors; -1: never
  float Velocity = 1;         // In units of 4 m/s; for an orbit in degrees a second.
  float Duration = 0;
  float DelaySpawn = 0;
  float DelayHit = 0;
  float HitTargetResetTime = 0;
  bool IsAttachRotation = false;
  bool IsRandomTargetPosition = false;
  bool FreezeRotation = false;  // Summons do not turn to the cast's direction.
  bool ImmediateReturnAfterHit = true;
  bool HitHighObstacle = false;
  bool HitAtTargetCenter = false;
  bool HasHitEffect = false;
  bool UseHitDirection = false;
  bool HasDestinationEffect = false;
  bool AlwayCheckHit = false;     // pierces: hits in every frame instead of on arrival
  bool HitTargetReset = false;    // an actor can be hit again after HitTargetResetTime
  bool OutOfAreaReset = false;    // an actor that leaves the area can be hit again
  bool ResetSkillEffects = true;  // An actor that leaves loses the skill's statuses.
  bool CancelSkillEffectsWhenFinish = false;
  bool SpawnAtCasterPosition = false;
  bool UseCasterStatistic = false;  // Summons hit with their summoner's statistics.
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
