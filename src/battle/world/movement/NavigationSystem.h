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

// Moves the players' characters. A client moves its own character at once, and sends each new
// direction to the server. The server moves every character in the last direction that it received.
// Directions are seen from above: x is the world's x, y the world's z.
class NavigationSystem : public framework::ZarnBaseSystem {
 public:
  // On the server: user id, direction, and whether the server chose the direction.
  engine::Event<int32_t, engine::Vector2, bool> OnActorSteered;
  // On a client: the new direction must be sent to the server.
  engine::Event<engine::Vector2> OnDirectionChanged;
  // The joystick does nothing while the character plays by itself.
  bool IsAutoPlay = false;

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;

  // Input from the joystick for the local character. Only the angle matters, and zero stops.
  void Navigate(engine::Vector2 direction, bool isAutoNavigated);
  void NavigateDirection(float x, float z, bool isAutoNavigated);
  void PredictMoveRequest(VornActorCharacter& actor, float x, float z);
  // Whether the player holds the joystick in a direction.
  bool IsSteered() const { return m_IsSteered; }
  // Makes sure that the next direction is sent, even if it equals the last one.
  void ResetDirection() { m_LockDirection = {}; }
  engine::Vector2 SentDirection() const { return m_LockDirection; }
  // The offset from the local character to its position on the server. The character drifts there
  // while it walks.
  void SetErrorPosition(engine::Vector2 error) { m_ErrorPosition = error; }
  engine::Vector2 ErrorPosition() const { return m_ErrorPosition; }

  // Walks the actor to the target, as if with the joystick. Ignored if the actor is already on its
  // way there. The callback runs on arrival and when the target is lost or the actor falls, but
  // not when the walk is cancelled.
  void NavigateByNavmesh(engine::Ref<VornActorBase> actor, engine::Ref<engine::Object> lockTarget,
                         float reachedDistance, bool untilTargetVisible,
                         std::function<void()> destinationReachedCallback = nullptr);
  void StopAutoNavigation();
  bool IsOnAutoNavigate() const;

  // For offline games: moves any character and updates the grid.
  void OnMoveCommand(VornActorCharacter& actor, engine::Vector2 direction);
  // For the server. Ignored for a user who is unknown, dead or unable to move.
  void MoveActor(int32_t targetUserId, engine::Vector2 direction, bool isServerForceMove);

 private:
  engine::Routine DoMoveToTarget(engine::Ref<VornActorCharacter> actor,
                                 engine::Ref<engine::Object> target, float reachedDistance,
                                 bool untilTargetVisible, std::function<void()> reached);
  engine::Ref<VornActorCharacter> OwnCharacter() const;

  engine::Ref<data::VornUserCache> m_UserCache;
  engine::Ref<VornMapSystem> m_MapSystem;
  std::unordered_map<int32_t, engine::RoutineHandle> m_AutoMoveDict;  // by the actor's uid
  engine::Vector3 m_ActorStandalonePosition;  // position last reported to the grid
  engine::Vector2 m_ErrorPosition;
  engine::Vector2 m_LockDirection;  // last direction sent
  bool m_IsSteered = false;
};

}  // namespace battle
