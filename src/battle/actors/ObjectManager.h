#pragma once

#include <vector>

#include "battle/actors/AreaShapes.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/Scratch.h"
#include "engine/math/Random.h"

namespace battle {

// Whom a query finds.
struct TargetFilter {
  data::TargetType Type = data::TargetType::All;
  data::TargetStatusDetectionType Status = data::TargetStatusDetectionType::Normal;
  bool IncludeWard = false;
  bool IncludeBehindObstacle = false;
  bool IncludeActorRadius = false;                    // half of a body's radius may lie outside
  net::eActorType ActorType = net::eActorType::None;  // Character leaves monsters out
};

// Who is where, and who may affect whom. Actors come from the interest grid, so a query costs by
// what is near. Results are appended to the caller's list; a Scratch<ActorRef> allocates nothing.
class ObjectManager {
 public:
  // Within the radius in space, its edge included.
  static void GetActorAround(ActorList& result, ActorRef baseActor, Vector3 centerPosition,
                             float radius, const TargetFilter& filter);
  static ActorRef GetClosestObjectRange(ActorRef baseActor, Vector3 position, float range,
                                        const TargetFilter& filter);
  // Those in a skill's area. For a single target or a circle, endPosition is the centre; for a line
  // or a cone it is the direction from startPosition.
  static void FindColliderObjects(ActorList& result, ActorRef user,
                                  const data::SkillLevel& skillLevelData, data::AreaType areaType,
                                  float areaRadius, Vector3 startPosition, Vector3 endPosition,
                                  const TargetFilter& filter);

  // Whether baseActor may affect the target as it is now.
  static bool IsTargetObjectActive(ActorRef baseActor, ActorRef target, data::TargetType targetType,
                                   data::TargetStatusDetectionType targetStatusType);
  // By their parties alone.
  static bool IsTargetType(ActorRef caster, ActorRef target, data::TargetType type);
  static bool IsTargetType(int32_t userPartyId, int32_t targetPartyId, data::TargetType type);
  static bool IsObjectActive(ActorRef actor);
  static bool IsSameParty(ActorRef caster, ActorRef target);
  static bool IsWard(ActorRef target);
  static int32_t GetPartyId(ActorRef actor);
  // PVP, PVE or None.
  static data::RefAttribute GetPlayerVersusType(net::eActorType casterType,
                                                net::eActorType targetType);

  // Low obstacles do not block the view.
  static bool IsObjectVisible(Vector3 currentPosition, Vector3 targetPosition);
  // Seen from above, the edge excluded.
  static bool IsObjectInRange(Vector3 startPosition, Vector3 targetPosition, float range) {
    return (targetPosition - startPosition).XZ().LengthSquared() < range * range;
  }

  static Ref<engine::Object> GetClosestHidingArea(Vector3 position, float range);
  static void GetAreaEffectAround(std::vector<Ref<engine::Object>>& result, Vector3 centerPosition,
                                  float radius, net::ZarnAreaEffect areaEffectType);

  // Distinct elements, with one draw for each.
  template <class T>
  static std::vector<T> GetRandomItemsFromList(std::vector<T> list, int32_t number) {
    std::vector<T> picked;
    while (int32_t(picked.size()) < number && !list.empty()) {
      const auto next =
          list.begin() + engine::Local<engine::Random>().NextInt(0, int32_t(list.size()));
      picked.push_back(std::move(*next));
      list.erase(next);
    }
    return picked;
  }
};

}  // namespace battle
