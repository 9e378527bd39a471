/*
 * Turns one cast into its projectiles and tracks them until the last has ended.
 * SpawnProjectileSpawner checks the cast, takes a spawner from the pool, registers it and calls
 * SetUp, which prepares one launch per projectile. OnUpdate works through the launches, together
 * or with pauses, and SpawnProjectile aims each one and hands it to a pooled projectile.
 * Projectiles report their end to RemoveProjectile, and the last one leads to
 * ReturnAllProjectiles, which gives the spawner back.
 */
#include "battle/skills/projectiles/ProjectileSpawner.h"

#include <algorithm>

#include "battle/actors/VornActorBase.h"
#include "battle/skills/casting/SeededDraws.h"
#include "battle/skills/data/VornSkillManager.h"
#include "battle/skills/data/VornSkillObject.h"
#include "battle/skills/projectiles/ProjectileRegistry.h"
#include "battle/skills/state/VornActorSkill.h"
#include "engine/reflect/Describe.h"
#include "framework/resources/VornObjectPoolingManager.h"

namespace battle {

using data::AreaType;
using Pools = framework::VornObjectPoolingManager;

REGISTER_CLASS(ProjectileSpawner, "Zarn.Vorn.Skill.ProjectileSpawner");

namespace {

constexpr auto PoolKind = framework::ObjectType::Projectile;
constexpr int32_t MostProjectiles = 100;

// Adds the prefab to the pool the first time its name is needed. The result can be null, which is
// reported here, so callers must check it.
template <class T>
Ref<T> TakeFromPool(const std::string& name) {
  if (!Pools::Contain(PoolKind, name)) Pools::Add(PoolKind, "Prefab/Projectile/" + name, name);
  const Ref<T> taken = Pools::Get<T>(PoolKind, name);
  if (!taken) VornSkillManager::ReportOnce("Can't find " + name);
  return taken;
}

bool IsFromCaster(const SkillCast& cast) {
  return cast.Asset->Projectile.SpawnAtCasterPosition ||
         cast.Skill->OriginType == data::OriginType::Caster;
}

bool CanFly(const SkillCast& cast) {
  const ProjectileInfo& info = cast.Asset->Projectile;
  // Written as a negated comparison, so that a velocity that is not a number is refused too.
  // Immediate movement needs no velocity.
  const bool isStuck = info.Type == ProjectileType::Normal &&
                       info.MoveEase != engine::Easing::Immediately && !(info.Velocity > 0);
  const int32_t count = cast.Level->ProjectileCount;
  if (!isStuck && count >= 0 && count <= MostProjectiles) return true;
  VornSkillManager::ReportOnce("Skill " + std::to_string(cast.Skill->Id) +
                               " has projectiles without speed, or an absurd number of them");
  return false;
}

}  // namespace

int32_t SpawnProjectileSpawner(const SkillCast& cast, const Vector3& targetPosition) {
  static const std::string name = "ProjectileSpawner";
  if (!cast.Caster.Get() || !CanFly(cast)) return 0;
  const Ref<ProjectileSpawner> spawner = TakeFromPool<ProjectileSpawner>(name);
  if (!spawner) return 0;
  const int32_t id = ProjectileRegistry::Current().AddProjectileSpawner(*spawner);
  spawner->SetUp(id, cast, targetPosition);
  return id;
}

void ProjectileSpawner::SetUp(int32_t id, const SkillCast& cast, const Vector3& targetPosition) {
  const ProjectileInfo& info = cast.Asset->Projectile;
  m_UId = id;
  m_Cast = cast;
  m_SpawnCount = 0;
  m_Time = 0;
  // A cast without a seed draws one from the dice of the rules.
  m_Dice.Seed(cast.Seed != NoSeed ? cast.Seed : RuleDice().NextInt(0, INT32_MAX));

  m_StartPosition = cast.Caster.Get()->Position();
  if (!IsFromCaster(cast) && cast.Skill->OriginType == data::OriginType::Target) {
    m_StartPosition = cast.Target.Get() ? cast.Target.Get()->Position() : targetPosition;
  }
  m_TargetPosition = targetPosition;
  const Vector3 way = m_TargetPosition - m_StartPosition;
  // Start and target above each other give no horizontal direction, so the caster's is used.
  m_Forward = way.x != 0 || way.z != 0 ? way.Normalized() : cast.Caster.Get()->Forward();
  if (cast.Skill->IsNormalAttack || cast.Skill->AreaType == AreaType::Linear) {
    m_TargetPosition.y += info.StartOffset.MinOffset.y;
  }

  // A warp has two ends whatever the level says. For the other types a count of 0 still gives one
  // projectile.
  const int32_t count =
      info.Type == ProjectileType::Warp ? 2 : std::max(cast.Level->ProjectileCount, 1);
  m_Launches.assign(std::size_t(count), {.IsFromCaster = IsFromCaster(cast)});
  // Aim later draws from the same dice. Adding, removing or reordering a draw shifts all that
  // follow, so server and clients must keep the same sequence.
  for (ProjectileLaunch& launch : m_Launches) {
    launch.StartOffset = info.StartOffset.Offset({}, m_Dice);
    launch.EndOffset = info.EndOffset.Offset({}, m_Dice);
    launch.TangentA = info.TangentA.Offset({}, m_Dice);
    launch.TangentB = info.TangentB.Offset({}, m_Dice);
  }
  m_SkillLevelDataWithNoEffect = nullptr;
  // Several projectiles share one set of effects here: the copy without effects goes to all but
  // the one that LevelOfNext picks.
  if (count > 1 && info.ApplyEffectType != ProjectileApplyEffectType::EveryProjectile) {
    m_SkillLevelDataWithNoEffect = cast.Level->Copy();
    m_SkillLevelDataWithNoEffect->SkillEffects.Clear();
  }
}

void ProjectileSpawner::OnUpdate() {
  if (m_UId == 0) return;
  if (!m_Cast.Caster.Get()) return ReturnAllProjectiles();
  const float pause = m_Cast.Skill->HitDelay;
  // The first projectile does not wait. With a HitDelay of 0.2 the second leaves no sooner than
  // 0.2 seconds after it; with 0 they all leave in the same update.
  if (m_SpawnCount > 0 && m_Time < pause) {
    m_Time += engine::Time::Delta();
    return;
  }
  while (m_SpawnCount < m_Launches.size()) {
    SpawnProjectile();
    // Raised only after the launch, because SpawnProjectile, Aim and LevelOfNext use it as the
    // index of the current one. It also rises if the pool gave nothing, which skips that launch.
    ++m_SpawnCount;
    m_Time = 0;
    if (pause > 0) break;
  }
}

void ProjectileSpawner::SpawnProjectile() {
  static const std::string name = "Projectile";
  const Ref<Projectile> projectile = TakeFromPool<Projectile>(name);
  if (!projectile) return;
  ProjectileLaunch& launch = m_Launches[m_SpawnCount];
  Aim(launch);
  SkillCast cast = m_Cast;
  cast.Level = LevelOfNext();
  projectile->SetUp(*this, cast, launch);
  // The second end of a warp joins the first one, if that is still out.
  if (cast.Asset->Projectile.Type == ProjectileType::Warp && !m_ProjectileList.empty()) {
    projectile->Link(*m_ProjectileList.front());
  }
  m_ProjectileList.push_back(projectile);
}

void ProjectileSpawner::Aim(ProjectileLaunch& launch) {
  const ProjectileInfo& info = m_Cast.Asset->Projectile;
  const data::SkillLevel& level = *m_Cast.Level;
  const AreaType area = m_Cast.Skill->AreaType;
  launch.StartPosition = m_StartPosition;
  launch.TargetPosition = m_TargetPosition;
  switch (info.Type) {
    case ProjectileType::Normal:
      // The circle is moved at random within the wider area: a width of 8 and a radius of 3 scale
      // the drawn point by 5.
      if (area == AreaType::Circle && info.IsRandomTargetPosition &&
          level.AreaWidth > level.AreaRadius) {
        const engine::Vector2 stray = m_Dice.NextInDisc() * (level.AreaWidth - level.AreaRadius);
        launch.TargetPosition += {stray.x, 0, stray.y};
      } else if (area == AreaType::Single && m_Cast.Target.Get()) {
        // Read at launch, so later projectiles of the cast aim at where the target is by then.
        launch.TargetPosition = m_Cast.Target.Get()->Position();
      }
      launch.StartPosition += info.StartOffset.Offset(m_Forward, m_Dice);
      break;
    case ProjectileType::Orbit:
      // Spreads the projectiles evenly in whole degrees: four start at 0, 90, 180 and 270.
      launch.Angle = float(360 / m_Launches.size() * m_SpawnCount);
      break;
    case ProjectileType::Attach:
      break;
    case ProjectileType::Warp:
      launch.StartPosition += info.StartOffset.Offset(m_Forward, m_Dice);
      // The reachable point is also stored in m_TargetPosition, so the second end starts its own
      // search from the corrected target. Swapping its positions then makes it lead back.
      launch.TargetPosition = m_TargetPosition = m_Cast.Caster.Get()->GetReachablePosition(
          launch.StartPosition, m_TargetPosition, {.IgnoreHighObstacle = true});
      if (m_SpawnCount > 0) std::swap(launch.StartPosition, launch.TargetPosition);
      break;
  }
}

Shared<data::SkillLevel> ProjectileSpawner::LevelOfNext() const {
  const bool isOnFirst =
      m_Cast.Asset->Projectile.ApplyEffectType == ProjectileApplyEffectType::FirstProjectile;
  // Of three projectiles, number 0 carries the effects for FirstProjectile, and otherwise number
  // 2. If SetUp made no copy, they all get the full level.
  const bool carriesEffects = m_SpawnCount == (isOnFirst ? 0 : m_Launches.size() - 1);
  return m_SkillLevelDataWithNoEffect && !carriesEffects ? m_SkillLevelDataWithNoEffect
                                                         : m_Cast.Level;
}

void ProjectileSpawner::RemoveProjectile(Projectile& projectile) {
  std::erase(m_ProjectileList, &projectile);
  // Between two launches the list can be empty while more are to come, so the spawner ends only
  // when all have been launched.
  if (m_ProjectileList.empty() && m_SpawnCount == m_Launches.size()) ReturnAllProjectiles();
}

void ProjectileSpawner::ReturnAllProjectiles() {
  // The id is cleared first, because each returned projectile calls RemoveProjectile, which can
  // lead back here; the second call then stops at once.
  const int32_t id = std::exchange(m_UId, 0);
  if (id == 0) return;
  while (!m_ProjectileList.empty()) {
    const Ref<Projectile> projectile = m_ProjectileList.back();
    // Taken off the list before it returns, so the loop advances whatever RemoveProjectile finds.
    m_ProjectileList.pop_back();
    if (projectile) projectile->Return();
  }
  if (VornActorBase* caster = m_Cast.Caster.Get()) caster->ActorSkill().ForgetSpawner(id);
  // Passes false, since the projectiles have already been returned above.
  ProjectileRegistry::Current().RemoveProjectileSpawner(id, false);
  m_Cast = {};
  Pools::Return(PoolKind, &GetObject());
}

}  // namespace battle
