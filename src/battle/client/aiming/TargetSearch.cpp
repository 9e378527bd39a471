/*
 * Finds the best target around a character in three steps: it collects the actors that pass the
 * filter, removes those that may not be targeted, and takes the one with the lowest rank.
 */
#include "battle/client/aiming/TargetSearch.h"

#include <algorithm>
#include <tuple>

#include "battle/actors/VornActorBase.h"

namespace battle::client {
namespace {

using framework::AutoTargetPriority;
using framework::TargetConditionPriority;

// Lower ranks win. For actor types 1 and 2, PlayerFirst prefers 1, while MonsterFirst negates them
// to -1 and -2 and so prefers 2. Otherwise all kinds tie.
int RankOfKind(const VornActorBase& actor, AutoTargetPriority priority) {
  if (priority == AutoTargetPriority::PlayerFirst) return actor.ActorType();
  return priority == AutoTargetPriority::MonsterFirst ? -actor.ActorType() : 0;
}

float RankOfCondition(VornActorBase& actor, TargetConditionPriority condition) {
  if (condition == TargetConditionPriority::LowestHPPercent) {
    return actor.ActorStatistics().HitPointRatio();
  }
  return condition == TargetConditionPriority::LowestHPAmount ? float(actor.Dynamic().HitPoint) : 0;
}

}  // namespace

bool IsUntargetable(VornActorBase& actor, VornActorBase& character) {
  return actor.ActorStatistics().IsUnTarget(&character, data::TargetType::All);
}

ActorRef GetTargetInRange(VornActorBase& character, float range, const TargetFilter& filter,
                          TargetRanking ranking) {
  // Settings fill in only what the caller left open.
  if (const auto* settings = framework::Settings()) {
    if (ranking.Priority == AutoTargetPriority::Any)
      ranking.Priority = settings->Data.AutoTargetPriority;
    if (ranking.Condition == TargetConditionPriority::None) {
      ranking.Condition = settings->Data.TargerConditionPriority;
    }
  }
  Scratch<ActorRef> found;
  ObjectManager::GetActorAround(found, &character, character.Position(), range, filter);
  std::erase_if(found, [&](ActorRef actor) {
    return IsUntargetable(*actor, character) ||
           (ranking.IgnoreIncapacitated && actor->GetIsIncapacitated());
  });
  const auto best = std::ranges::min_element(found, {}, [&](ActorRef actor) {
    // Compared from left to right, so distance decides only between equals: (1, 0.2, 90) beats (1,
    // 0.5, 4).
    return std::tuple(RankOfKind(*actor, ranking.Priority),
                      RankOfCondition(*actor, ranking.Condition),
                      (actor->Position() - character.Position()).LengthSquared());
  });
  // An empty list yields its end, which must not be dereferenced.
  return best == found.end() ? nullptr : *best;
}

}  // namespace battle::client
