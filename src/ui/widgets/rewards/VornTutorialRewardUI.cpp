/*
 * Writes the picture and the amount of a reward into its elements. The two setters are
 * independent, so their order does not matter, and neither touches the frame.
 */
#include "ui/widgets/rewards/VornTutorialRewardUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(VornTutorialRewardUI, "Zarn.Vorn.Ui.VornTutorialRewardUI");

void VornTutorialRewardUI::SetIcon(const engine::Shared<engine::Sprite>& sprite) {
  ShowSprite(Icon, sprite);
}

void VornTutorialRewardUI::SetAmount(int32_t amount) {
  Quantity->Text = AmountText(amount);
}

}  // namespace ui
