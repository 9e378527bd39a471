#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

// The cooldown of an item slot, shown as a sector and as the remaining whole seconds. It continues
// while it is hidden.
class CooldownUI : public engine::Component {
 public:
  engine::Ref<engine::Image> CooldownImage;
  engine::Ref<engine::Label> CooldownText;
  std::string ParticleName;
  engine::Callback<const std::string&> ParticleCallback;  // called at the end of the cooldown
  FIELDS(CooldownImage, CooldownText, ParticleName)

  // In seconds. If both are 0, it is hidden.
  void SetCooldown(float cooldownTime, float maxCooldownTime);

  void OnUpdate() override;

 private:
  void SetRunning(bool isRunning);
  void ShowTime();

  double m_EndTime = 0;
  float m_MaxCooldownTime = 0;
  bool m_Enabled = false;
};

}  // namespace ui
