#pragma once

#include "battle/actors/PlayerCommands.h"
#include "engine/core/Callback.h"

namespace battle::client {

// Without a server, the local character's skills are used here, and its buttons are told here what
// the server's broadcasts would tell them.
class LocalSkillCommands final : public SkillCommands {
 public:
  // A cast was interrupted before it counted; with the button's index.
  engine::Callback<int> OnUnsuccessful;

  void UseSkill(const net::SkillCommandRequest& request) override;
  void StartCharge(const net::SkillCommandRequest& request) override;
  void CancelCharge(const net::SkillCommandRequest& request) override;
};

}  // namespace battle::client
