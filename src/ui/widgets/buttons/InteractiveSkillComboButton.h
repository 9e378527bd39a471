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

// The button of one skill slot. A press starts aiming and the release uses the skill; the normal
// attack is used at the press. It also times the window of a repeat combo and the charging of a
// charge skill.
class InteractiveSkillComboButton : public InteractiveButton {
 public:
  // What the button does for one step of its combo.
  struct Step {
    data::ButtonActivationType ActivationType = {};
    bool IsNormalAttack = false;
    bool HasCombo = false;
    bool IsEnableComboMechanic = false;       // the window or the charge is timed
    float Duration = 0;                       // The seconds of the window or the charge.
    AimCallback SuccessAction;                // the charge is complete
    engine::Callback<> UnSuccessAction;       // the window is over, or the charge cancelled
    engine::Callback<> SetChargeGaugeAction;  // Runs at each press.
    engine::Callback<bool, float> UpdateChargeGaugeAction;  // whether it is shown, and its fill
  };

  float Sensitivity = 0.4f;
  bool IsFreeze = false;  // presses are ignored
  // Hears this button's priority at each press.
  engine::Callback<framework::AutoTargetPriority> SetAutoTargetPriorityAction;

  // At any time, also from its own callbacks: the finger on it, its aim and its charge stay.
  void Init(Step step);
  data::ButtonActivationType ActivationType() const { return m_Step.ActivationType; }
  bool IsCharged() const { return m_IsCharged; }
  // The seconds that are left of a repeat window.
  void UpdateComboDuration(float duration) { m_Time = duration; }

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
  bool IsHeldBy(const engine::PointerEvent& event) const { return m_Finger == event.FingerId; }

  framework::AutoTargetPriority m_AutoTargetPriority = {};
  engine::Ref<InteractiveSkillComboButton> m_LinkSkillComboButton;  // takes this button's gestures
  engine::Ref<engine::Image> m_SkillIndicatorButton;      // the circle around it while it aims
  engine::Ref<engine::RectTransform> m_MiniCircleButton;  // the handle within that circle
  engine::Color m_PressedColor = engine::Color::White;
  engine::Color m_IdleColor = engine::Color::White;
  engine::Color m_UseColor{0.5707547f, 0.8586016f, 1};
  engine::Color m_CancelColor = engine::Color::Red;

  Step m_Step;
  std::optional<int> m_Finger;  // The finger whose press it has accepted.
  engine::Vector2 m_InputVector;
  float m_Time = 0;  // The seconds left of the window or the charge.
  bool m_IsCharging = false;
  bool m_IsCharged = false;
};

}  // namespace ui
