#pragma once

#include <utility>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Button;
class Image;
}  // namespace engine

namespace ui {

class InteractiveCooldownButton;

// A row of ping buttons with a common cooldown, which continues while they are hidden.
class PingObject : public engine::Component {
 public:
  engine::Callback<> OnPingClicked;
  bool IsCooldown = false;  // clicks are ignored until the cooldown of the buttons has ended

  // Gets the index of the chosen button.
  void SetCallback(engine::Callback<int> callback) { ChoosePingCallback = std::move(callback); }
  void Cooldown();
  void UpdateCooldown(float step);

  void OnStart() override;
  void OnUpdate() override;

  FIELDS(m_CooldownItems, m_ItemButtons, m_Icons, m_AlphaHit, m_UseDragPointer)

 private:
  std::vector<engine::Ref<InteractiveCooldownButton>> m_CooldownItems;
  std::vector<engine::Ref<engine::Button>> m_ItemButtons;
  std::vector<engine::Ref<engine::Image>> m_Icons;
  double m_UpdatedAt = 0;
  float m_AlphaHit = 0.5f;
  bool m_UseDragPointer = false;
  engine::Callback<int> ChoosePingCallback;
};

}  // namespace ui
