/*
 * Writes a level into its label, where std::to_string prints the byte as a number.
 */
#include "presentation/overhead/panels/ExperienceUI.h"

#include <string>

#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(ExperienceUI, "Zarn.Vorn.Actor.ExperienceUI");

void ExperienceUI::SetLevel(uint8_t level) {
  m_LevelText->Text = std::to_string(level);
}

}  // namespace presentation
