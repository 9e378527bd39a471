/*
 * Answers the yes-or-no questions that AIState::UpdateState asks once a state's actions have run.
 * Several answers also change the monster: they drop or choose a target, restart cooldowns or pass
 * the target on, so asking twice can differ from asking once. The monster holds its target as a
 * UID, with -1 for none, and the actor is looked up afresh because it may have gone since.
 */
#include "battle/actors/monsters/Decisions.h"

#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorMonster.h"
#include "engine/reflect/Describe.h"

namespace battle {

REGISTER_CLASS(ActiveStateDecision, "Zarn.Vorn.MonsterAI.ActiveStateDecision");
REGISTER_CLASS(AnchoredDecision, "Zarn.Vorn.MonsterAI.AnchoredDecision");
REGISTER_CLASS(AttackDecision, "Zarn.Vorn.MonsterAI.AttackDecision");
REGISTER_CLASS(DetectingPlayerAttack, "Zarn.Vorn.MonsterAI.DetectingPlayerAttack");
REGISTER_CLASS(LookingForTargetDecision, "Zarn.Vorn.MonsterAI.LookingForTargetDecision");
REGISTER_CLASS(MoveDecision, "Zarn.Vorn.MonsterAI.MoveDecision");
REGISTER_CLASS(WaitingInputDecision, "Zarn.Vorn.MonsterAI.WaitingInputDecision");

namespace {

constexpr float BlindAfterTurningHome = 2;  // seconds

// Drops a target that has left the match.
ActorRef TargetOrReset(VornActorMonster& monster) {
  if (monster.TargetUID == -1) return nullptr;
  const ActorRef target = monster.GetTargetActor();
  if (!target) monster.ResetTarget();
  return target;
}

void ClearTarget(VornActorMonster& monster) {
  monster.SetTarget(-1, net::eActorType::None, false);
}

}  // namespace

bool CanDetect(VornActorMonster& monster, ActorRef target, data::TargetType targetType) {
  using enum data::TargetStatusDetectionType;
  // The null check must come first, since the other two conditions use the target.
  if (!target || target->GetIsDead() || target->ActorStatistics().IsUnTarget(&monster, targetType))
    return false;
  const auto notices = [&](data::TargetStatusDetectionType flag) {
    return HasAny(monster.TargetStatusDetectionType, flag);
  };
  const DynamicStatistics& state = target->Dynamic();
  // Each concealing state needs its own flag: a target that is both invisible and hiding is
  // noticed only with Invisibility and Hiding set.
  return (!state.IsIncapacitated || notices(Incapacitated)) &&
         (!state.IsInvisibility || notices(Invisibility)) && (!state.IsHiding || notices(Hiding));
}

bool ActiveStateDecision::Decide(VornActorMonster& monster) {
  const ActorRef target = TargetOrReset(monster);
  if (!target) return false;
  const DynamicStatistics& state = target->Dynamic();
  // Stricter than CanDetect, as the monster's detection flags don't count: an invisible target is
  // dropped even if the monster could notice it. Hiding is not checked.
  if (!state.IsDead && !state.IsIncapacitated && !state.IsInvisibility) return true;
  monster.ResetTarget();
  return false;
}

bool AnchoredDecision::Decide(VornActorMonster& monster) {
  const Vector3 anchor = monster.AnchoredPosition();
  // A zero anchor stands for no home, so such a monster is never called back.
  if (anchor == Vector3::Zero) return true;
  // Measures from the destination, not from where the monster stands, and ignores height. With a
  // range of 10, an offset of 6 and 8 gives 100 <= 100 and still counts as near.
  if ((monster.TargetPosition - anchor).XZ().LengthSquared() <= AnchoredRange * AnchoredRange)
    return true;
  ClearTarget(monster);
  // With the target cleared and no wait left, FindRandomTargetWalk can pick a place near home at
  // once. The second cooldown keeps LookingForTargetDecision from taking the same target straight
  // back.
  monster.ResetCoolDown(CooldownType::Random_Move, 0);
  monster.ResetCoolDown(CooldownType::LookForTarget, BlindAfterTurningHome);
  return false;
}

bool AttackDecision::Decide(VornActorMonster& monster) {
  const ActorRef target = TargetOrReset(monster);
  const float range = monster.Static().AttackRange;
  // Height counts here, unlike in the other distance checks of these decisions.
  return target && monster.IsReady() &&
         (target->Position() - monster.Position()).LengthSquared() <= range * range;
}

bool DetectingPlayerAttack::Decide(VornActorMonster& monster) {
  if (!TargetOrReset(monster)) return false;
  monster.SetSummonTarget(monster.TargetUID, monster.TargetActorType, false);
  return true;
}

bool LookingForTargetDecision::Decide(VornActorMonster& monster) {
  if (!monster.CheckIfCooldownElapsed(CooldownType::LookForTarget)) return false;
  // Restarted before the search, so a failed search waits too. The random interval keeps monsters
  // from all searching in the same frame.
  monster.ResetCoolDown(CooldownType::LookForTarget,
                        engine::Local<engine::Random>().NextFloat(0.06F, 0.1F));
  const ActorRef present = monster.GetTargetActor();
  // A present target is kept by distance alone, even if another enemy is closer.
  if (present && ObjectManager::IsObjectInRange(monster.Position(), present->Position(),
                                                monster.LockTargetDistance())) {
    return true;
  }

  // A monster that assists a character isn't limited to characters as targets; the others are.
  const bool fightsForPlayer = monster.AssistActor() && monster.AssistActor()->IsCharacter();
  const ActorRef found = ObjectManager::GetClosestObjectRange(
      &monster, monster.Position(), monster.Static().SightRange,
      {.Type = data::TargetType::Enemies,
       .Status = monster.TargetStatusDetectionType,
       .IncludeBehindObstacle = IncludeBehideObstacle,
       .ActorType = fightsForPlayer ? net::eActorType::None : net::eActorType::Character});
  if (found) {
    monster.SetTarget(found->UID(), found->Kind(), false);
  } else {
    ClearTarget(monster);
  }
  return bool(found);
}

bool MoveDecision::Decide(VornActorMonster& monster) {
  // True for a new destination that isn't planned yet, or while the monster is still away from the
  // planned one. The default threshold of 1e-4 is a squared distance, so it means 0.01.
  return !engine::ApproximatelyEqual(monster.PendingTargetPosition, monster.TargetPosition) ||
         (monster.TargetPosition - monster.Position()).XZ().LengthSquared() > ErrorThreshold;
}

}  // namespace battle
