#pragma once

#include "battle/client/aiming/Aim.h"
#include "battle/client/aiming/LocalSkillCommands.h"

namespace battle::client {

// Asks for what the player does with an aim: through PlayerCommands, or in a game without a server
// straight from the character's skills.
class AimRequests : public engine::Tracked {
 public:
  LocalSkillCommands LocalCommands;

  void StartCharge(const Aim& aim);
  void ChangeChargeDirection(const Aim& aim);
  void CancelCharge(const Aim& aim);
  // Tell of a press and of a cancel, if the button's combo advances while it is held.
  void OnSkillStartComboRequest(int sequence);
  void OnSkillCancelComboRequest(int sequence);
  // Uses the skill. The character first walks to a target that it cannot reach, unless the skill
  // needs none.
  void Use(VornActorCharacter& caster, const Aim& aim);

 private:
  void UseOnArrival(VornActorCharacter& caster, const Aim& aim);
  void DoUseSkill(const Aim& aim, VornActorBase* target);
  SkillCommands& Commands();
};

}  // namespace battle::client
