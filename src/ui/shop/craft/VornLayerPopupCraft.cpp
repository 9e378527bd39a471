/*
 * Compares a recipe with the player's inventory and lets the player craft, or first buy what is
 * missing. SetDisplay stores the recipe, and ShowNeeds counts the materials and rebuilds both the
 * recipe's list and the buy panel. Its result, m_IsEnough, decides whether Submit goes on to
 * crafting or to the buy panel. Crafting, buying and a lack of coins are reported through
 * callbacks, and BuyCompleted counts again after a purchase. Init must run before SetDisplay,
 * because the inventory and wallet pointers are null until then.
 */
#include "ui/shop/craft/VornLayerPopupCraft.h"

#include <algorithm>
#include <limits>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ItemTables.h"
#include "economy/mail/VornMailboxManager.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/shop/craft/BuyMissingMaterialsUI.h"
#include "ui/shop/craft/MaterialDetailUI.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"
#include "ui/widgets/Elements.h"

namespace ui {

using data::LocalizeSystem;
using data::MaterialType;

REGISTER_CLASS(VornLayerPopupCraft, "Zarn.Vorn.Layer.PopupCraft.VornLayerPopupCraft");

void VornLayerPopupCraft::Init(const economy::HallInventory& inventory,
                               const economy::Wallet& money) {
  m_Inventory = &inventory;
  m_Money = &money;
  m_BuyMissingMaterialsUI->OnSubmit = {this, &VornLayerPopupCraft::Buy};
  m_BuyMissingMaterialsUI->OnCancel = [this] { ShowBuyPanel(false); };
  m_BuyMissingMaterialsUI->OnDetail = {m_MaterialDetailUI.Get(), &MaterialDetailUI::SetDisplay};
}

void VornLayerPopupCraft::SetDisplay(const economy::Recipe& recipe, const std::string& name,
                                     const std::string& assetPath) {
  m_Recipe = recipe;
  m_TitleText->Text = name;
  m_LatestIcon.Load(m_ItemIcon, assetPath);
  // Returns to the recipe in case the buy panel was still open from the previous one.
  ShowBuyPanel(false);
  ShowNeeds();
  m_System->CommandChangeSort(DialogType(), DialogSort());
  DialogShow();
}

void VornLayerPopupCraft::ShowNeeds() {
  const std::vector<CraftNeed> needs = Needs();
  std::vector<CraftNeed> missing;
  // Missing serves as the condition: a count of 0 drops the material, any other count keeps it.
  std::ranges::copy_if(needs, std::back_inserter(missing), &CraftNeed::Missing);
  m_IsEnough = missing.empty();
  m_Materials->Show<MaterialUI>(needs, [this](MaterialUI& row, const CraftNeed& need) {
    row.SetDisplay(need);
    row.OnDetail = {m_MaterialDetailUI.Get(), &MaterialDetailUI::SetDisplay};
  });
  m_SubmitCurrencyText->Text = AmountText(m_Recipe.Coins);
  m_SubmitButton->SetCaption(LocalizeSystem::Get(m_IsEnough ? "CRAFT" : "BUY_MATERIAL"));
  m_WarningPanel->SetActive(!m_IsEnough);
  m_MaterialDetailUI->Hide();
  m_BuyMissingMaterialsUI->SetDisplay(missing);
  UpdateMoney();
}

void VornLayerPopupCraft::UpdateMoney() {
  // While materials are missing, the price keeps its normal color, because the button then leads
  // to buying them and not to crafting.
  const bool isTooDear = m_IsEnough && Coins() < m_Recipe.Coins;
  m_SubmitCurrencyText->Color = m_PriceColors.at(isTooDear ? 0 : 1);
  m_BuyMissingMaterialsUI->ShowMoney(Coins());
}

void VornLayerPopupCraft::BuyCompleted() {
  ShowBuyPanel(false);
  ShowNeeds();
}

void VornLayerPopupCraft::Submit() {
  if (!m_IsEnough) {
    ShowNeeds();  // The player may have got a material meanwhile.
    // If the new count finds everything, the buy panel stays closed and the caption changes to
    // crafting. The player has to press the button again to craft.
    return ShowBuyPanel(!m_IsEnough);
  }
  Coins() < m_Recipe.Coins ? OnNotEnoughCoins(m_Recipe.Coins) : OnCraft(m_Recipe.Id);
}

std::vector<CraftNeed> VornLayerPopupCraft::Needs() const {
  std::vector<CraftNeed> needs;
  for (const auto& material : m_Recipe.Materials) {
    const auto group = material->MaterialType == MaterialType::Item ? net::ItemGroupType::Item
                                                                    : net::ItemGroupType::Equipment;
    const auto item = battle::InventoryHelper::GetData(material->ItemId, group);
    // A material without item data is left out, so it gets no row in either list.
    if (!item) continue;
    CraftNeed& need = needs.emplace_back(item, GetQuantityOf(*material), material->Quantity);
    if (need.Missing() == 0) continue;
    // None in the backpack, yet the inventory reports the fashion as owned: the piece is taken to
    // be worn.
    const bool isWorn = need.Owned == 0 && group == net::ItemGroupType::Equipment &&
                        m_Inventory->OwnsFashion(item->Id);
    // The mailbox is asked for the whole missing amount: with 10 needed and 4 owned, for 6.
    need.IsElsewhere =
        isWorn || economy::VornMailboxManager::I().Has(group, item->Id, need.Missing());
    // Replaces the item's usual source, so that both the buy row and the detail panel tell the
    // player where the material is.
    if (need.IsElsewhere)
      item->AcquireFrom = LocalizeSystem::Get(isWorn ? "CRAFT_WORN" : "CRAFT_IN_MAILBOX");
  }
  return needs;
}

int32_t VornLayerPopupCraft::GetQuantityOf(const data::AlchemyDetail& material) const {
  const bool isItem = material.MaterialType == MaterialType::Item;
  const economy::Slots& one =
      isItem ? m_Inventory->BackpackMaterialList : m_Inventory->BackpackFashionList;
  const economy::Slots& other =
      isItem ? m_Inventory->BackpackUtilityList : m_Inventory->BackpackCardList;
  int32_t quantity = 0;
  for (const economy::Slots& backpack : {one, other}) {
    for (const auto& slot : backpack) {
      // An item can fill several slots, and those with an expiry date don't count: 5 and 3 without
      // a date and 2 with one give 8.
      if (slot->ItemId == material.ItemId && slot->ExpireDate == 0) quantity += slot->Quantity;
    }
  }
  return quantity;
}

// Exactly one of the two panels is visible afterwards. The details close too, as they belong to a
// row of the panel that was open before.
void VornLayerPopupCraft::ShowBuyPanel(bool isShown) {
  m_MaterialDetailUI->Hide();
  m_BuyMissingMaterialsUI->GetObject().SetActive(isShown);
  m_CraftPanel->SetActive(!isShown);
}

void VornLayerPopupCraft::Buy(const std::vector<net::CraftMaterial>& lines, int64_t cost) {
  if (Coins() >= cost) return OnBuyMaterial(lines);
  constexpr int64_t Most = std::numeric_limits<int32_t>::max();
  // The callback takes 32 bits, so a larger cost is capped: 3,000,000,000 is reported as
  // 2,147,483,647 and not as a negative price.
  OnNotEnoughCoins(int32_t(std::min(cost, Most)));
}

}  // namespace ui
