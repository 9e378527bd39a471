/*
 * Fills one reward cell and loads its icon through LatestIcon, so a picture requested for earlier
 * contents cannot appear later.
 */
#include "ui/widgets/rewards/ItemLevelUpUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "ui/widgets/Amounts.h"

namespace ui {

REGISTER_CLASS(ItemLevelUpUI, "Zarn.Vorn.Ui.ItemLevelUpUI");

void ItemLevelUpUI::Init(const std::string& assetPath, const std::string& name, int32_t count) {
  m_Icon.Load(ItemImage, assetPath);
  ItemName->Text = name;
  ItemCount->Text = AmountText(count);
}

}  // namespace ui
