/*
 * Answers target queries in two stages: the map grid supplies nearby candidates, and tests of
 * distance, party, state and view thin them out. FindColliderObjects builds on GetActorAround and
 * then checks the exact shape of the skill's area. The party rules rest on IsTargetType with two
 * party numbers, which the actor versions call. Nothing is stored here between calls, and the
 * queries that fill a list do not clear it.
 */
#include "battle/actors/ObjectManager.h"

#include <algorithm>
#include <array>

#include "battle/actors/VornActorMonster.h"
#include "battle/skills/areas/VornAreaEffectSystem.h"
#include "battle/world/grid/VornMapSystem.h"
#include "engine/navigation/Navigation.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "framework/core/ZarnFramework.h"

namespace battle {
namespace {

using data::AreaType;
using data::TargetStatusDetectionType;
using data::TargetType;

// Either bit is enough to match, so these sets treat the singular and plural kinds of target
// alike.
constexpr TargetType OwnParty = Combine(TargetType::Ally, TargetType::Allies);
constexpr TargetType OtherParties = Combine(TargetType::Enemy, TargetType::Enemies);
// A cone without an inner radius hits everybody this close in front of it, whatever its angle is.
constexpr float PointBlankRange = 0.72f;
// The largest number of volumes in a search for hiding places.
constexpr std::size_t MostVolumes = 50;

bool IsWithin(const VornActorBase& actor, Vector3 center, float radius, bool includeActorRadius) {
  Vector3 way = actor.Position() - center;
  if (way.LengthSquared() <= radius * radius) return true;
  if (!includeActorRadius) return false;
  // Moves the tested point towards the centre by half the body's radius. With a radius of 5, an
  // actor 5.3 away whose body radius is 1 is tested at 4.8 and counts as inside.
  way -= way.Normalized() * (actor.ActorRadius() / 2);
  return way.LengthSquared() <= radius * radius;
}

// The exact shape of a skill's area, tested after the rough search by radius. End is a centre for
// circles and single targets but a direction for cones. Level is a reference, so the area must not
// outlive the row.
struct SkillArea {
  const data::SkillLevel& Level;
  AreaType Type;
  float Radius;
  Vector3 Start;
  Vector3 End;
  Vector3 UserPosition;

  // The body's radius is 0 if only the position counts.
  bool Covers(Vector3 position, float bodyRadius) const {
    const float half = bodyRadius / 2;
    if (Type == AreaType::Linear) {
      return IsObjectInRect(position, End, Start, Level.AreaWidth + half, Level.AreaHeight + half);
    }
    if (Type != AreaType::Cone) return ObjectManager::IsObjectInRange(position, End, Radius + half);
    // The far edge grows with the body only if it coincides with the radius. With a radius of 6
    // and a body radius of 1, a height of 6 becomes 6.5, while a height of 4 stays 4.
    const float endRange = Level.AreaHeight == Radius ? Radius + half : Level.AreaHeight;
    return IsObjectInCone(position, End, Start, Radius + half, Level.AreaAngle + bodyRadius,
                          Level.AreaWidth, endRange) ||
           (Level.AreaWidth == 0 && Dot((position - Start).Normalized(), End) > 0 &&
            ObjectManager::IsObjectInRange(UserPosition, position, PointBlankRange));
  }
};

}  // namespace

void ObjectManager::GetActorAround(ActorList& result, ActorRef baseActor, Vector3 centerPosition,
                                   float radius, const TargetFilter& filter) {
  // The grid's answer is only a set of candidates, so the exact distance is checked again for
  // each.
  Scratch<ActorRef> near;
  framework::ZarnFramework::GetSystem<VornMapSystem>()->GetActorFromArea(
      near, centerPosition, radius, int32_t(filter.ActorType));
  for (const ActorRef& actor : near) {
    if (!actor || !IsWithin(*actor, centerPosition, radius, filter.IncludeActorRadius)) continue;
    if (actor->ActorStatistics().IsUnTarget(baseActor, filter.Type)) continue;
    if (!filter.IncludeWard && IsWard(actor)) continue;
    if (!IsTargetObjectActive(baseActor, actor, filter.Type, filter.Status)) continue;
    // The view is tested last, so a ray is cast only for actors that passed everything else. It
    // starts at the centre of the search, not at baseActor.
    if (filter.IncludeBehindObstacle || IsObjectVisible(centerPosition, actor->Position())) {
      result.push_back(actor);
    }
  }
}

ActorRef ObjectManager::GetClosestObjectRange(ActorRef baseActor, Vector3 position, float range,
                                              const TargetFilter& filter) {
  Scratch<ActorRef> found;
  GetActorAround(found, baseActor, position, range, filter);
  const auto closest = std::ranges::min_element(
      found, {}, [&](ActorRef actor) { return (actor->Position() - position).LengthSquared(); });
  // Of several actors at the same distance, the first one found wins. An empty search gives none.
  return closest == found.end() ? nullptr : *closest;
}

void ObjectManager::FindColliderObjects(ActorList& result, ActorRef user,
                                        const data::SkillLevel& skillLevelData, AreaType areaType,
                                        float areaRadius, Vector3 startPosition,
                                        Vector3 endPosition, const TargetFilter& filter) {
  if (!user) return;
  Scratch<ActorRef> candidates;
  // Lines and cones search around their start, so areaRadius also limits how far a long line
  // reaches. An area type not named here finds nobody.
  if (areaType == AreaType::Linear || areaType == AreaType::Cone) {
    GetActorAround(candidates, user, startPosition, areaRadius, filter);
  } else if (areaType == AreaType::Circle) {
    GetActorAround(candidates, user, endPosition, areaRadius, filter);
  } else if (areaType == AreaType::Single) {
    // Only the closest actor becomes a candidate. If it then fails the shape test, no other takes
    // its place.
    if (const ActorRef closest = GetClosestObjectRange(user, endPosition, areaRadius, filter)) {
      candidates.push_back(closest);
    }
  }
  const SkillArea area{skillLevelData, areaType,    areaRadius,
                       startPosition,  endPosition, user->Position()};
  for (const ActorRef& actor : candidates) {
    // This test is stricter than the search: without body radii, an actor level with the centre
    // and exactly on a circle's edge passes the search but not Covers.
    if (area.Covers(actor->Position(), filter.IncludeActorRadius ? actor->ActorRadius() : 0)) {
      result.push_back(actor);
    }
  }
}

bool ObjectManager::IsTargetObjectActive(ActorRef baseActor, ActorRef target, TargetType targetType,
                                         TargetStatusDetectionType targetStatusType) {
  if (!baseActor || !target) return false;
  // An actor may target itself by the Self bit alone, and its own death, knock-down or hiding does
  // not matter.
  if (baseActor == target) return HasAny(targetType, TargetType::Self);
  const int32_t ownParty = baseActor->PartyId();
  const int32_t targetParty = target->PartyId();
  if (!IsTargetType(ownParty, targetParty, targetType) || !IsObjectActive(target)) return false;
  const DynamicStatistics& state = target->Dynamic();
  if (state.IsIncapacitated &&
      !HasAny(targetStatusType, TargetStatusDetectionType::Incapacitated)) {
    return false;
  }
  // Concealment never protects against the actor's own party. For others, the Hiding bit lifts
  // both hiding and invisibility.
  return ownParty == targetParty || HasAny(targetStatusType, TargetStatusDetectionType::Hiding) ||
         !(state.IsHiding || state.IsInvisibility);
}

// Self matches the same actor, but so do the ally bits, because an actor shares its own party.
// IsTargetObjectActive is stricter and accepts only Self in that case.
bool ObjectManager::IsTargetType(ActorRef caster, ActorRef target, TargetType type) {
  if (!caster || !target) return false;
  return (caster == target && HasAny(type, TargetType::Self)) ||
         IsTargetType(caster->PartyId(), target->PartyId(), type);
}

bool ObjectManager::IsTargetType(int32_t userPartyId, int32_t targetPartyId, TargetType type) {
  return HasAny(type, userPartyId == targetPartyId ? OwnParty : OtherParties);
}

bool ObjectManager::IsObjectActive(ActorRef actor) {
  return actor && !actor->GetIsDead() && actor->IsActiveInScene();
}

bool ObjectManager::CanAct(ActorRef actor) {
  return actor && !actor->GetIsDead() && !actor->GetIsIncapacitated() && !actor->Dynamic().IsStun;
}

// A missing actor counts as party -1, so two missing actors are in the same party.
bool ObjectManager::IsSameParty(ActorRef caster, ActorRef target) {
  return GetPartyId(caster) == GetPartyId(target);
}

bool ObjectManager::IsWard(ActorRef target) {
  return target && target->IsMonster() &&
         target->AsMonster()->MonsterType == data::CharacterMonsterType::Ward;
}

int32_t ObjectManager::GetPartyId(ActorRef actor) {
  return actor ? actor->PartyId() : -1;
}

// The direction matters: a character hitting a monster is PVE, but a monster hitting a character
// is None.
data::RefAttribute ObjectManager::GetPlayerVersusType(net::eActorType casterType,
                                                      net::eActorType targetType) {
  if (casterType != net::eActorType::Character) return data::RefAttribute::None;
  if (targetType == net::eActorType::Character) return data::RefAttribute::PVP;
  return targetType == net::eActorType::Monster ? data::RefAttribute::PVE
                                                : data::RefAttribute::None;
}

bool ObjectManager::IsObjectVisible(Vector3 currentPosition, Vector3 targetPosition) {
  // Asks the navigation data and not the physics colliders, so an obstacle unknown to navigation
  // does not block the view.
  const auto hit = engine::Navigation::CastRay(currentPosition, targetPosition);
  return !hit || hit->Area == engine::NavArea::LowObstacle;
}

Ref<engine::Object> ObjectManager::GetClosestHidingArea(Vector3 position, float range) {
  std::array<Ref<engine::Collider>, MostVolumes> found;
  const int count = engine::Physics::OverlapSphere(
      position, range, engine::LayerMask(engine::LayerIndex("HidingArea")), found);
  // Only the first count entries were filled; the rest of the array is empty and must not reach
  // the comparison below.
  const std::span volumes(found.data(), std::size_t(count));
  const auto closest = std::ranges::min_element(volumes, {}, [&](Ref<engine::Collider> volume) {
    // Measured to the object's position and not to the nearest edge, so a large volume that
    // contains the point can lose to a small one nearby.
    return (volume->GetObject().Position() - position).LengthSquared();
  });
  return closest == volumes.end() ? nullptr : &(*closest)->GetObject();
}

void ObjectManager::GetAreaEffectAround(std::vector<Ref<engine::Object>>& result,
                                        Vector3 centerPosition, float radius,
                                        net::ZarnAreaEffect areaEffectType) {
  for (const Ref<AreaEffect>& area : VornAreaEffectSystem::I().Areas()) {
    if (!area || !area->IsActiveAndEnabled() || area->Info.EffectKey != areaEffectType) continue;
    engine::Object& object = area->GetObject();
    // Finds areas that overlap the circle, not just those centred in it. With a radius of 3 and an
    // area radius of 2, a distance of 4.9 counts and 5 does not.
    if (IsObjectInRange(centerPosition, object.Position(), radius + area->AreaEffectRadius)) {
      result.push_back(&object);
    }
  }
}

}  // namespace battle
