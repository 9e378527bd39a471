#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/buttons/InteractiveWidget.h"

namespace engine {
class Image;
}  // namespace engine

namespace ui {

// An overlay that shows the cooldown of a button. While its image takes touches, the button below
// cannot be pressed.
class InteractiveCooldownButton : public InteractiveWidget {
 public:
  engine::Callback<> CooldownCallback;
  engine::Callback<float> UpdateCooldownCallback;  // gets the share that was filled in this frame
  bool IsUpdateDone = false;                       // UpdateCooldown has nothing more to do

  // Starts to fill by itself. Ignored if it is running already.
  void Cooldown();
  // Advances the time. Called in each frame while it is visible.
  void Advance(float seconds);
  // Copies the progress of another widget. When it is full, it only stays visible and blocks
  // touches if isActive is set.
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
  float m_CooldownConfig = 0;  // filled share per second
  bool m_UseCooldown = false;
  engine::Ref<engine::Image> m_Image;
};

}  // namespace ui
