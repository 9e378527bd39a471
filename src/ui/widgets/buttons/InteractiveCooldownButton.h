#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/buttons/InteractiveWidget.h"

namespace engine {
class Image;
}  // namespace engine

namespace ui {

// A filling overlay for a button that must rest. While its image takes touches, they do not reach
// the button below.
class InteractiveCooldownButton : public InteractiveWidget {
 public:
  engine::Callback<> CooldownCallback;
  engine::Callback<float> UpdateCooldownCallback;  // It gets the share filled in this frame.
  bool IsUpdateDone = false;                       // UpdateCooldown has nothing more to do

  // Fills by itself, unless it is doing so already.
  void Cooldown();
  // Lets time pass for its own filling, as each frame does while it is shown.
  void Advance(float seconds);
  // Follows another widget's steps. A filled one stays, and blocks, only when active.
  void UpdateCooldown(float step, bool isActive);
  void SetDefault(float value, bool isActive);
  void SetEnable(bool takesTouches);
  engine::Ref<engine::Image> GetImage();

  void OnEnable() override;
  void OnUpdate() override;

  FIELDS(m_IgnoreConfig, m_RevertScale, m_DisableWhenDone, m_CooldownConfig)

 private:
  bool m_IgnoreConfig = false;
  bool m_RevertScale = false;
  bool m_DisableWhenDone = false;
  float m_CooldownConfig = 0;  // share of the fill a second
  bool m_UseCooldown = false;
  engine::Ref<engine::Image> m_Image;
};

}  // namespace ui
