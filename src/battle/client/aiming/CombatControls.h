#pragma once

#include <cstdint>

#include "battle/skills/Pluggable.h"
#include "data/tables/SkillTables.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace battle::client {

// The screen with the skill buttons, which registers itself while it exists. The buttons read
// charges and waits from the skills of the actor whom they follow, so nobody sets these. An index
// counts the buttons from 0, a sequence from 1. Operations on a missing button do nothing.
class CombatControls : public Pluggable<CombatControls> {
 public:
  virtual framework::AutoTargetPriority GetAutoTargetPriority() const { return {}; }
  // None if there is no button.
  virtual data::ButtonActivationType GetButtonActivationType(int /*index*/) const { return {}; }

  // Resets the buttons of one activation type; None means all types.
  virtual void ResetAllSkillComboButton(data::ButtonActivationType) {}
  virtual void SetSkillButton(int /*sequence*/, int /*comboSequence*/) {}
  virtual void CheckSkillCombo(int /*sequence*/, int /*comboSequence*/,
                               float /*intervalCooldown*/) {}
  virtual void SetAllButtonsDisable(bool /*isDisable*/, float /*duration*/) {}
  virtual void SetButtonFreeze(int /*index*/, bool /*isFreeze*/) {}
  virtual void OnCancelCharge(int /*index*/) {}
  virtual void OnCancelButtonActivity(int /*index*/) {}
  virtual void ActiveUseSkillParticle(int /*index*/) {}

  virtual void OnUpdateButtonComboDuration(int /*index*/, float /*value*/) {}
};

// The gauge that fills while a skill is charged.
class ChargeGauge : public Pluggable<ChargeGauge> {
 public:
  virtual void UpdateChargeGauge(bool /*isShowed*/, float /*fillAmount*/) {}
};

}  // namespace battle::client
