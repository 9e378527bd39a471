#pragma once

#include <string_view>

#include "engine/core/Object.h"
#include "engine/ui/Label.h"

namespace ui {

// A label in a frame that can be hidden.
class TextUI : public engine::Component {
 public:
  bool ActiveUI() const { return Shown().IsActive(); }
  void SetActiveUI(bool isActive) { Shown().SetActive(isActive); }
  void SetText(std::string_view text) { m_Text->Text = text; }
  void SetText(int number);
  void SetColor(const engine::Color& color) { m_Text->Color = color; }

  engine::Ref<engine::Object> m_ParentRect;  // what is shown and hidden; none: its own object
  engine::Ref<engine::Label> m_Text;
  FIELDS(m_ParentRect, m_Text)

 private:
  engine::Object& Shown() const { return m_ParentRect ? *m_ParentRect : GetObject(); }
};

}  // namespace ui
