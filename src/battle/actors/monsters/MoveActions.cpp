/*
 * Moves monsters in two stages. The choosing actions merely record a pending destination through
 * SetPendingDestination, and a later choice replaces an earlier one. WalkToTargetAction then turns
 * it into path corners, publishes it as TargetPosition and advances one step per call, so no
 * choice has an effect until that action runs. All progress is kept in the monster, because the
 * actions are shared.
 */
#include "battle/actors/monsters/MoveActions.h"

#include "battle/actors/VornActorMonster.h"
#include "battle/actors/monsters/Decisions.h"
#include "data/cache/VornUserCache.h"
#include "engine/core/Time.h"
#include "engine/math/Random.h"
#include "engine/navigation/NavAgent.h"
#include "engine/navigation/Navigation.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"

namespace battle {

REGISTER_CLASS(IdleAction, "Zarn.Vorn.MonsterAI.IdleAction");
REGISTER_CLASS(HaltAction, "Zarn.Vorn.MonsterAI.HaltAction");
REGISTER_CLASS(FindRandomTargetWalk, "Zarn.Vorn.MonsterAI.FindRandomTargetWalk");
REGISTER_CLASS(FindRandomRoamingPositionAction,
               "Zarn.Vorn.MonsterAI.FindRandomRoamingPositionAction");
REGISTER_CLASS(UpdateTargetPositionAction, "Zarn.Vorn.MonsterAI.UpdateTargetPositionAction");
REGISTER_CLASS(WalkToTargetAction, "Zarn.Vorn.MonsterAI.WalkToTargetAction");

namespace {

// Bounds the search when the ground around the zone is mostly not walkable.
constexpr int RoamingAttempts = 30;
constexpr float RoamingSnapDistance = 5;

engine::Random& Dice() {
  return engine::Local<engine::Random>();
}

// False if there is no walkable ground within the distance; nothing changes then.
bool HeadFor(VornActorMonster& monster, const Vector3& point, float distance) {
  const auto ground = engine::Navigation::NearestPoint(
      point, distance, engine::NavAreaMask(engine::NavArea::Walkable));
  if (ground) SetPendingDestination(monster, *ground);
  return ground.has_value();
}

}  // namespace

void SetPendingDestination(VornActorMonster& monster, const Vector3& destination) {
  monster.PendingTargetPosition = destination;
  // The flag, not a change of position, is what triggers planning.
  monster.DirtyTargetDestination = true;
}

void IdleAction::Act(VornActorMonster& monster) {
  // Switches the animation off only when the monster was moving, not in every idle frame.
  if (!monster.IsMoving) return;
  monster.IsMoving = false;
  monster.SetMoveAnimation(false);
}

void HaltAction::Act(VornActorMonster& monster) {
  // Heading for its own position makes Plan find no path that leads away, which clears the
  // corners. Without corners there is nothing to stop.
  if (!monster.NavPathCorners.empty()) SetPendingDestination(monster, monster.Position());
}

void FindRandomTargetWalk::Act(VornActorMonster& monster) {
  if (!monster.CheckIfCooldownElapsed(CooldownType::Random_Move)) return;
  // Leaves the cooldown as it is, unlike the case of a monster that has a target, which restarts
  // it below without choosing a place.
  if (!framework::AppliesRules() || monster.Static().MovementSpeed == 0) return;
  if (monster.TargetUID == -1) {
    Vector3 center = monster.AnchoredPosition();
    float distance = float(RandomRange);
    if (const ActorRef owner = monster.AssistActor()) {
      // Only monsters have a destination. For a character, its position is used.
      if (owner->IsMonster()) center = owner->TargetPosition;
      // A summon keeps closer: a RandomRange of 5 gives it 1 metre.
      distance /= 5;
    } else if (center == Vector3::Zero) {
      // Without a home or a summoner, the monster wanders from wherever it stands.
      center = monster.Position();
    }
    const engine::Vector2 offset = Dice().NextInDisc() * distance;
    // The distance also limits the snap to walkable ground, so the place can lie farther out: an
    // offset of 4 and a snap of 3 in the same direction give 7 with a range of 5.
    HeadFor(monster, center + Vector3(offset.x, 0, offset.y), distance);
  }
  // Also restarts if no ground was found, so the next try comes 5 to 15 seconds later.
  monster.ResetCoolDown(CooldownType::Random_Move, Dice().NextFloat(5, 15));
}

void FindRandomRoamingPositionAction::Act(VornActorMonster& monster) {
  if (!monster.CheckIfCooldownElapsed(CooldownType::Roaming)) return;
  const data::VornUserCache& cache = *data::UserCache();
  // The scale is used as a diameter: 100 gives offsets from -50 to 50.
  const float half = cache.NextCircleScale / 2;
  for (int attempt = 0; cache.NextCirclePosition && attempt < RoamingAttempts; ++attempt) {
    const float x = cache.NextCirclePosition->X + Dice().NextFloat(-half, half);
    const float z = cache.NextCirclePosition->Z + Dice().NextFloat(-half, half);
    if (HeadFor(monster, {x, 1, z}, RoamingSnapDistance)) break;
  }
  monster.ResetCoolDown(CooldownType::Roaming, Dice().NextFloat(2, 6));
}

void UpdateTargetPositionAction::Act(VornActorMonster& monster) {
  if (monster.TargetUID == -1) return;
  const ActorRef target = monster.GetTargetActor();
  // CanDetect is false for a missing target, so the target can be used freely below.
  if (!CanDetect(monster, target, data::TargetType::All)) return monster.ResetTarget();

  const float range = monster.Static().AttackRange;
  const auto isOutOfRange = [&](const Vector3& place) {
    return (target->Position() - place).LengthSquared() > range * range;
  };
  // Tests the place the monster is heading for, so small moves of the target cause no new path.
  // With a range of 2, a target 1.5 from that place changes nothing, but one at 3 does.
  if (isOutOfRange(monster.PendingTargetPosition)) {
    SetPendingDestination(monster, target->Position());
  } else if (isOutOfRange(monster.Position()) && monster.NavPathCorners.empty()) {
    // The monster stopped short of a destination that would have been in range. Resetting the
    // destination to its own position makes the test above fail next time, which sends it towards
    // the target again.
    SetPendingDestination(monster, monster.Position());
  }
}

void WalkToTargetAction::Act(VornActorMonster& monster) {
  if (!monster.DirtyTargetDestination && monster.NavPathCorners.empty()) return;
  // The flag stays raised while the monster can't move, so the plan is made once it can.
  if (!monster.IsMoveable() || !monster.Agent() || !monster.Agent()->IsOnMesh()) return;
  // Lowers the flag so that each choice is planned once; the first step follows in the same call.
  if (std::exchange(monster.DirtyTargetDestination, false)) Plan(monster);
  if (!monster.NavPathCorners.empty()) Walk(monster);
}

void WalkToTargetAction::Plan(VornActorMonster& monster) const {
  std::vector<Vector3>& corners = monster.NavPathCorners;
  // Must be read before FindPath overwrites the corners.
  const bool wasUnderWay = !corners.empty();
  monster.Agent()->Speed = 0;
  monster.NavPathIndex = 0;
  const bool leadsAway =
      monster.Agent()->FindPath(monster.PendingTargetPosition, corners) && !corners.empty() &&
      (corners.back() - monster.Position()).XZ().LengthSquared() > ErrorThreshold;
  if (!leadsAway) {
    corners.clear();
    monster.PendingTargetPosition = monster.Position();
  }
  monster.TargetPosition = monster.PendingTargetPosition;
  // Reports a new path, and also the end of one that was under way, but not a monster that stood
  // still and stays there.
  if (leadsAway || wasUnderWay) monster.OnMoveCallback(monster.TargetPosition, false);
  monster.IsMoving = leadsAway;
  monster.SetMoveAnimation(leadsAway);
}

void WalkToTargetAction::Walk(VornActorMonster& monster) const {
  std::vector<Vector3>& corners = monster.NavPathCorners;
  // The index is kept between calls. Corners already reached are skipped at once, then a single
  // step ends the call.
  for (; monster.NavPathIndex < int32_t(corners.size()); ++monster.NavPathIndex) {
    Vector3 way = corners[std::size_t(monster.NavPathIndex)] - monster.Position();
    way.y = 0;
    if (way.LengthSquared() <= ErrorThreshold) continue;

    const float step = monster.Static().MovementSpeed * engine::Time::UnscaledDelta();
    monster.GetObject().SetForward(way);
    // Never oversteps the corner: with a step of 0.3 and 0.1 left, it moves 0.1.
    monster.Agent()->Move(way.Normalized() * std::min(step, way.Length()));
    monster.SetMoveAnimation(true);
    monster.UpdatePosition();
    return;
  }
  // The path ends as close as possible to the destination, which may not be reachable.
  corners.clear();
  // Making both positions equal to the monster's own lets MoveDecision turn false. IsMoving stays
  // set until IdleAction or the next Plan clears it.
  monster.TargetPosition = monster.PendingTargetPosition = monster.Position();
}

}  // namespace battle
