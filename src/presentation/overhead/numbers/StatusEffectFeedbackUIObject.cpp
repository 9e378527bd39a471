#include "presentation/overhead/numbers/StatusEffectFeedbackUIObject.h"

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace presentation {

using engine::Clamp01;
using engine::Color;

REGISTER_CLASS(StatusEffectFeedbackUIObject, "Zarn.Vorn.Actor.StatusEffectFeedbackUIObject");

void StatusEffectFeedbackUIObject::SetValue(std::string_view status, const Color& color,
                                            bool isIncrease, bool isShowArrow) {
  ArrowImage->GetObject().SetActive(isShowArrow);
  ArrowImage->GetObject().SetLocalEulerAngles({isIncrease ? 0.0f : 180.0f, 0, 0});
  StatusText->Text = status;
  StatusText->Color = ArrowImage->Color = color == Color::Clear ? Color::White : color;
  m_IsIncrease = isIncrease;
  m_Timer = 0;
  Show();
  RepositionUI();
}

void StatusEffectFeedbackUIObject::OnUpdate() {
  m_Timer += engine::Time::Delta();
  if (m_Timer >= RisingSeconds + LeavingSeconds) return GetObject().SetActive(false);
  Show();
}

void StatusEffectFeedbackUIObject::Show() {
  constexpr float middle = 30, stage = 20;  // in interface units above the actor's feet
  const float left = Clamp01((m_Timer - RisingSeconds) / LeavingSeconds);
  const float fromMiddle = (Clamp01(m_Timer / RisingSeconds) - 1 + left) * stage;
  Content->SetAnchoredPosition(
      {Content->AnchoredPosition().x, middle + (m_IsIncrease ? fromMiddle : -fromMiddle)});
  SetAlpha(1 - left);
  if (m_Target) m_CurrentPosition = m_Target->Position();
}

}  // namespace presentation
