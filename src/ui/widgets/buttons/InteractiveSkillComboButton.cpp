/*
 * Turns the touch of one finger into start, drag, confirm and cancel callbacks, and keeps an end
 * time for the step that Init has set. A press stores the finger, drags and releases count only if
 * they carry the same one, and EndGesture lets it go. If the step enables it, OnUpdate feeds the
 * charge gauge or waits for the repeat window to expire. With a linked button, the gesture and its
 * state belong to that button.
 */
#include "ui/widgets/buttons/InteractiveSkillComboButton.h"

#include <algorithm>
#include <utility>

#include "engine/core/Time.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/KeyFinger.h"
#include "engine/ui/PointerEvent.h"
#include "engine/ui/RectTransform.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::PointerEvent;
using engine::RectTransform;
using engine::Time;
using engine::Vector2;

using data::ButtonActivationType;

REGISTER_CLASS(InteractiveSkillComboButton, "Zarn.Vorn.Widget.InteractiveSkillComboButton");

void InteractiveSkillComboButton::Init(Step step) {
  m_Step = std::move(step);
  m_IsNormalAttack = m_Step.IsNormalAttack;
  // Uses the duration before a zero is replaced, so a step of 0 seconds gets no end time here and
  // no repeat window expires.
  SetTimeLeft(m_Step.Duration);
  // Charge() divides by the duration. The replacement also makes a charge of 0 seconds last one
  // second from the press.
  if (m_Step.Duration == 0) m_Step.Duration = 1;
  m_IsCharging = IsFreeze = false;
  if (m_IsNormalAttack) return;
  if (ActivationType() == ButtonActivationType::Normal) {
    SetBg(NormalBgSprite);
  } else if (ActivationType() == ButtonActivationType::Repeat ||
             ActivationType() == ButtonActivationType::Charge) {
    SetBg(m_Step.HasCombo ? ComboBgSprite : NormalBgSprite);
  }
}

void InteractiveSkillComboButton::OnPointerDown(PointerEvent& event) {
  // The priority is that of the touched button, even when the linked one handles the press.
  SetAutoTargetPriorityAction(m_AutoTargetPriority);
  (m_LinkSkillComboButton ? *m_LinkSkillComboButton : *this).DoPointerDown(event);
}

void InteractiveSkillComboButton::DoPointerDown(const PointerEvent& event) {
  if (!IsInteractable() || IsFreeze || !IsActiveAndEnabled()) return;
  m_InputVector = Vector2::Zero;
  m_OnStartCallback(m_InputVector);
  m_Step.SetChargeGaugeAction();
  if (m_IsNormalAttack) {
    m_OnConfirmCallback(Vector2::Zero);
  } else {
    OpenCancelArea();
  }
  m_Finger = event.FingerId;
  ShowAim(event.Position);
  SetColor(m_PressedColor);
  m_IsCharging = ActivationType() == ButtonActivationType::Charge;
  // A charge is timed from the press, so the end time from Init is replaced.
  if (m_IsCharging) SetTimeLeft(m_Step.Duration);
  if (const auto key = GetObject().GetComponent<engine::KeyFinger>()) key->IsHeld = m_IsCharging;
}

void InteractiveSkillComboButton::OnDrag(PointerEvent& event) {
  if (m_LinkSkillComboButton) return m_LinkSkillComboButton->OnDrag(event);
  if (!IsHeldBy(event)) return;
  ShowAim(event.Position);
  // The handle above follows the finger even when no aim is reported.
  if (!IsInteractable() || m_IsNormalAttack) return;
  m_InputVector = AimOf(event.Position - event.PressPosition, Sensitivity);
  m_OnDragCallback(m_InputVector);
}

void InteractiveSkillComboButton::OnPointerUp(PointerEvent& event) {
  if (m_LinkSkillComboButton) return m_LinkSkillComboButton->OnPointerUp(event);
  if (!IsHeldBy(event)) return;
  if (!m_IsNormalAttack) {
    // A button that stopped being interactable during the hold cancels too.
    if (IsOverCancelArea() || !IsInteractable()) return OnCancelButtonActivity();
    m_OnConfirmCallback(m_InputVector);
  }
  EndGesture();
}

void InteractiveSkillComboButton::OnCancelButtonActivity() {
  m_OnCancelCallback();
  m_Step.UpdateChargeGaugeAction(false, 0);
  EndGesture();
}

// Keeps m_Finger, so the gesture goes on and its release can still confirm, but without a charge.
void InteractiveSkillComboButton::OnCancelCharge() {
  m_Step.UnSuccessAction();
  m_IsCharged = m_IsCharging = false;
  m_EndTime.reset();
  m_Step.UpdateChargeGaugeAction(false, 0);
}

void InteractiveSkillComboButton::OnDisable() {
  if (m_Finger) OnCancelButtonActivity();
}

void InteractiveSkillComboButton::OnFocus(bool hasFocus) {
  if (!hasFocus && m_Finger) OnCancelButtonActivity();
}

void InteractiveSkillComboButton::EndGesture() {
  // All skill buttons share the cancel area, and another finger may be using it.
  if (m_Finger && !m_IsNormalAttack && CancellingWidget) {
    CancellingWidget->IsCanceling = false;
    SetShown(CancellingWidget, false);
  }
  m_Finger.reset();
  m_IsCharged = m_IsCharging = false;
  SetShown(m_SkillIndicatorButton, false);
  SetShown(m_MiniCircleButton, false);
  if (IsInteractable()) SetColor(m_IdleColor);
}

void InteractiveSkillComboButton::ShowAim(Vector2 screenPoint) {
  if (!m_SkillIndicatorButton || !m_MiniCircleButton) return;
  SetShown(m_SkillIndicatorButton, true);
  SetShown(m_MiniCircleButton, true);
  m_SkillIndicatorButton->Color = IsOverCancelArea() ? m_CancelColor : m_UseColor;
  const RectTransform& circle = m_SkillIndicatorButton->GetRectTransform();
  Vector2 point;
  if (!circle.ScreenToLocal(screenPoint, point)) return;
  // Keeps the handle inside the circle: with a width of 200, a point 150 from the centre puts it
  // at 100, while a point at 60 is used as it is.
  m_MiniCircleButton->SetAnchoredPosition(
      engine::MoveTowards(Vector2::Zero, point, circle.Width() / 2));
}

void InteractiveSkillComboButton::OnUpdate() {
  if (!m_Step.IsEnableComboMechanic || !m_EndTime) return;
  if (m_IsCharging) {
    Charge();
  } else if (ActivationType() == ButtonActivationType::Repeat) {
    RunRepeatWindow();
  }
}

void InteractiveSkillComboButton::Charge() {
  const float left = std::max(float(*m_EndTime - Time::Now()), 0.0f);
  // With a duration of 2 and 0.5 s left, the gauge gets 1 - 0.5 / 2 = 0.75. Because the time left
  // is never below 0, the last value is exactly 1, however late the frame is.
  m_Step.UpdateChargeGaugeAction(true, 1 - left / m_Step.Duration);
  if (left > 0) return;
  // Cleared before the action, because SuccessAction may call Init, and the end time set there
  // must survive.
  m_EndTime.reset();
  m_IsCharged = true;
  m_Step.SuccessAction(m_InputVector);
  m_OnDragCallback(m_InputVector);
}

void InteractiveSkillComboButton::RunRepeatWindow() {
  if (Time::Now() < *m_EndTime) return;
  m_EndTime.reset();
  if (m_Finger) OnCancelButtonActivity();
  m_Step.UnSuccessAction();
}

void InteractiveSkillComboButton::SetTimeLeft(float seconds) {
  // Zero or less clears the end time, so a window stopped this way does not run UnSuccessAction.
  m_EndTime = seconds > 0 ? std::optional(Time::Now() + seconds) : std::nullopt;
}

}  // namespace ui
