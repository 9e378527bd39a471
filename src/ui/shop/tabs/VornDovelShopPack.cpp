/*
 * Switches between the list of packs and a page with the odds of one pack. Bind connects the odds
 * button of a cell to GoToInfoPage, which starts ShowOdds to fill one row per rarity. Choosing an
 * item in a row leads to ShowInfo, which describes it on the same page.
 */
#include "ui/shop/tabs/VornDovelShopPack.h"

#include <algorithm>

#include "economy/shop/PackOdds.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/shop/DovelShopItemUI.h"
#include "ui/shop/tabs/RateItem.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

REGISTER_CLASS(VornDovelShopPack, "Zarn.Vorn.Layer.DovelShop.VornDovelShopPack");

void VornDovelShopPack::Reposition() {
  GoToPackagePage();
  IVornShop::Reposition();
}

// A card pack stays selected, so that the player can buy it again.
void VornDovelShopPack::Completed() {
  if (TabShop != data::ZarnTabShop::Cards) IVornShop::Completed();
}

void VornDovelShopPack::GoToPackagePage() {
  m_CashShopRect->SetActive(true);
  m_ItemInfoRect->SetActive(false);
}

void VornDovelShopPack::Bind(DovelShopItemUI& cell, const Product& pack) {
  cell.OnCheckRate = [this, pack] { GoToInfoPage(pack); };
}

void VornDovelShopPack::GoToInfoPage(const Product& pack) {
  m_CashShopRect->SetActive(false);
  m_ItemInfoRect->SetActive(true);
  m_GroupSelect->SetActive(false);
  m_GroupUnSelect->SetActive(true);
  m_PackName->Text = pack->ProductName;
  // An earlier routine may still be filling the same rows, and would mix the odds of two packs.
  m_ShowingOdds.Stop();
  m_ShowingOdds = StartRoutine(ShowOdds(pack));
}

// Each rarity has many cells, so they are built in separate frames.
engine::Routine VornDovelShopPack::ShowOdds(Product pack) {
  // Hides the rows of the previous pack at once. A rarity that this pack lacks then simply stays
  // hidden.
  for (const auto& row : m_RateList) row->GetObject().SetActive(false);
  const auto odds = economy::SplitContainerPoolRarity(*pack);
  for (const auto& row : m_RateList) {
    const auto rarity = odds.find(row->Rarity);
    if (rarity == odds.end()) continue;
    row->GetObject().SetActive(true);
    row->Show(rarity->second, pack->ItemGroupType, {this, &VornDovelShopPack::ShowInfo});
    co_await engine::NextFrame();
  }
}

void VornDovelShopPack::ShowInfo(const DovelShopRateItemUI& cell) {
  m_GroupSelect->SetActive(true);
  m_GroupUnSelect->SetActive(false);
  const net::BridgeItem& item = cell.Item();
  m_InfoName->Text = item.Name;
  // The cell already has the sprites, so nothing is loaded again.
  ShowSprite(m_InfoImage, cell.Icon());
  ShowSprite(m_InfoRarity, cell.Frame());
  ShowSprite(m_InfoPart, cell.Part());
  ShowStatRows(m_ItemStatus, item, true);
  // Relies on ShowStatRows having just updated the rows. The description appears only if none of
  // them is active.
  const bool hasStatistics = std::ranges::any_of(
      m_ItemStatus, [](const auto& row) { return row->GetObject().IsActive(); });
  m_InfoText->Text = item.Description;
  SetShown(m_InfoText, !hasStatistics);
}

}  // namespace ui
