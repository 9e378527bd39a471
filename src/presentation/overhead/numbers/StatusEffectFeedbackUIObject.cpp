/*
 * Shows a status text that follows its target, slides through a middle height and fades. Setting
 * the value restarts the timer and places the text at once. After that, the update drives the
 * slide within the content, while the late update moves the whole object with the target.
 */
#include "presentation/overhead/numbers/StatusEffectFeedbackUIObject.h"

#include "battle/skills/status/VornActorStatusEffect.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "presentation/overhead/numbers/NumberColors.h"

namespace presentation {

using engine::Clamp01;
using engine::Color;

REGISTER_CLASS(StatusEffectFeedbackUIObject, "Zarn.Vorn.Actor.StatusEffectFeedbackUIObject");

void StatusEffectFeedbackUIObject::SetValue(const battle::StatusText& status) {
  ArrowImage->GetObject().SetActive(status.IsShowArrow);
  // Half a turn about the x axis makes the same arrow image point the other way.
  ArrowImage->GetObject().SetLocalEulerAngles({status.IsIncrease ? 0.0f : 180.0f, 0, 0});
  StatusText->Text = status.Text;
  StatusText->Color = ArrowImage->Color =
      status.Color == Color::Clear ? Color::White : status.Color;
  StatusText->OutlineColor = NumberOutline(StatusText->Color);
  m_IsIncrease = status.IsIncrease;
  m_Timer = 0;
  Show();
  OnLateUpdate();
}

void StatusEffectFeedbackUIObject::OnUpdate() {
  m_Timer += engine::Time::Delta();
  if (m_Timer >= RisingSeconds + LeavingSeconds) return GetObject().SetActive(false);
  Show();
}

void StatusEffectFeedbackUIObject::OnLateUpdate() {
  if (m_Target) m_CurrentPosition = m_Target->Position();
  RepositionUI();
}

void StatusEffectFeedbackUIObject::Show() {
  constexpr float middle = 30, stage = 20;  // in interface units above the actor's feet
  const float left = Clamp01((m_Timer - RisingSeconds) / LeavingSeconds);
  // An increase goes from height 10 to 30 in 0.5 seconds, then to 50 by 0.75 while it fades. A
  // decrease goes from 50 through 30 to 10.
  const float fromMiddle = (Clamp01(m_Timer / RisingSeconds) - 1 + left) * stage;
  Content->SetAnchoredPosition(
      {Content->AnchoredPosition().x, middle + (m_IsIncrease ? fromMiddle : -fromMiddle)});
  SetAlpha(1 - left);
}

}  // namespace presentation
