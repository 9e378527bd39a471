#pragma once

#include "engine/math/Color.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/buttons/InteractiveWidget.h"

namespace engine {
struct PointerEvent;
}  // namespace engine

namespace ui {

// Changes the colour of its image while a finger is over it.
class InteractiveColorButton : public InteractiveWidget {
 public:
  void Clear() { SetColor(m_DefaultColor); }

  void OnPointerEnter(engine::PointerEvent&) override { SetColor(m_HoverColor); }
  void OnPointerExit(engine::PointerEvent&) override { Clear(); }
  void OnPointerUp(engine::PointerEvent&) override { Clear(); }

  FIELDS(m_HoverColor, m_DefaultColor)

 private:
  void SetColor(const engine::Color& color);

  engine::Color m_HoverColor = engine::Color::White;
  engine::Color m_DefaultColor = engine::Color::White;
};

}  // namespace ui
