#pragma once

#include <optional>

#include "battle/skills/casting/SkillCast.h"
#include "battle/skills/casting/SkillVisuals.h"
#include "battle/skills/projectiles/Flight.h"
#include "battle/skills/projectiles/HitMemory.h"

namespace battle {

struct ProjectileInfo;
class ProjectileSpawner;

// Where one projectile of a cast starts, and how its path differs from the others.
struct ProjectileLaunch {
  Vector3 StartPosition;
  Vector3 TargetPosition;
  Vector3 StartOffset;  // offset from the actor that it sticks to
  Vector3 EndOffset;
  Vector3 TangentA;
  Vector3 TangentB;
  float Angle = 0;  // start position on an orbit, in degrees
  bool IsFromCaster = true;
};

// A pooled projectile of a skill. It flies, orbits or sticks to an actor. It hits once on arrival
// or, if it pierces, everybody on its way. It moves on the server and on clients, but hits only on
// the side that applies the rules.
class Projectile : public engine::Component {
 public:
  void SetUp(ProjectileSpawner& spawner, const SkillCast& cast, const ProjectileLaunch& launch);
  // Shares the memory of hits between the two projectiles of a warp.
  void Link(Projectile& other);
  // Ends it without a hit.
  void Return();

  void OnFixedStep() override;

 private:
  const ProjectileInfo& Info() const;
  bool IsOut() const { return m_Cast.Asset != nullptr; }
  void Fire();
  // Seconds; none if something other than time ends it.
  std::optional<float> Lifetime() const;

  void Fly(float seconds);
  void NormalMove(float seconds);
  bool IsBlockedTowards(const Vector3& point) const;
  void OrbitMove(float seconds);
  void AttachMove();
  // None if the actor that it follows is gone.
  std::optional<Vector3> Anchor() const;
  VornActorBase* Followed() const;

  void Arrive();
  void ShowDestination(const Vector3& position, bool isForced);
  void GetCollisionList(ActorList& actors) const;
  void Hit();
  void KeepNewTargets(ActorList& targets);
  void ForgetAllBut(const ActorList& kept, bool cancelsStatuses);

  SkillCast m_Cast;
  ProjectileLaunch m_Launch;
  Flight m_Flight;
  HitMemory m_Hits;
  ShownEffect m_AttachEffect;
  engine::Ref<ProjectileSpawner> m_Spawner;
  engine::Ref<Projectile> m_LinkProjectile;
  std::optional<double> m_ReturnTime;  // game times
  std::optional<double> m_HitTime;
  bool m_IsReachedDestination = false;
};

}  // namespace battle
