#pragma once

#include "engine/core/Tracked.h"
#include "engine/reflect/Shared.h"

namespace net {
struct SkillCommandBroadcast;
}  // namespace net

namespace battle {
class VornActorBase;
}

namespace battle::client {

// Repeats on this client the casts that the server reports, with the server's random seed, for
// their timing and display.
class SkillReplay : public engine::Tracked {
 public:
  SkillReplay();

  // Spends a charge of the skill and starts its cooldown.
  static void SpendCharge(VornActorBase& caster, const net::SkillCommandBroadcast& use);

  void OnSkillCommandBroadcast(const engine::Shared<net::SkillCommandBroadcast>& record);
  // These three handle other players only. The player's charge is shown while it is aimed.
  void OnSkillChargeBroadcast(const net::SkillCommandBroadcast& record);
  void OnSkillChangeDirectionBroadcast(const net::SkillCommandBroadcast& record);
  void OnSkillCancelChargeBroadcast(const net::SkillCommandBroadcast& record);
};

}  // namespace battle::client
