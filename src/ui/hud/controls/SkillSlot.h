#pragma once

#include <cstdint>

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
  float PressedScale = 0.9f;
};

// Controls one skill button: shows the present step of its combo with the charges of the actor's
// skill, and reports the player's gestures.
class SkillSlot : public engine::Tracked {
 public:
  SkillSlot(int index, engine::Ref<InteractiveSkillComboButton> button, SkillSlotContext& context);

  InteractiveSkillComboButton& Button() const { return *m_Button; }

  // Shows what the actor's skill counts. Call it in each frame.
  void Update();
  // False if the step cannot be shown on a button.
  bool ShowStep(int comboSequence);
  // None hides the button.
  void SetType(data::ButtonActivationType type);
  void AfterUse(int comboSequence, float intervalCooldown);

 private:
  using Step = InteractiveSkillComboButton::Step;

  int Sequence() const { return m_Index + 1; }
  const battle::SkillCombo& Combo() const;
  void AddComboActions(Step& step, data::ButtonActivationType type);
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
