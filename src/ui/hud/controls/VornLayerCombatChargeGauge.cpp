/*
 * Draws the fill, icons and effects of the charge gauge. SetChargeGauge prepares it for a skill,
 * and UpdateChargeGauge then sets the progress until it is called with false, which hides and
 * empties it.
 */
#include "ui/hud/controls/VornLayerCombatChargeGauge.h"

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Mathf.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Slider.h"
#include "ui/widgets/Elements.h"

namespace ui {

using engine::Shared;
using engine::Sprite;

REGISTER_CLASS(VornLayerCombatChargeGauge,
               "Zarn.Vorn.Layer.BattleGround.VornLayerCombatChargeGauge");

void VornLayerCombatChargeGauge::SetChargeGauge(const Shared<Sprite>& startSkill,
                                                const Shared<Sprite>& endSkill) {
  Reset();
  ShowSprite(m_StartSkillImage, startSkill);
  ShowSprite(m_EndSkillImage, endSkill);
}

void VornLayerCombatChargeGauge::UpdateChargeGauge(bool isShowed, float fillAmount) {
  SetShown(m_ChargeGaugeGroup, isShowed);
  // Emptied while hidden, so the next charge does not start with the old fill or effects.
  if (!isShowed) return Reset();
  m_ChargeGaugeBarImage->SetFillAmount(fillAmount);
  m_ProgressParticleSlider->SetValue(fillAmount);
  // Compared with a tolerance, since a computed fill may miss 1 slightly. At 0.5 the end icon is
  // still faded; at 1 it is opaque and the success effect appears.
  const bool isFull = engine::Approximately(fillAmount, 1);
  m_EndSkillCanvasGroup->Alpha = isFull ? 1 : m_UnSuccessChargeAlpha;
  SetShown(m_SuccessParticle, isFull);
  SetShown(m_ProgressParticle, true);
}

void VornLayerCombatChargeGauge::Reset() {
  m_ChargeGaugeBarImage->SetFillAmount(0);
  m_ProgressParticleSlider->SetValue(0);
  SetShown(m_ProgressParticle, false);
  SetShown(m_SuccessParticle, false);
}

}  // namespace ui
