#pragma once

#include <optional>

#include "data/tables/SkillTables.h"
#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include "engine/reflect/Fields.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "ui/widgets/buttons/InteractiveButton.h"

namespace engine {
class Image;
class RectTransform;
struct PointerEvent;
}  // namespace engine

namespace ui {

// The button of a skill slot. Pressing it starts the aim, and releasing it uses the skill. The
// normal attack is used when it is pressed. The button also measures the time of repeat combos and
// of charge skills.
class InteractiveSkillComboButton : public InteractiveButton {
 public:
  // The behaviour of the button for one step of its combo.
  struct Step {
    data::ButtonActivationType ActivationType = {};
    bool IsNormalAttack = false;
    bool HasCombo = false;
    bool IsEnableComboMechanic = false;       // the time of the window or the charge is measured
    float Duration = 0;                       // seconds of the window or the charge
    AimCallback SuccessAction;                // the charge is complete
    engine::Callback<> UnSuccessAction;       // the window has expired, or the charge was cancelled
    engine::Callback<> SetChargeGaugeAction;  // called at each press
    // Whether the gauge is visible, and its value.
    engine::Callback<bool, float> UpdateChargeGaugeAction;
  };

  float Sensitivity = 0.4f;
  bool IsFreeze = false;  // presses are ignored
  // Gets the priority of this button at each press.
  engine::Callback<framework::AutoTargetPriority> SetAutoTargetPriorityAction;

  // May be called at any time, even from its own callbacks. A press or an aim continues.
  void Init(Step step);
  data::ButtonActivationType ActivationType() const { return m_Step.ActivationType; }
  bool IsCharged() const { return m_IsCharged; }
  // Sets the remaining seconds of a repeat window.
  void UpdateComboDuration(float duration) { SetTimeLeft(duration); }

  // Ends the gesture without using the skill.
  void OnCancelButtonActivity();
  void OnCancelCharge();

  void OnPointerDown(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnPointerUp(engine::PointerEvent& event) override;
  void OnUpdate() override;
  void OnDisable() override;
  void OnFocus(bool hasFocus) override;

  FIELDS(BASE(InteractiveButton), Sensitivity, m_AutoTargetPriority, m_LinkSkillComboButton,
         m_SkillIndicatorButton, m_MiniCircleButton, m_PressedColor, m_IdleColor, m_UseColor,
         m_CancelColor)

 private:
  void DoPointerDown(const engine::PointerEvent& event);
  void EndGesture();
  void ShowAim(engine::Vector2 screenPoint);
  void Charge();
  void RunRepeatWindow();
  void SetTimeLeft(float seconds);
  bool IsHeldBy(const engine::PointerEvent& event) const { return m_Finger == event.FingerId; }

  framework::AutoTargetPriority m_AutoTargetPriority = {};
  // Receives the gestures of this button.
  engine::Ref<InteractiveSkillComboButton> m_LinkSkillComboButton;
  // Circle that is visible while the player aims.
  engine::Ref<engine::Image> m_SkillIndicatorButton;
  engine::Ref<engine::RectTransform> m_MiniCircleButton;  // handle in that circle
  engine::Color m_PressedColor = engine::Color::White;
  engine::Color m_IdleColor = engine::Color::White;
  engine::Color m_UseColor{0.5707547f, 0.8586016f, 1};
  engine::Color m_CancelColor = engine::Color::Red;

  Step m_Step;
  std::optional<int> m_Finger;  // finger that holds the button
  engine::Vector2 m_InputVector;
  // When the window or the charge ends. Not a countdown, because the time also passes while the
  // button is hidden.
  std::optional<double> m_EndTime;
  bool m_IsCharging = false;
  bool m_IsCharged = false;
};

}  // namespace ui
