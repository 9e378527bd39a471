#pragma once

#include <cstdint>
#include <functional>
#include <unordered_map>

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/math/Vector2.h"
#include "framework/core/ZarnBaseSystem.h"

namespace data {
class VornUserCache;
}

namespace battle {

class VornActorBase;
class VornActorCharacter;
class VornMapSystem;

// Moves the players' characters. A client moves its own at once and tells the server of each new
// direction; the server moves each character by the direction that it last heard. Directions are
// seen from above: x is the world's x, y the world's z.
class NavigationSystem : public framework::ZarnBaseSystem {
 public:
  // On the server: user id, direction, and whether the server itself chose it.
  engine::Event<int32_t, engine::Vector2, bool> OnActorSteered;
  // On a client: the server must be told this direction.
  engine::Event<engine::Vector2> OnDirectionChanged;
  // While the character plays by itself, the joystick does nothing.
  bool IsAutoPlay = false;

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

  // The joystick of the own character; only the angle counts, and zero stops.
  void Navigate(engine::Vector2 direction, bool isAutoNavigated);
  void NavigateDirection(float x, float z, bool isAutoNavigated);
  void PredictMoveRequest(VornActorCharacter& actor, float x, float z);
  // The next direction is sent even if it is the same as the last.
  void ResetDirection() { m_LockDirection = {}; }
  engine::Vector2 SentDirection() const { return m_LockDirection; }
  // From the own character to where the server has it; it drifts there while it walks.
  void SetErrorPosition(engine::Vector2 error) { m_ErrorPosition = error; }
  engine::Vector2 ErrorPosition() const { return m_ErrorPosition; }

  // Walks the actor to the target as if by joystick, unless it is on such a walk already. The
  // callback runs on arrival and when the target is lost, but not when the walk is cancelled.
  void NavigateByNavmesh(engine::Ref<VornActorBase> actor, engine::Ref<engine::Object> lockTarget,
                         float reachedDistance, bool untilTargetVisible,
                         std::function<void()> destinationReachedCallback = nullptr);
  void StopAutoNavigation();
  bool IsOnAutoNavigate() const;

  // Offline: moves any character and keeps the grid in step.
  void OnMoveCommand(VornActorCharacter& actor, engine::Vector2 direction);
  // On the server. Ignored for who is unknown, dead or unable to move.
  void MoveActor(int32_t targetUserId, engine::Vector2 direction, bool isServerForceMove);

 private:
  engine::Routine DoMoveToTarget(engine::Ref<VornActorCharacter> actor,
                                 engine::Ref<engine::Object> target, float reachedDistance,
                                 bool untilTargetVisible, std::function<void()> reached);
  engine::Ref<VornActorCharacter> OwnCharacter() const;

  engine::Ref<data::VornUserCache> m_UserCache;
  engine::Ref<VornMapSystem> m_MapSystem;
  std::unordered_map<int32_t, engine::RoutineHandle> m_AutoMoveDict;  // The key is the actor's uid.
  engine::Vector3 m_ActorStandalonePosition;  // The position last reported to the grid.
  engine::Vector2 m_ErrorPosition;
  engine::Vector2 m_LockDirection;  // The last direction sent.
};

}  // namespace battle
