/*
 * Turns joystick input and navmesh paths into movement directions. Navigate passes input to
 * NavigateDirection, while an automatic walk computes a direction at each fixed step; both end in
 * PredictMoveRequest, which moves the character and raises OnDirectionChanged, or hands over to
 * OnMoveCommand in a standalone game. On the server, MoveActor applies a direction for a user id.
 * The running walks are kept by uid in m_AutoMoveDict, and manual input cancels the walk of the
 * local character.
 */
#include "battle/world/movement/NavigationSystem.h"

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/ObjectManager.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/combat/CombatSystem.h"
#include "battle/world/grid/VornMapSystem.h"
#include "data/cache/VornUserCache.h"
#include "engine/navigation/NavAgent.h"
#include "engine/reflect/Describe.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"

namespace battle {

using engine::Vector2;

REGISTER_CLASS(NavigationSystem, "Zarn.Vorn.Navigation.NavigationSystem");

namespace {

constexpr float GridStepSquared = 0.01F;  // offline, the grid is updated every 0.1 m
// The direction of a path varies slightly. Without this limit, each variation would cause a
// request.
constexpr float SameDirectionSquared = 0.0004F;

// A stop is accepted even during a skill or a stun. Otherwise the character would continue to walk
// afterwards.
bool Obeys(const VornActorCharacter& actor, Vector2 direction) {
  return actor.IsMoveable() || (direction == Vector2::Zero && !actor.GetIsDead());
}

// A target without an actor component is lost only when its object is gone or inactive. An actor
// is also lost when it dies, or when it hides from a follower outside its party.
bool IsLost(Ref<engine::Object> target, ActorRef targetActor, ActorRef follower) {
  if (!target || !target->IsActiveInScene()) return true;
  if (!targetActor) return false;
  const DynamicStatistics& state = targetActor->Dynamic();
  const bool isHidden = state.IsHiding || state.IsInvisibility;
  return state.IsDead || (isHidden && !ObjectManager::IsSameParty(follower, targetActor));
}

}  // namespace

void NavigationSystem::Init(Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "NavigationSystem";
  m_UserCache = data::UserCache();
  m_MapSystem = framework::ZarnFramework::GetSystem<VornMapSystem>();
}

void NavigationSystem::Navigate(Vector2 direction, bool isAutoNavigated) {
  const Vector2 unit = direction.Normalized();
  if (!IsAutoPlay) NavigateDirection(unit.x, unit.y, isAutoNavigated);
  // Assigned last, because NavigateDirection may cancel a walk, and that calls Navigate again with
  // zero, which clears the flag.
  m_IsSteered = direction != Vector2::Zero && !isAutoNavigated;
}

void NavigationSystem::NavigateDirection(float x, float z, bool isAutoNavigated) {
  const CharacterRef actor = OwnCharacter();
  if (!actor || !actor->Agent() || !actor->Agent()->IsEnabled()) return;
  // The server also refuses directions while the character is held or provoked, so the next one is
  // sent again.
  if (!Obeys(*actor, {x, z}) || actor->Dynamic().IsProvoked) return ResetDirection();
  if (!isAutoNavigated) StopAutoNavigation();
  PredictMoveRequest(*actor, x, z);
}

void NavigationSystem::PredictMoveRequest(VornActorCharacter& actor, float x, float z) {
  const Vector2 direction(x, z);
  // Stores the new direction and compares it with the old one in one step. It comes before the
  // standalone branch, so DoMoveToTarget can compare with the last direction in offline games too.
  const bool isChanged = std::exchange(m_LockDirection, direction) != direction;
  if (framework::IsStandalone()) return OnMoveCommand(actor, direction);

  const bool isWalking = direction != Vector2::Zero && actor.IsMoveable();
  actor.SetMoveAnimation(isWalking);
  actor.SmoothMove(x, z, m_ErrorPosition.x, m_ErrorPosition.y);
  // While walking, only a changed direction is raised, but a stop is raised at every call.
  // Starting from zero, the calls (1, 0), (1, 0), (0, 0), (0, 0) raise three events.
  if (isChanged || !isWalking) OnDirectionChanged(direction);
}

void NavigationSystem::OnMoveCommand(VornActorCharacter& actor, Vector2 direction) {
  if (!Obeys(actor, direction) || !actor.IsActiveAndEnabled()) return;
  actor.SetMoveAnimation(direction != Vector2::Zero);
  actor.SmoothMove(direction.x, direction.y);
  // The stored position changes only with a report, so small steps add up. A move of 0.05 m gives
  // 0.0025 and is not reported yet.
  if ((actor.Position() - m_ActorStandalonePosition).LengthSquared() <= GridStepSquared) return;
  m_ActorStandalonePosition = actor.Position();
  m_MapSystem->UpdateActorPosition(actor.UID(), net::Position(m_ActorStandalonePosition));
}

void NavigationSystem::MoveActor(int32_t targetUserId, Vector2 direction, bool isServerForceMove) {
  const CharacterRef actor = FindCharacter(targetUserId);
  if (!actor || !actor->UserDetail || !Obeys(*actor, direction)) return;
  actor->SmoothMove(direction.x, direction.y);
  OnActorSteered(targetUserId, direction, isServerForceMove);
}

void NavigationSystem::NavigateByNavmesh(ActorRef actor, Ref<engine::Object> lockTarget,
                                         float reachedDistance, bool untilTargetVisible,
                                         std::function<void()> destinationReachedCallback) {
  const CharacterRef character = actor ? actor->AsCharacter() : nullptr;
  // The empty entry reserves the uid before the routine starts, so a second request for the same
  // actor fails here.
  if (!character || !character->Agent() || !m_AutoMoveDict.try_emplace(actor->UID()).second) return;
  const int32_t uid = actor->UID();
  const engine::RoutineHandle walk =
      StartRoutine(DoMoveToTarget(character, lockTarget, reachedDistance, untilTargetVisible,
                                  std::move(destinationReachedCallback)));
  // A walk that is already over has erased its entry. Storing its handle would bring the entry
  // back and block later walks of this actor.
  if (walk.IsRunning()) m_AutoMoveDict[uid] = walk;
}

engine::Routine NavigationSystem::DoMoveToTarget(CharacterRef actor, Ref<engine::Object> target,
                                                 float reachedDistance, bool untilTargetVisible,
                                                 std::function<void()> reached) {
  // Copied now, because the entry must be erased at the end even if the actor no longer exists.
  const int32_t uid = actor->UID();
  const Ref<engine::NavAgent> agent = actor->Agent();
  const ActorRef targetActor = target ? target->GetComponent<VornActorBase>() : nullptr;
  // Call it only after IsLost has returned false, since it dereferences the target. The distance
  // includes height: with a reachedDistance of 2, an offset of (1, 1, 1) gives 3 against 4 and is
  // close enough.
  const auto isThere = [&] {
    const Vector3 from = actor->Position();
    return (target->Position() - from).LengthSquared() <= reachedDistance * reachedDistance &&
           (!untilTargetVisible || ObjectManager::IsObjectVisible(from, target->Position()));
  };

  std::optional<Vector3> plannedFor;
  while (actor && actor->IsActiveInScene() && IsStanding(*actor) &&
         !IsLost(target, targetActor, actor) && !isThere()) {
    // Empty at first, so the first pass always plans a path. After that a new one is requested
    // only when the target has moved.
    if (plannedFor != target->Position()) {
      plannedFor = target->Position();
      // The agent only supplies the path. The movement itself comes from PredictMoveRequest.
      agent->Speed = 0;
      if (!agent->SetDestination(*plannedFor)) break;
    }
    if (agent->HasPath()) {
      const Vector2 way = (agent->SteeringTarget() - actor->Position()).XZ();
      // If the target cannot be reached, the path ends before it.
      const Vector2 rest = (agent->Destination() - actor->Position()).XZ();
      if (rest.LengthSquared() < GridStepSquared && !agent->IsPathPending()) break;
      Vector2 direction = way.Normalized();
      // Reusing the old value makes PredictMoveRequest see no change. A turn of 1 degree gives
      // about 0.0003 and is ignored; 2 degrees give about 0.0012 and count as a new direction.
      if ((direction - m_LockDirection).LengthSquared() < SameDirectionSquared)
        direction = m_LockDirection;
      // While the character cannot move, the loop keeps running without requests, so the walk
      // resumes by itself afterwards.
      if (actor->IsMoveable()) PredictMoveRequest(*actor, direction.x, direction.y);
    } else if (!agent->IsPathPending()) {
      break;
    }
    co_await engine::FixedStep();
  }

  // Erased before the callback runs, so that the callback can start another walk for the same
  // actor.
  m_AutoMoveDict.erase(uid);
  CombatSystem::I().ClearCachedTargetting();
  if (!actor) co_return;
  actor->StopMoveAgent(true);
  actor->SetMoveAnimation(false);
  if (Obeys(*actor, Vector2::Zero)) PredictMoveRequest(*actor, 0, 0);
  if (reached) reached();
}

void NavigationSystem::StopAutoNavigation() {
  const CharacterRef actor = OwnCharacter();
  // Taking the entry out first ends the recursion: the Navigate call below comes back here through
  // NavigateDirection and finds no walk.
  auto walk = actor ? m_AutoMoveDict.extract(actor->UID()) : decltype(m_AutoMoveDict)::node_type();
  if (!walk) return;
  // A stopped routine does not reach its own ending, so the agent, the targeting and the direction
  // are reset here.
  walk.mapped().Stop();
  actor->StopMoveAgent(true);
  CombatSystem::I().ClearCachedTargetting();
  Navigate(Vector2::Zero, false);
}

bool NavigationSystem::IsOnAutoNavigate() const {
  const CharacterRef actor = OwnCharacter();
  return actor && m_AutoMoveDict.contains(actor->UID());
}

CharacterRef NavigationSystem::OwnCharacter() const {
  return m_UserCache->CurrentCharacter.As<VornActorCharacter>();
}

}  // namespace battle
