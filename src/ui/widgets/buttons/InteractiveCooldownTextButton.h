#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/buttons/InteractiveWidget.h"

namespace engine {
class Label;
}  // namespace engine

namespace ui {

// Blocks touches for some time, and counts down the seconds.
class InteractiveCooldownTextButton : public InteractiveWidget {
 public:
  engine::Callback<> CooldownCallback;
  engine::Callback<float> UpdateCooldownCallback;  // gets the remaining seconds

  void Cooldown();

  void OnCreate() override;
  void OnUpdate() override;

  FIELDS(m_IgnoreConfig, m_CooldownConfig, m_Text, m_TextMesh)

 private:
  void ShowText(const std::string& text);
  void SetTakesTouches(bool takesTouches);

  bool m_IgnoreConfig = false;
  float m_CooldownConfig = 0;  // seconds
  engine::Ref<engine::Label> m_Text;
  engine::Ref<engine::Label> m_TextMesh;
  bool m_UseCooldown = false;
  float m_CooldownTime = 0;
};

}  // namespace ui
