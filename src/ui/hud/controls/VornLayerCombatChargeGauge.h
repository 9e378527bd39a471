#pragma once

#include "battle/client/aiming/CombatControls.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"

namespace engine {
class CanvasGroup;
class Image;
class Object;
class Slider;
class Sprite;
}  // namespace engine

namespace ui {

// Shows the progress of a charging skill, between the icons of its first and its charged step.
class VornLayerCombatChargeGauge : public framework::ZarnBaseDialog,
                                   public battle::client::ChargeGauge {
 public:
  void SetChargeGauge(const engine::Shared<engine::Sprite>& startSkill,
                      const engine::Shared<engine::Sprite>& endSkill);
  void UpdateChargeGauge(bool isShowed, float fillAmount) override;
  void Reset();

  FIELDS(BASE(ZarnBaseDialog), m_ChargeGaugeGroup, m_EndSkillCanvasGroup, m_StartSkillImage,
         m_EndSkillImage, m_ChargeGaugeBarImage, m_ProgressParticleSlider, m_UnSuccessChargeAlpha,
         m_ProgressParticle, m_SuccessParticle)

 private:
  engine::Ref<engine::Object> m_ChargeGaugeGroup;
  engine::Ref<engine::CanvasGroup> m_EndSkillCanvasGroup;
  engine::Ref<engine::Image> m_StartSkillImage;
  engine::Ref<engine::Image> m_EndSkillImage;
  engine::Ref<engine::Image> m_ChargeGaugeBarImage;
  engine::Ref<engine::Slider> m_ProgressParticleSlider;  // moves the progress effect
  float m_UnSuccessChargeAlpha = 0.4f;
  // Both play when their object is activated.
  engine::Ref<engine::Object> m_ProgressParticle;
  engine::Ref<engine::Object> m_SuccessParticle;
};

}  // namespace ui
