#pragma once

#include <cstdint>
#include <unordered_map>

#include "battle/actors/BattleTypes.h"
#include "data/tables/SkillTables.h"
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/core/Tracked.h"
#include "engine/math/Vector2.h"
#include "engine/math/Vector3.h"
#include "ui/widgets/buttons/InteractiveSkillComboButton.h"

namespace battle {
struct SkillCombo;
}  // namespace battle

namespace ui {

class VornLayerCombatChargeGauge;

// What the slots of a screen share.
struct SkillSlotContext {
  // The first slot is 0 and the first combo step is 1. The vector is the aim.
  engine::Callback<uint8_t, uint8_t, bool, engine::Vector2>
      OnStart;  // true if a completed charge starts the skill
  engine::Callback<uint8_t, uint8_t, engine::Vector2> OnDrag;
  engine::Callback<uint8_t, uint8_t, engine::Vector2> OnConfirm;
  engine::Callback<uint8_t> OnCancel;

  battle::ActorRef Actor;
  engine::Ref<VornLayerCombatChargeGauge> Gauge;
  std::unordered_map<int32_t, int> SkillIndex;  // slot of each skill that was shown
  float PressedScale = 0.9f;
};

// Controls one skill button: shows the present step of its combo, and reports its gestures.
class SkillSlot : public engine::Tracked {
 public:
  static constexpr float OwnCooldown = -1;

  SkillSlot(int index, engine::Ref<InteractiveSkillComboButton> button, SkillSlotContext& context);

  InteractiveSkillComboButton& Button() const { return *m_Button; }

  // Unless the cooldown is 0, a skill other than the normal attack starts without a charge. Its own
  // cooldown is what the actor's skill still has to wait.
  // False if the step cannot be shown on a button.
  bool ShowStep(int comboSequence, bool isZeroCooldown, float cooldown);
  // None hides the button.
  void SetType(data::ButtonActivationType type, bool isZeroCooldown);
  void AfterUse(int comboSequence, float cooldown, float intervalCooldown, bool isZeroCooldown);

 private:
  using Step = InteractiveSkillComboButton::Step;

  int Sequence() const { return m_Index + 1; }
  const battle::SkillCombo& Combo() const;
  void AddComboActions(Step& step, data::ButtonActivationType type, bool isZeroCooldown);
  void AddGauge(Step& step, int chargedStep) const;
  void BindGestures();
  void SetPressed(bool isPressed);

  uint8_t m_Index;
  uint8_t m_ComboSequence = 1;  // step that is shown
  engine::Ref<InteractiveSkillComboButton> m_Button;
  engine::Vector3 m_RestScale;
  SkillSlotContext& m_Context;
};

}  // namespace ui
