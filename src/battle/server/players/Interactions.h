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
// at a time. Moving, being hit by a skill and being knocked down interrupt it.
class Interactions : public engine::Tracked {
 public:
  explicit Interactions(const Roster& roster);

  // False if the user is busy or not standing, or if the condition already holds. Every interaction
  // that has started, completed or not, ends with one CancelInteractBroadcast. The condition may be
  // none, and -1 means no target.
  bool StartInteract(int32_t actorId, float time, std::function<void()> callback,
                     std::function<bool()> interuptCondition, int32_t targetId);
  bool IsInteracting(int32_t actorId) const { return m_InteractTaskDict.contains(actorId); }
  // Revives a character that is knocked down at once, and informs everybody.
  void Revive(engine::Ref<VornActorCharacter> rescuer, engine::Ref<VornActorCharacter> target);
  // Whether the target is out of reach or no longer down. False without a target.
  static bool IsRescueInVain(const Player& rescuer, engine::Ref<VornActorCharacter> target);

  // Once a frame.
  void Update(float seconds);
  // Tells somebody who returns what is still running, and how long. Clients show all interactions
  // in the same way, so each is announced as a rescue.
  void Repeat(const Player& player);

 private:
  // Also owns the handler that watches for damage.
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
