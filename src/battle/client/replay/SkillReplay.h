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

// Casts on this client what the server says that somebody has cast, with the server's seed, for the
// timing and the show. It listens from its construction to its end.
class SkillReplay : public engine::Tracked {
 public:
  SkillReplay();

  // The use counts: its charge is spent and its cooldown begins, also on the buttons.
  static void SpendCharge(VornActorBase& caster, const net::SkillCommandBroadcast& use);

  void OnSkillCommandBroadcast(const engine::Shared<net::SkillCommandBroadcast>& record);
  // These three are about other players: the own charge is shown as it is aimed.
  void OnSkillChargeBroadcast(const net::SkillCommandBroadcast& record);
  void OnSkillChangeDirectionBroadcast(const net::SkillCommandBroadcast& record);
  void OnSkillCancelChargeBroadcast(const net::SkillCommandBroadcast& record);
};

}  // namespace battle::client
