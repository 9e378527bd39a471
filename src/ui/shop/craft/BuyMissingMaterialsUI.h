/*
 * Declares the panel on which missing materials are chosen and bought. Its owner sets the
 * callbacks, fills it through SetDisplay and keeps the shown balance current through ShowMoney.
 */
#pragma once

#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "net/protocol/shop/CraftRecords.h"
#include "ui/shop/craft/MaterialUI.h"

namespace ui {

class CellList;

// Offers the missing materials of a recipe. The player can deselect some of them.
class BuyMissingMaterialsUI : public engine::Component {
 public:
  // Runs only if at least one row is selected. The panel doesn't compare the cost with the
  // player's coins, so the receiver must.
  engine::Callback<const std::vector<net::CraftMaterial>&, int64_t /*cost*/> OnSubmit;
  engine::Callback<> OnCancel;
  engine::Callback<const net::BridgeItem&> OnDetail;

  void SetDisplay(const std::vector<CraftNeed>& missing);
  void ShowMoney(int32_t coins);
  void Submit();
  void Cancel() { OnCancel(); }

  FIELDS(m_Rows, m_OwnCurrency, m_TotalCosts, m_BuyButton)
  OPERATIONS(&BuyMissingMaterialsUI::Submit, &BuyMissingMaterialsUI::Cancel)

 private:
  void SumTotalCost();

  engine::Ref<CellList> m_Rows;
  engine::Ref<engine::Label> m_OwnCurrency;
  engine::Ref<engine::Label> m_TotalCosts;
  engine::Ref<engine::Button> m_BuyButton;

  std::vector<engine::Ref<BuyMaterialUI>> m_BuyMaterialUIs;  // the visible ones
  // Cost of the selected rows. It has 64 bits because two rows of 2,000,000,000 each would already
  // overflow 32.
  int64_t m_Sum = 0;
};

}  // namespace ui
