#pragma once

#include <functional>
#include <map>
#include <memory>

#include "battle/server/players/PlayerChannel.h"
#include "engine/math/Vector3.h"

namespace net {
struct RescueRequest;
}

namespace battle::server {

// Actions that take time: reviving a team mate, using an item, opening a box. A character does one
// at a time, and moving, being hit or falling interrupts it.
class Interactions : public engine::Tracked {
 public:
  // The button shows within one metre. The rest is what a phone may be wrong about its own place
  // and that of the team mate.
  static constexpr float RescueReach = 1.8F;

  explicit Interactions(const Roster& roster);

  // False where the user is busy or not on its feet. Completed or not, the interaction ends with
  // one CancelInteractBroadcast. The condition may be none; -1 is no target.
  bool StartInteract(int32_t actorId, float time, std::function<void()> callback,
                     std::function<bool()> interuptCondition, int32_t targetId);
  bool IsInteracting(int32_t actorId) const { return m_InteractTaskDict.contains(actorId); }
  // Puts a character that is knocked down on its feet at once, and tells everybody.
  void Revive(engine::Ref<VornActorCharacter> rescuer, engine::Ref<VornActorCharacter> target);
  // False where either is missing.
  static bool IsOutOrRangeDuringRescue(engine::Ref<VornActorCharacter> rescuer,
                                       engine::Ref<VornActorCharacter> target);

  // Once a frame.
  void Update(float seconds);

 private:
  // Owns the damage watcher, which ends with it.
  struct Task : engine::Tracked {
    int32_t TargetId = -1;
    float Remaining = 0;
    engine::Vector3 Position;
    std::function<void()> Callback;
    std::function<bool()> InteruptCondition;
  };

  void WaitForInteract(int32_t actorId, float seconds);
  void InterruptInteractTask(int32_t taskId);
  void OnStartRescueRequest(const net::RescueRequest& request, const Player& sender);

  const Roster& m_Roster;
  PlayerChannel m_GamePlay;
  std::map<int32_t, std::unique_ptr<Task>> m_InteractTaskDict;
};

}  // namespace battle::server
