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
  m_CooldownTime = cooldownTime;
  m_MaxCooldownTime = maxCooldownTime;
  SetRunning(cooldownTime != 0 || maxCooldownTime != 0);
  if (m_Enabled) ShowTime();
}

void CooldownUI::OnFixedStep() {
  if (!m_Enabled) return;
  if (m_CooldownTime > 0) {
    m_CooldownTime -= Time::FixedDelta();
    return ShowTime();
  }
  SetRunning(false);
  ParticleCallback(ParticleName);
}

void CooldownUI::SetRunning(bool isRunning) {
  m_Enabled = isRunning;
  SetShown(CooldownImage, isRunning);
  SetShown(CooldownText, isRunning);
}

void CooldownUI::ShowTime() {
  if (CooldownImage)
    CooldownImage->SetFillAmount(engine::InverseLerp(0, m_MaxCooldownTime, m_CooldownTime));
  if (CooldownText) CooldownText->Text = ToText(std::max(1, int(std::ceil(m_CooldownTime))));
}

}  // namespace ui
