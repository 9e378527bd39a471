/*
 * Lists the missing materials as rows, adds up the cost of the selected ones and turns them into
 * purchase lines. Each change of a selection leads back to SumTotalCost, and Submit passes the
 * lines on together with the last sum.
 */
#include "ui/shop/craft/BuyMissingMaterialsUI.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/CellList.h"

namespace ui {

REGISTER_CLASS(BuyMissingMaterialsUI, "Zarn.Vorn.Layer.PopupCraft.BuyMissingMaterialsUI");

void BuyMissingMaterialsUI::SetDisplay(const std::vector<CraftNeed>& missing) {
  m_BuyMaterialUIs.clear();
  m_Rows->Show<BuyMaterialUI>(missing, [this](BuyMaterialUI& row, const CraftNeed& need) {
    row.SetDisplay(need);
    row.OnSelect = {this, &BuyMissingMaterialsUI::SumTotalCost};
    // The row takes the present value of OnDetail, so that callback must be set before SetDisplay.
    row.OnDetail = OnDetail;
    m_BuyMaterialUIs.emplace_back(&row);
  });
  SumTotalCost();
}

void BuyMissingMaterialsUI::ShowMoney(int32_t coins) {
  m_OwnCurrency->Text = AmountText(coins);
}

void BuyMissingMaterialsUI::Submit() {
  std::vector<net::CraftMaterial> lines;
  for (const auto& row : m_BuyMaterialUIs) {
    if (!row->IsSelected()) continue;
    net::CraftMaterial& line = lines.emplace_back();
    line.ItemId = row->Need().Item->Id;
    line.ItemType = net::MetadataType::Item;  // the lobby expects Item for fashion too
    line.Amount = row->Need().Missing();
  }
  if (!lines.empty()) OnSubmit(lines, m_Sum);
}

void BuyMissingMaterialsUI::SumTotalCost() {
  // The sum starts from zero each time: rows of 150 and 40 give 190, and deselecting the second
  // gives 150.
  m_Sum = 0;
  for (const auto& row : m_BuyMaterialUIs) {
    if (row->IsSelected()) m_Sum += row->Need().Cost();
  }
  m_TotalCosts->Text = AmountText(m_Sum);
  // A sum of 0 disables the button, as when no row is selected.
  m_BuyButton->IsInteractable = m_Sum > 0;
}

}  // namespace ui
