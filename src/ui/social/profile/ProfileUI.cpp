/*
 * Shows or hides the mark of one picture. The marks of other pictures are not touched.
 */
#include "ui/social/profile/ProfileUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(ProfileUI, "Zarn.Vorn.Layer.PlayerProfile.ProfileUI");

void ProfileUI::ChangeImage(bool isSelected) {
  SetShown(m_SelectedUI, isSelected);
}

}  // namespace ui
