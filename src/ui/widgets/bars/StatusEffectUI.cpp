/*
 * Counts an effect's elapsed seconds up to its duration and draws the share as the fill of the
 * cooldown image. OnUpdate adds the frame time, while OnDisable notes the clock so that OnEnable
 * can add the hidden time in one step.
 */
#include "ui/widgets/bars/StatusEffectUI.h"

#include <algorithm>

#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"

namespace ui {

using engine::Time;

REGISTER_CLASS(StatusEffectUI, "Zarn.Vorn.Common.UI.StatusEffectUI");

void StatusEffectUI::Initialize(engine::Shared<engine::Sprite> statusIcon, float cooldown) {
  Reset();
  m_StatusIconImage->Sprite = std::move(statusIcon);
  SetCooldown(cooldown);
}

void StatusEffectUI::SetCooldown(float cooldown) {
  m_Cooldown = std::max(cooldown, 0.0f);
  m_CurrentCooldown = 0;
  // Stamped here too, so that a hidden icon counts from this restart when it is enabled.
  m_DisableTime = Time::Now();
}

void StatusEffectUI::UpdateCurrentCooldown(float cooldown) {
  m_CurrentCooldown = std::clamp(cooldown, 0.0f, m_Cooldown);
}

void StatusEffectUI::Reset() {
  m_DisableTime = m_Cooldown = m_CurrentCooldown = 0;
  m_StatusIconImage->Sprite = nullptr;
  m_StatusCooldownImage->SetFillAmount(0);
}

void StatusEffectUI::OnEnable() {
  UpdateCurrentCooldown(m_CurrentCooldown + float(Time::Now() - m_DisableTime));
}

void StatusEffectUI::OnUpdate() {
  // Also catches a duration of 0, which would otherwise be the divisor below.
  if (m_CurrentCooldown >= m_Cooldown) return;
  UpdateCurrentCooldown(m_CurrentCooldown + Time::Delta());
  m_StatusCooldownImage->SetFillAmount(m_CurrentCooldown / m_Cooldown);
}

void StatusEffectUI::OnDisable() {
  m_DisableTime = Time::Now();
}

}  // namespace ui
