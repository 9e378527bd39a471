#pragma once

#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
}

namespace ui {

// Restores the colour of a chat panel's background, for templates that fade it with an animation.
class ChatPanelAutomaticHide : public engine::Component {
 public:
  void Provoke();

  FIELDS(m_DefineFadeOutTime, m_Background, normalColor)
  OPERATIONS(&ChatPanelAutomaticHide::Provoke)

 private:
  float m_DefineFadeOutTime = 0;  // seconds
  engine::Ref<engine::Image> m_Background;
  engine::Color normalColor = engine::Color::White;
};

}  // namespace ui
