/*
 * Fills the two kinds of material rows from a CraftNeed: one compares owned with needed, the other
 * shows what the missing amount costs and can be selected.
 */
#include "ui/shop/craft/MaterialUI.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Amounts.h"

namespace ui {

using engine::Format;

REGISTER_CLASS(MaterialUI, "Zarn.Vorn.Layer.PopupCraft.MaterialUI");
REGISTER_CLASS(BuyMaterialUI, "Zarn.Vorn.Layer.PopupCraft.BuyMaterialUI");

int64_t CraftNeed::Cost() const {
  // Widening comes before the multiplication: 3,000 missing at a price of 1,000,000 cost
  // 3,000,000,000, which doesn't fit in 32 bits.
  return int64_t(Missing()) * Item->Price;
}

void MaterialUI::SetDisplay(const CraftNeed& need) {
  m_Item = need.Item;
  m_LatestIcon.Load(m_Icon, need.Item->AssetPath);
  m_AmountText->Text = Format("{0:n0}/{1:n0}", need.Owned, need.Needed);
  // m_Colors needs two entries, since at() throws for an index outside the list.
  m_AmountText->Color = m_Colors.at(need.Missing() > 0 ? 0 : 1);
}

void BuyMaterialUI::SetDisplay(const CraftNeed& need) {
  m_Need = need;
  m_Select->SetSilently(!need.IsElsewhere);
  m_Name->Text = need.Item->Name;
  m_LatestIcon.Load(m_Icon, need.Item->AssetPath);
  m_NeedText->Text = AmountText(need.Missing());
  // For a material that is elsewhere, AcquireFrom holds the hint that VornLayerPopupCraft::Needs
  // wrote.
  m_OwnText->Text = need.IsElsewhere ? need.Item->AcquireFrom
                                     : Format(data::LocalizeSystem::Get("CRAFT_OWN"), need.Owned);
  m_CostText->Text = AmountText(need.Cost());
}

bool BuyMaterialUI::IsSelected() const {
  return m_Select->IsOn();
}

}  // namespace ui
