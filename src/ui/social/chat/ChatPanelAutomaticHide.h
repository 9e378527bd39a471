#pragma once

#include "engine/core/Component.h"
#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"

namespace engine {
class Image;
}

namespace ui {

// Gives a chat panel's background its full colour back, for a template whose animation fades it.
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
