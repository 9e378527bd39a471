#pragma once

#include "battle/client/aiming/Aim.h"
#include "battle/client/aiming/LocalSkillCommands.h"

namespace battle::client {

// Sends requests for what the player does with an aim. They go through PlayerCommands or, in a game
// without a server, directly to the character's skills.
class AimRequests : public engine::Tracked {
 public:
  LocalSkillCommands LocalCommands;

  void StartCharge(const Aim& aim);
  void ChangeChargeDirection(const Aim& aim);
  void CancelCharge(const Aim& aim);
  // Report a press and a cancellation, if the button's combo continues while it is held.
  void OnSkillStartComboRequest(int sequence);
  void OnSkillCancelComboRequest(int sequence);
  // Uses the skill. If the target is out of reach and the skill needs it, the character first walks
  // there. While the player steers, it attacks from where it stands, and keeps a skill that would
  // miss.
  void Use(VornActorCharacter& caster, const Aim& aim);

 private:
  void UseOnArrival(VornActorCharacter& caster, const Aim& aim);
  void DoUseSkill(const Aim& aim, VornActorBase* target);
  SkillCommands& Commands();
};

}  // namespace battle::client
