#pragma once

#include "engine/ui/Image.h"

namespace ui {

// The icon of an active effect. It is gradually covered as the time runs out. The time continues
// while the icon is hidden.
class StatusEffectUI : public engine::Component {
 public:
  void Initialize(engine::Shared<engine::Sprite> statusIcon, float cooldown);
  // Restarts with this duration in seconds.
  void SetCooldown(float cooldown);
  // Sets the elapsed seconds.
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
