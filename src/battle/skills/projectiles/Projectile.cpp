/*
 * Moves pooled projectiles, lets them hit and ends them. SetUp stores the cast and calls Fire,
 * which places the object; after that OnFixedStep drives it, Normal and Warp through Fly, Orbit
 * and Attach around their anchor. Fly calls NormalMove, which notes the time of the hit on
 * reaching the target, and Arrive then hits or summons. Hit collects actors by the area of the
 * skill and passes them to CombatSystem. m_Cast ties this together: while its asset is set the
 * projectile is out, and Return clears it, so IsOut must be asked again after a call that can end
 * the projectile.
 */
#include "battle/skills/projectiles/Projectile.h"

#include <algorithm>

#include "battle/actors/combat/CombatSystem.h"
#include "battle/skills/casting/CoreSkill.h"
#include "battle/skills/casting/SkillTargets.h"
#include "battle/skills/casting/Summoning.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/projectiles/ProjectileSpawner.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace battle {

using data::AreaType;
using engine::Easing;
using engine::Time;
using framework::AppliesRules;

REGISTER_CLASS(Projectile, "Zarn.Vorn.Skill.Projectile");

namespace {

// A Velocity of 5 becomes 20 metres per second. This holds for Normal projectiles; OrbitMove reads
// Velocity as degrees per second.
constexpr float MetresPerVelocity = 4;
// A piercing projectile searches for targets at least once per this many metres, however fast it
// is.
constexpr float LongestStep = 0.4f;
constexpr int MostSteps = 32;

Vector3 OnFloor(const Vector3& point) {
  return {point.x, 0, point.z};
}

}  // namespace

const ProjectileInfo& Projectile::Info() const {
  return m_Cast.Asset->Projectile;
}

void Projectile::SetUp(ProjectileSpawner& spawner, const SkillCast& cast,
                       const ProjectileLaunch& launch) {
  m_Spawner = &spawner;
  m_Cast = cast;
  m_Launch = launch;
  m_ReturnTime = m_HitTime = std::nullopt;
  m_IsReachedDestination = false;
  Fire();
  // Must come after Fire, which sets the position and the target shown here, and before Lifetime,
  // which can ask this effect for its duration.
  m_AttachEffect = SkillVisuals::Current().ShowFlight(m_Cast, GetObject(), m_Flight.TargetPosition);
  if (const std::optional<float> seconds = Lifetime()) m_ReturnTime = Time::Now() + *seconds;
}

void Projectile::Link(Projectile& other) {
  m_LinkProjectile = &other;
  other.m_LinkProjectile = this;
}

// Places the object for its first frame. The caster must exist, because it is read without a
// check.
void Projectile::Fire() {
  const VornActorBase& caster = *m_Cast.Caster.Get();
  const ProjectileInfo& info = Info();
  // The object comes from a pool, so this also clears the time and the curve of its previous
  // flight.
  m_Flight = {};
  m_Flight.StartPosition = m_Launch.StartPosition;
  m_Flight.TargetPosition = m_Launch.TargetPosition;
  if (m_Cast.Asset->Type == SkillObjectType::Summon && info.SpawnAtCasterPosition) {
    m_Flight.TargetPosition = caster.Position();
  } else if (const VornActorBase* followed = Followed()) {
    m_Flight.TargetPosition = followed->Position();
  }
  m_Flight.Ease = info.MoveEase;
  // The other types keep speed 0. For a Warp projectile this means that its flight counts as
  // complete at the first step.
  if (info.Type == ProjectileType::Normal) {
    m_Flight.Speed = info.Velocity * MetresPerVelocity;
    m_Flight.Bend(m_Launch.TangentA, m_Launch.TangentB);
  }

  const Vector3 way = m_Flight.TargetPosition - m_Flight.StartPosition;
  const bool startsAtTarget = info.MoveEase == Easing::Immediately && !m_Launch.IsFromCaster;
  GetObject().SetPosition(startsAtTarget ? m_Flight.TargetPosition : m_Flight.StartPosition);
  // A path without horizontal length gives no direction, so the projectile then faces the way the
  // caster does.
  GetObject().SetForward(OnFloor(way).Normalized() == Vector3::Zero ? caster.Forward() : way);
  // OrbitMove and AttachMove read the anchor without checking it, so they must not run without
  // one.
  if (!Anchor()) return;
  if (info.Type == ProjectileType::Orbit) OrbitMove(0);
  if (info.Type == ProjectileType::Attach) AttachMove();
}

std::optional<float> Projectile::Lifetime() const {
  const ProjectileInfo& info = Info();
  // A level without a positive duration falls through to the next check and gives no time limit.
  if (info.DurationType == ProjectileDurationType::SkillDuration && m_Cast.Level->Duration > 0) {
    return m_Cast.Level->Duration;
  }
  if (info.DurationType != ProjectileDurationType::ParticleDuration) return std::nullopt;
  if (!framework::IsServer()) return SkillVisuals::Current().DurationOf(m_AttachEffect);
  // The server has no particles. A projectile that never arrives lasts as long as its effect.
  if (info.Type == ProjectileType::Normal) return std::nullopt;
  return info.MainEffect.Duration;
}

void Projectile::OnFixedStep() {
  if (!IsOut()) return;
  // Losing the caster or running out of time ends the projectile before it moves or hits again.
  if (!m_Cast.Caster.Get() || (m_ReturnTime && Time::Now() >= *m_ReturnTime)) return Return();
  const ProjectileType type = Info().Type;
  if (type == ProjectileType::Normal || type == ProjectileType::Warp) return Fly(Time::Delta());

  if (!Anchor()) return Return();
  if (type == ProjectileType::Orbit) OrbitMove(Time::Delta());
  if (type == ProjectileType::Attach) AttachMove();
  // Comes after the move, so that the search for targets uses the new position.
  if (Info().AlwayCheckHit) Hit();
}

void Projectile::Fly(float seconds) {
  const bool pierces = Info().AlwayCheckHit;
  const int steps =
      pierces ? std::clamp(int(std::ceil(seconds * m_Flight.Speed / LongestStep)), 1, MostSteps)
              : 1;
  // A move or a hit can return the projectile, which empties m_Cast. Info would then have no asset
  // to read, so IsOut is asked before each further use.
  for (int step = 0; step < steps && IsOut(); ++step) {
    NormalMove(seconds / float(steps));
    if (pierces && IsOut()) Hit();
  }
  if (IsOut() && m_HitTime && Time::Now() >= *m_HitTime) Arrive();
}

void Projectile::NormalMove(float seconds) {
  if (m_IsReachedDestination) return;
  const ProjectileInfo& info = Info();
  m_Flight.Advance(seconds);
  const VornActorBase* target = m_Cast.Target.GetActive();
  // A skill with a single target follows it. Once the target is no longer active, the last known
  // position stays the destination.
  if (target && m_Cast.Skill->AreaType == AreaType::Single) {
    m_Flight.TargetPosition =
        (info.HitAtTargetCenter ? target->GetCenter() : target->Position()) + m_Launch.EndOffset;
  }

  engine::Object& object = GetObject();
  if (info.MoveEase == Easing::Immediately) {
    const bool isSpray = m_Cast.Skill->AreaType == AreaType::Cone && m_Launch.IsFromCaster;
    // A cone from the caster stays at its start, because its hit area is measured from there;
    // other immediate projectiles jump to the target without a test for obstacles.
    object.SetPosition(isSpray ? m_Flight.StartPosition : m_Flight.TargetPosition);
  } else {
    const Vector3 point = m_Flight.Point();
    // The test runs before the move, so the effect appears on the near side of the obstacle, and
    // the projectile ends without a hit.
    if (IsBlockedTowards(point)) {
      ShowDestination(object.Position(), true);
      return Return();
    }
    if (!m_Flight.HasArrived()) {
      // The object must turn before it moves, since afterwards it already stands on the point.
      // Equal points give no direction and are skipped.
      if (!ApproximatelyEqual(point, object.Position())) object.LookAt(point);
      return object.SetPosition(point);
    }
    // A piercing projectile has searched for targets along its way and needs no hit on arrival.
    if (info.AlwayCheckHit) return Return();
    object.SetPosition(m_Flight.TargetPosition);
  }
  m_IsReachedDestination = true;
  // A piercing projectile that arrived immediately gets no hit time, so Arrive does not run for
  // it. Fly calls Hit instead, which ends a Normal one in the same step, while a Warp one stays
  // out.
  if (!info.AlwayCheckHit) m_HitTime = Time::Now() + m_Cast.Asset->SkillHitReleaseTime;
}

bool Projectile::IsBlockedTowards(const Vector3& point) const {
  // A projectile whose single target is gone is stopped by obstacles even if its data does not ask
  // for that.
  const bool isStray = m_Cast.Skill->AreaType == AreaType::Single && !m_Cast.Target.Get();
  return (Info().HitHighObstacle || isStray) &&
         !ObjectManager::IsObjectVisible(OnFloor(GetObject().Position()), OnFloor(point));
}

VornActorBase* Projectile::Followed() const {
  if (Info().AttachType == ProjectileAttachType::Caster) return m_Cast.Caster.GetActive();
  if (Info().AttachType == ProjectileAttachType::Target) return m_Cast.Target.GetActive();
  return nullptr;
}

std::optional<Vector3> Projectile::Anchor() const {
  if (Info().AttachType == ProjectileAttachType::Ground) return m_Flight.TargetPosition;
  const VornActorBase* followed = Followed();
  return followed ? std::optional(followed->Position()) : std::nullopt;
}

// Angle 0 lies along z and 90 along x, at AreaDistance from the anchor. The position is set before
// the angle grows, so a call with 0 seconds shows the starting angle. A Velocity of 90 makes a
// quarter turn per second.
void Projectile::OrbitMove(float seconds) {
  const float radians = m_Launch.Angle * engine::Deg2Rad;
  const Vector3 outwards{engine::Sin(radians), 0, engine::Cos(radians)};
  GetObject().SetPosition(OnFloor(*Anchor()) + Info().StartOffset.MinOffset +
                          outwards * m_Cast.Level->AreaDistance);
  m_Launch.Angle += Info().Velocity * seconds;
}

void Projectile::AttachMove() {
  GetObject().SetPosition(*Anchor() + m_Launch.StartOffset);
  const VornActorBase* followed = Followed();
  if (followed && Info().IsAttachRotation) GetObject().SetForward(followed->Forward());
}

void Projectile::Arrive() {
  // Cleared first, so that a projectile that stays out after arriving does not arrive again in the
  // next step.
  m_HitTime.reset();
  ShowDestination(GetObject().Position(), false);
  if (m_Cast.Asset->Type == SkillObjectType::Summon) {
    // Copied, so that the summoning does not depend on m_Cast, which Return empties.
    const SkillCast cast = m_Cast;
    if (AppliesRules())
      Summon(cast, *cast.Caster.Get(), m_Flight.TargetPosition, GetObject().Forward());
    return Return();
  }
  Hit();
  // Hit has already ended a Normal projectile. This ends a Warp one that lasts only until it
  // arrives; otherwise OnFixedStep goes on with it.
  if (IsOut() && (Info().Type == ProjectileType::Normal ||
                  Info().DurationType == ProjectileDurationType::UntilReachDestination)) {
    Return();
  }
}

void Projectile::ShowDestination(const Vector3& position, bool isForced) {
  const VornSkillObject& asset = *m_Cast.Asset;
  if (isForced || Info().HasDestinationEffect) {
    SkillVisuals::Current().ShowDestination(m_Cast, position, GetObject().Forward());
  }
  if (asset.CameraShakeTargetType == CameraShakeTargetType::HitTarget) return;
  CoreSkill::DoCameraShake(asset, position, m_Cast.Level->AreaRadius, m_Cast.Caster.Get(), nullptr);
}

void Projectile::GetCollisionList(ActorList& actors) const {
  const ActorRef caster = m_Cast.Caster.Get();
  const data::SkillLevel& level = *m_Cast.Level;
  const TargetFilter filter = HitFilter(*m_Cast.Skill);
  const AreaType area = m_Cast.Skill->AreaType;
  if (area == AreaType::Single) {
    const ActorRef target = m_Cast.Target.Get();
    if (ObjectManager::IsTargetObjectActive(caster, target, filter.Type, filter.Status)) {
      actors.push_back(target);
    }
  } else if (area == AreaType::Cone || (area == AreaType::Linear && !Info().AlwayCheckHit)) {
    ObjectManager::FindColliderObjects(actors, caster, level, area, level.AreaDistance,
                                       OnFloor(m_Flight.StartPosition),
                                       OnFloor(GetObject().Forward()).Normalized(), filter);
  } else {
    // A line without a radius uses half its width: a width of 3 searches 1.5 metres around the
    // projectile.
    const bool isByWidth = area == AreaType::Linear && level.AreaRadius == 0;
    ObjectManager::GetActorAround(actors, caster, OnFloor(GetObject().Position()),
                                  isByWidth ? level.AreaWidth / 2 : level.AreaRadius, filter);
  }
}

void Projectile::Hit() {
  const SkillCast cast = m_Cast;  // a copy, because a hit can end the caster and this projectile
  const ProjectileInfo& info = Info();
  if (AppliesRules()) {
    Scratch<ActorRef> targets;
    GetCollisionList(targets);
    if (info.AlwayCheckHit) KeepNewTargets(targets);
    if (!targets.empty()) {
      const Vector3 position =
          info.Type == ProjectileType::Warp ? m_Flight.StartPosition : GetObject().Position();
      CombatSystem::I().ApplySkill(*cast.Skill, *cast.Level, cast.Asset.Get(), cast.Caster.Get(),
                                   targets, position);
    }
  }
  // A negative MaxHitTarget means no limit. With 3, the third remembered actor ends a Normal
  // projectile. If the hit itself has already ended it, Return does nothing.
  const bool isSpent = info.MaxHitTarget >= 0 && m_Hits.Count() >= info.MaxHitTarget;
  if (info.Type == ProjectileType::Normal && (isSpent || m_IsReachedDestination)) Return();
}

// Forgetting comes before filtering, so that an actor whose time is over, or who has left the
// area, can be hit again in this same step.
void Projectile::KeepNewTargets(ActorList& targets) {
  const ProjectileInfo& info = Info();
  if (info.HitTargetReset) m_Hits.ForgetOlderThan(info.HitTargetResetTime);
  if (info.OutOfAreaReset && m_Hits.Count() > 0) {
    Scratch<ActorRef> inside(targets);
    // The area of the linked projectile counts as inside, so going from one end of a warp to the
    // other is not leaving.
    if (m_LinkProjectile) m_LinkProjectile->GetCollisionList(inside);
    ForgetAllBut(inside, info.ResetSkillEffects);
  }
  const bool isLimited = info.Type == ProjectileType::Normal && info.MaxHitTarget >= 0;
  // Actors are remembered while the list is filtered, so each one accepted counts towards the
  // limit at once. With a limit of 3, two remembered and four new targets, one is kept. The linked
  // projectile remembers it too and does not hit it again.
  std::erase_if(targets, [&](const ActorRef& target) {
    if (m_Hits.Knows(*target) || (isLimited && m_Hits.Count() >= info.MaxHitTarget)) return true;
    m_Hits.AddHitActor(*target);
    if (m_LinkProjectile) m_LinkProjectile->m_Hits.AddHitActor(*target);
    return false;
  });
}

void Projectile::ForgetAllBut(const ActorList& kept, bool cancelsStatuses) {
  Scratch<ActorRef> forgotten;
  m_Hits.ForgetAllBut(kept, forgotten);
  if (!cancelsStatuses) return;
  for (const ActorRef& actor : forgotten) {
    CombatSystem::I().PerformCancelStatus(actor, net::EffectOriginType::Skill,
                                          m_Cast.Level->SkillEffects.Items());
  }
}

void Projectile::Return() {
  if (!IsOut()) return;
  // Needs the level and the skill, so it must run before m_Cast is cleared. It also empties the
  // memory for the next use of the pooled object.
  ForgetAllBut({}, Info().CancelSkillEffectsWhenFinish ||
                       m_Cast.Skill->Type == data::SkillType::PassiveAura);
  if (Info().ImmediateReturnAfterHit) {
    SkillVisuals::Current().End(m_AttachEffect);
  } else {
    SkillVisuals::Current().FadeOut(m_AttachEffect, GetObject().Position());
  }
  // From here on IsOut is false, so a repeated call to Return stops at its first line.
  m_Cast = {};
  // The link is cut on both sides; otherwise the other projectile would go on using one that is
  // back in the pool.
  if (const Ref<Projectile> other = std::exchange(m_LinkProjectile, nullptr)) {
    other->m_LinkProjectile = nullptr;
  }
  framework::VornObjectPoolingManager::Return(framework::ObjectType::Projectile, &GetObject());
  // Comes last, because the spawner can return itself to its pool when this was its last
  // projectile.
  if (m_Spawner) m_Spawner->RemoveProjectile(*this);
}

}  // namespace battle
