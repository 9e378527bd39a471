#pragma once

#include <string>

#include "engine/core/Callback.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
class Label;
}  // namespace engine

namespace ui {

class InteractiveCountDownButton;

// One line of news: who has done what, and to whom. It returns to its pool after some time.
class PopupObject : public engine::Component {
 public:
  engine::Callback<engine::Ref<engine::Object>> DestroyCallback;

  // The text is a key. The pictures may be none.
  void SetContent(const engine::Shared<engine::Sprite>& playerIcon,
                  const engine::Shared<engine::Sprite>& targetIcon, const std::string& objective);
  void SetColor(const engine::Color& color);
  void CountDownCallback() { DestroyCallback(&GetObject()); }

  FIELDS(m_Countdown, m_PlayerIcon, m_TargetIcon, m_Objective, player, target)

 private:
  engine::Ref<InteractiveCountDownButton> m_Countdown;
  engine::Ref<engine::Image> m_PlayerIcon;
  engine::Ref<engine::Image> m_TargetIcon;
  engine::Ref<engine::Label> m_Objective;
  engine::Ref<engine::Object> player;
  engine::Ref<engine::Object> target;
};

}  // namespace ui
