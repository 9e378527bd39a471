/*
 * Runs a cooldown against a stored end time, so hidden time counts without extra work. SetCooldown
 * starts or stops it; OnUpdate redraws until the end, then hides the elements and calls
 * ParticleCallback.
 */
#include "ui/widgets/buttons/CooldownUI.h"

#include <algorithm>
#include <cmath>

#include "engine/core/Time.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Time;
using engine::ToText;

REGISTER_CLASS(CooldownUI, "Zarn.Vorn.Widget.CooldownUI");

void CooldownUI::SetCooldown(float cooldownTime, float maxCooldownTime) {
  m_EndTime = Time::Now() + cooldownTime;
  m_MaxCooldownTime = maxCooldownTime;
  // A time of 0 with a maximum still counts as running, so the next OnUpdate ends it and reports
  // the end.
  SetRunning(cooldownTime != 0 || maxCooldownTime != 0);
  if (m_Enabled) ShowTime();
}

void CooldownUI::OnUpdate() {
  if (!m_Enabled) return;
  if (Time::Now() < m_EndTime) return ShowTime();
  // Stopped before the callback, so a cooldown started from there is not switched off again.
  SetRunning(false);
  ParticleCallback(ParticleName);
}

void CooldownUI::SetRunning(bool isRunning) {
  m_Enabled = isRunning;
  SetShown(CooldownImage, isRunning);
  SetShown(CooldownText, isRunning);
}

void CooldownUI::ShowTime() {
  const auto left = float(m_EndTime - Time::Now());
  if (CooldownImage) CooldownImage->SetFillAmount(engine::InverseLerp(0, m_MaxCooldownTime, left));
  // Rounded up and at least 1: 2.3 seconds left show as 3, and 0 is not shown.
  if (CooldownText) CooldownText->Text = ToText(std::max(1, int(std::ceil(left))));
}

}  // namespace ui
