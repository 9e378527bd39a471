#pragma once

#include "battle/actors/PlayerCommands.h"
#include "engine/core/Callback.h"

namespace battle::client {

// Uses the local character's skills when there is no server, and updates its buttons as the
// server's broadcasts would.
class LocalSkillCommands final : public SkillCommands {
 public:
  // A cast was interrupted before it took effect. Gets the button's index.
  engine::Callback<int> OnUnsuccessful;

  void UseSkill(const net::SkillCommandRequest& request) override;
  void StartCharge(const net::SkillCommandRequest& request) override;
  void CancelCharge(const net::SkillCommandRequest& request) override;
};

}  // namespace battle::client
