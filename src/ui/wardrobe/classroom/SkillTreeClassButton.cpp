/*
 * Styles the tab of a class. The button's IsInteractable doubles as the stored enabled state:
 * SetClassButton writes it before it calls SetSelected, which reads it back, so later calls need
 * only the selection. A disabled tab gets neither the background nor the color of a selected one.
 */
#include "ui/wardrobe/classroom/SkillTreeClassButton.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace ui {

REGISTER_CLASS(SkillTreeClassButton, "Zarn.Vorn.Layer.Classroom.SkillTreeClassButton");

void SkillTreeClassButton::SetClassButton(bool isEnabled, const std::string& className,
                                          bool isSelected) {
  ClassButton->IsInteractable = isEnabled;
  ClassNameText->Text = className;
  SetSelected(isSelected);
}

void SkillTreeClassButton::SetSelected(bool isSelected) {
  const bool isEnabled = ClassButton->IsInteractable;
  SelectedBackground->SetActive(isSelected && isEnabled);
  ClassNameText->Color = !isEnabled   ? TextDisableColor
                         : isSelected ? TextSelectedColor
                                      : TextUnSelectedColor;
}

}  // namespace ui
