#pragma once

#include <vector>

#include "battle/actors/AreaShapes.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/Scratch.h"
#include "engine/math/Random.h"

namespace battle {

// Which actors a query returns.
struct TargetFilter {
  data::TargetType Type = data::TargetType::All;
  data::TargetStatusDetectionType Status = data::TargetStatusDetectionType::Normal;
  bool IncludeWard = false;
  bool IncludeBehindObstacle = false;
  bool IncludeActorRadius = false;  // a body counts as inside when half of its radius is
  net::eActorType ActorType = net::eActorType::None;  // Character excludes monsters
};

// Finds actors by their place, and tells who may affect whom. The queries search the interest grid,
// so their cost depends only on the actors nearby. Results are appended to the caller's list; pass
// a Scratch<ActorRef> to avoid allocations.
class ObjectManager {
 public:
  // Measured in three dimensions. The edge of the radius counts as inside.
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

  // Whether baseActor may affect the target in its present state.
  static bool IsTargetObjectActive(ActorRef baseActor, ActorRef target, data::TargetType targetType,
                                   data::TargetStatusDetectionType targetStatusType);
  // Compares only the parties of the two.
  static bool IsTargetType(ActorRef caster, ActorRef target, data::TargetType type);
  static bool IsTargetType(int32_t userPartyId, int32_t targetPartyId, data::TargetType type);
  static bool IsObjectActive(ActorRef actor);
  // Whether it can use things and help others. It is neither dead, knocked down nor stunned.
  static bool CanAct(ActorRef actor);
  static bool IsSameParty(ActorRef caster, ActorRef target);
  static bool IsWard(ActorRef target);
  static int32_t GetPartyId(ActorRef actor);
  // PVP, PVE or None.
  static data::RefAttribute GetPlayerVersusType(net::eActorType casterType,
                                                net::eActorType targetType);

  // Low obstacles do not block the view.
  static bool IsObjectVisible(Vector3 currentPosition, Vector3 targetPosition);
  // Measured from above. The edge of the range is outside.
  static bool IsObjectInRange(Vector3 startPosition, Vector3 targetPosition, float range) {
    return (targetPosition - startPosition).XZ().LengthSquared() < range * range;
  }

  static Ref<engine::Object> GetClosestHidingArea(Vector3 position, float range);
  static void GetAreaEffectAround(std::vector<Ref<engine::Object>>& result, Vector3 centerPosition,
                                  float radius, net::ZarnAreaEffect areaEffectType);

  // Picks distinct elements, with one random draw for each.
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
