#pragma once

#include <cstdint>

#include "data/tables/SkillTables.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace battle {

// The screen with the skill buttons, as the rules and the aiming see it. An index counts the
// buttons from 0, a sequence from 1. Operations on a button that is not there do nothing.
class CombatControls {
 public:
  virtual bool IsShowingButtons() const = 0;
  virtual framework::AutoTargetPriority GetAutoTargetPriority() const = 0;
  // None where there is no button.
  virtual data::ButtonActivationType GetButtonActivationType(int index) const = 0;

  // Those of one activation type; None stands for all.
  virtual void ResetAllSkillComboButton(bool isZeroCooldown, data::ButtonActivationType type) = 0;
  virtual void SetSkillButton(int sequence, int comboSequence, bool isZeroCooldown,
                              float cooldown) = 0;
  virtual void CheckSkillCombo(int sequence, int comboSequence, float cooldown,
                               float intervalCooldown, bool isZeroCooldown) = 0;
  virtual void SetAllButtonsDisable(bool isDisable, float duration) = 0;
  virtual void SetButtonFreeze(int index, bool isFreeze) = 0;
  virtual void SetButtonStack(int index, int amount, bool isReloaded) = 0;
  virtual void OnCancelCharge(int index) = 0;
  virtual void OnCancelButtonActivity(int index) = 0;
  virtual void ActiveUseSkillParticle(int index) = 0;

  virtual void OnUpdateButtonComboDuration(int index, float value) = 0;
  virtual void OnUpdateButtonCurrentAmmo(int index, int value) = 0;
  virtual void OnUpdateButtonCurrentCooldown(int index, float value) = 0;
  virtual void OnAddButtonCurrentCooldown(int index, float value) = 0;
  virtual void OnUpdateButtonMaxCooldown(int32_t skillId, float value) = 0;

 protected:
  ~CombatControls() = default;
};

// The gauge that fills while a skill is charged.
class ChargeGauge {
 public:
  virtual void UpdateChargeGauge(bool isShowed, float fillAmount) = 0;

 protected:
  ~ChargeGauge() = default;
};

}  // namespace battle
