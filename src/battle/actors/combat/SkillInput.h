#pragma once

#include "battle/actors/BattleTypes.h"

namespace battle {

// The local player's aiming and targeting, which only clients have. See CombatSystem for what the
// operations mean.
class SkillInput {
 public:
  virtual void OnSkillStart(int index, int comboSequence, bool isAutoChanged,
                            engine::Vector2 targetPosition) = 0;
  virtual void OnSkillDrag(int index, int comboSequence, engine::Vector2 targetPosition) = 0;
  virtual void OnSkillUse(int index, int comboSequence, CharacterRef caster) = 0;
  virtual void OnSkillCancel(int index) = 0;
  virtual void OnSkillEnterCancel(bool isCancelling) = 0;
  virtual void OnCancelCurrentAimSkill() = 0;
  // Cancels the button that is being aimed, if any.
  virtual void InterruptAim() = 0;
  virtual void ResetAimSkill() = 0;
  virtual bool IsAimSkill() const = 0;
  virtual void UpdateCombatControllerAfterUseSkill(int sequence, int comboSequence, int32_t skillId,
                                                   float cooldown, float intervalCooldown) = 0;
  virtual void SetActiveCombatSystemUI(bool isActived, bool isUnTarget) = 0;

  virtual ActorRef SelectedActor() const = 0;
  virtual void SetTargetIndicator(int32_t targetUserId, Ref<engine::Object> parent) = 0;
  virtual void ClearCachedTargetting() = 0;
  virtual void CheckUnTargetOnTargetWarp(ActorRef actor) = 0;

 protected:
  ~SkillInput() = default;
};

}  // namespace battle
