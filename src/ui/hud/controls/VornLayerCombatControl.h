#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <utility>
#include <vector>

#include "battle/actors/BattleTypes.h"
#include "battle/client/aiming/CombatControls.h"
#include "data/tables/SkillTables.h"
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "ui/hud/controls/SkillSlot.h"

namespace engine {
class Object;
}  // namespace engine

namespace ui {

class CancelWidget;
class InteractiveSkillComboButton;
class VornLayerCombatChargeGauge;

// The attack and skill buttons of one character. An index counts the slots from 0, which is the
// normal attack. A sequence counts them from 1. Operations on a missing slot do nothing.
class VornLayerCombatControl : public framework::ZarnBaseDialog,
                               public battle::client::CombatControls {
 public:
  using ActivationType = data::ButtonActivationType;

  // The callbacks get the index, the combo step and the aim, and the one for cancelling only the
  // index.
  void SetOnSkillStartCallback(engine::Callback<uint8_t, uint8_t, bool, engine::Vector2> callback) {
    m_Context.OnStart = std::move(callback);
  }
  void SetOnSkillDragCallback(engine::Callback<uint8_t, uint8_t, engine::Vector2> callback) {
    m_Context.OnDrag = std::move(callback);
  }
  void SetOnSkillUsedCallback(engine::Callback<uint8_t, uint8_t, engine::Vector2> callback) {
    m_Context.OnConfirm = std::move(callback);
  }
  void SetOnSkillCancelCallback(engine::Callback<uint8_t> callback) {
    m_Context.OnCancel = std::move(callback);
  }
  void SetOnSkillEnterCancelCallback(engine::Callback<bool> callback);
  void SetChargeGauge(engine::Ref<VornLayerCombatChargeGauge> gauge) { m_Context.Gauge = gauge; }

  // Shows the skills of the actor from now on. All slots are hidden before.
  void SetSkillButtons(battle::ActorRef actor);
  void SetButtonType(int index, ActivationType type);
  void ShowPvpPveButtons(bool isShowed);
  void OnInvalidTarget();

  int GetButtonCount() const { return int(m_Slots.size()); }
  engine::Ref<InteractiveSkillComboButton> GetButton(int index, bool includeInactive = true) const;

  // If there is a duration, it ends after that.
  void SetButtonDisable(int index, bool isDisable, float duration);
  void SetAllButtonDisable(bool isDisable) { SetAllButtonsDisable(isDisable, 0); }
  void SetActiveUI(bool isActive) { SetAllButtonDisable(!isActive); }
  // Shows or hides as many slots as there are flags.
  void SetActiveUI(const std::vector<bool>& flags);
  // Disables all buttons except the normal attack.
  void OnSilence(bool isSilence);

  framework::AutoTargetPriority GetAutoTargetPriority() const override {
    return m_AutoTargetPriority;
  }
  ActivationType GetButtonActivationType(int index) const override;
  void ResetAllSkillComboButton(ActivationType type) override;
  void SetSkillButton(int sequence, int comboSequence) override;
  void CheckSkillCombo(int sequence, int comboSequence, float intervalCooldown) override;
  void SetAllButtonsDisable(bool isDisable, float duration) override;
  void SetButtonFreeze(int index, bool isFreeze) override;
  void OnCancelCharge(int index) override;
  void OnCancelButtonActivity(int index) override;
  void ActiveUseSkillParticle(int index) override;
  void OnUpdateButtonComboDuration(int index, float value) override;

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override;

  FIELDS(BASE(ZarnBaseDialog), m_SkillButtons, m_PVPButton, m_PVEButton, m_CancelWidget,
         m_InvalidTarget, m_InvalidTargetShowTime)

 private:
  SkillSlot* FindSlot(int index) const;
  void SetAutoTargetPriority(framework::AutoTargetPriority priority) {
    m_AutoTargetPriority = priority;
  }

  std::vector<engine::Ref<InteractiveSkillComboButton>> m_SkillButtons;
  engine::Ref<InteractiveSkillComboButton> m_PVPButton;
  engine::Ref<InteractiveSkillComboButton> m_PVEButton;
  engine::Ref<CancelWidget> m_CancelWidget;
  engine::Ref<engine::Object> m_InvalidTarget;
  float m_InvalidTargetShowTime = 1;

  SkillSlotContext m_Context;
  std::vector<std::unique_ptr<SkillSlot>> m_Slots;
  std::vector<std::optional<double>> m_DisabledUntil;  // one for each slot
  framework::AutoTargetPriority m_AutoTargetPriority = {};
  engine::RoutineHandle m_Routine;  // hides the message about an invalid target
};

}  // namespace ui
