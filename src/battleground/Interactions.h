#pragma once

#include <cstdint>

#include "battle/actors/BattleTypes.h"
#include "data/catalogue/AnimationType.h"
#include "engine/core/Event.h"
#include "engine/core/Tracked.h"

namespace battleground {
class ControlsHud;
}  // namespace battleground

namespace net {
struct CancelInteractBroadcast;
struct FinishRescueBroadcast;
struct StartRescueBroadcast;
struct StartUseItemBroadcast;
}  // namespace net

namespace battleground {

// Shows the timed interactions that the server reports: rescues, and items that take a while.
class Interactions : public engine::Tracked {
 public:
  engine::Event<int32_t> OnRescued;  // the user who was rescued

  explicit Interactions(ControlsHud& controls);

  // Call it after a break. The server repeats what is still running.
  void Forget();

 private:
  void OnStartRescueBroadcast(const net::StartRescueBroadcast& record);
  void OnInventoryStartUseItemBroadcast(const net::StartUseItemBroadcast& record);
  void OnRescueBroadcast(const net::FinishRescueBroadcast& record);
  void OnCancelInteractBroadcast(const net::CancelInteractBroadcast& record);
  void StartInteract(int32_t userId, int32_t targetUid, float seconds,
                     data::AnimationType animation);
  void Interrupt(battle::CharacterRef actor);

  ControlsHud& m_Controls;
};

}  // namespace battleground
