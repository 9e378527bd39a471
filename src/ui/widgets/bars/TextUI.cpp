/*
 * Writes a whole number into the label as decimal digits.
 */
#include "ui/widgets/bars/TextUI.h"

#include <string>

#include "engine/reflect/Describe.h"

namespace ui {

REGISTER_CLASS(TextUI, "Zarn.Vorn.Common.UI.TextUI");

void TextUI::SetText(int number) {
  m_Text->Text = std::to_string(number);
}

}  // namespace ui
