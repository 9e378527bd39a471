#pragma once

#include "engine/ui/Image.h"

namespace ui {

// The icon of a running effect, covered more and more as its time runs out. It keeps time while it
// is hidden.
class StatusEffectUI : public engine::Component {
 public:
  void Initialize(engine::Shared<engine::Sprite> statusIcon, float cooldown);
  // Starts again over this many seconds.
  void SetCooldown(float cooldown);
  // Sets the seconds that have passed.
  void UpdateCurrentCooldown(float cooldown);
  void Reset();
  float Cooldown() const { return m_Cooldown; }
  float CurrentCooldown() const { return m_CurrentCooldown; }

  void OnEnable() override;
  void OnUpdate() override;
  void OnDisable() override;

  engine::Ref<engine::Image> m_StatusIconImage;
  engine::Ref<engine::Image> m_StatusCooldownImage;
  FIELDS(m_StatusIconImage, m_StatusCooldownImage)

 private:
  float m_Cooldown = 0;
  float m_CurrentCooldown = 0;
  double m_DisableTime = 0;
};

}  // namespace ui
