/*
 * Chooses where an instance appears and builds the actor of a monster there. ChoosePlace yields
 * the position, and BuildMonster checks the ground, loads the actor, sets it up and links it to
 * the instance. When BuildMonster returns false, the instance is unchanged.
 */
#include "battle/world/spawns/Placement.h"

#include "battle/actors/VornActorMonster.h"
#include "battle/actors/VornActorSystem.h"
#include "battle/skills/status/VornActorStatusEffect.h"
#include "battle/world/spawns/InstanceData.h"
#include "data/catalogue/CatalogAssetManager.h"
#include "data/tables/CharacterTables.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"

namespace battle {
namespace {

constexpr float ProbeHeight = 2.5F;
constexpr float ProbeReach = 5;
constexpr uint32_t Walkable = engine::NavAreaMask(engine::NavArea::Walkable);

}  // namespace

Vector3 RandomCircle(const Vector3& center, float radius) {
  engine::Random& random = engine::Local<engine::Random>();
  const engine::Vector2 point = random.NextInDisc();
  // The point is scaled by a random factor between radius - 3 and radius, so 7 to 10 for a radius
  // of 10. For a radius of 1 the range is -2 to 1, which the absolute value turns into 0 to 2.
  const engine::Vector2 offset = point * std::fabs(random.NextFloat(radius - 3, radius));
  return center + Vector3(offset.x, 0, offset.y);
}

Vector3 ChoosePlace(const InstanceData& instance, const net::Position& center, float distance) {
  if (!instance.IsRandom) return center.ToVector3();
  const Vector3 place = RandomCircle(center.ToVector3(), distance);
  // Things inside a wall could not be picked up.
  const auto ground = engine::Navigation::NearestPoint(place, ProbeReach, Walkable);
  // The height of the ground is dropped and y is 0. If no walkable ground is within reach, the
  // random place is used as it is.
  return ground ? Vector3(ground->x, 0, ground->z) : place;
}

bool BuildMonster(InstanceData& instance, const Vector3& place, float rotation, bool alwaysActive) {
  // Probes from a fixed height, whatever the y of the place. This happens before loading, so a
  // place without ground leaves no actor behind.
  if (!engine::Navigation::NearestPoint({place.x, ProbeHeight, place.z}, ProbeReach, Walkable))
    return false;
  const auto asset =
      data::CatalogAssetManager::Get<data::CharacterMonster, data::VornActorMonsterObject>(
          instance.ID);
  if (!asset) return false;
  const ActorRef actor = framework::ZarnFramework::GetSystem<VornActorSystem>()->LoadActorFromAsset(
      asset, {.Group = -1});
  const MonsterRef monster = actor ? actor->AsMonster() : nullptr;
  if (!monster) return false;

  engine::Object& object = monster->GetObject();
  monster->SetUID(instance.UID);
  object.SetPlacement(place, engine::Quaternion::Euler({0, rotation, 0}));
  object.SetActive(true);
  monster->AddAgent();
  monster->Agent()->SetEnabled(true);
  monster->Agent()->Warp(place);
  monster->SetDuration(instance.Duration);
  // Monsters go back to a pool after use, so effects are cleared here instead of being presumed
  // absent.
  monster->ActorStatusEffect().RemoveAllStatus();
  monster->ActorStatistics().IsSpar = false;
  monster->IsShowDamageReceive = asset->IsShowDamageReceive;
  monster->IsHideUI = asset->IsHideUI;
  monster->TargetStatusDetectionType = asset->TargetStatusDetectionType;
  monster->SetAlwaysActive(alwaysActive);
  monster->SetAssistActor(instance.Owner);
  // Without an owner, the summon settings of the instance are ignored, and false and 0 are
  // written.
  monster->IsUseAssistActorStatistic = instance.Owner && instance.IsUseOwnerStatistic;
  monster->ForceUseSkillLevel = instance.Owner ? instance.ForceUseSkillLevel : 0;
  instance.RefferenceObject = &object;
  return true;
}

}  // namespace battle
