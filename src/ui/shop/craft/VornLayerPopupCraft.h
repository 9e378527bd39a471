#pragma once

#include <string>
#include <vector>

#include "economy/Wallet.h"
#include "economy/inventory/HallInventory.h"
#include "economy/inventory/Recipes.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/shop/CraftRecords.h"
#include "ui/shop/craft/MaterialUI.h"

namespace engine {
class Button;
}

namespace ui {

class BuyMissingMaterialsUI;
class CellList;
class MaterialDetailUI;

// Shows what a recipe needs. The player can craft if all materials are available, and otherwise buy
// the missing ones.
class VornLayerPopupCraft : public framework::ZarnBaseDialog {
 public:
  engine::Callback<int32_t /*alchemyId*/> OnCraft;
  engine::Callback<const std::vector<net::CraftMaterial>&> OnBuyMaterial;
  engine::Callback<int32_t /*price*/> OnNotEnoughCoins;

  void Init(const economy::HallInventory& inventory, const economy::Wallet& money);
  // Opens the pop-up. The asset path is for the icon.
  void SetDisplay(const economy::Recipe& recipe, const std::string& name,
                  const std::string& assetPath);
  // Call it when the player's money has changed.
  void UpdateMoney();
  void BuyCompleted();

  void Submit();
  void Close() { DialogHide(); }

  FIELDS(BASE(ZarnBaseDialog), m_BuyMissingMaterialsUI, m_MaterialDetailUI, m_CraftPanel,
         m_TitleText, m_ItemIcon, m_Materials, m_SubmitButton, m_SubmitCurrencyText, m_PriceColors,
         m_WarningPanel)
  using Self = VornLayerPopupCraft;
  OPERATIONS(&Self::Submit, &Self::Close)

 private:
  int32_t Coins() const { return m_Money->AmountOf(net::ZarnCurrency::Coin); }
  void ShowNeeds();
  std::vector<CraftNeed> Needs() const;
  int32_t GetQuantityOf(const data::AlchemyDetail& material) const;
  void ShowBuyPanel(bool isShown);
  void Buy(const std::vector<net::CraftMaterial>& lines, int64_t cost);

  engine::Ref<BuyMissingMaterialsUI> m_BuyMissingMaterialsUI;
  engine::Ref<MaterialDetailUI> m_MaterialDetailUI;
  engine::Ref<engine::Object> m_CraftPanel;
  engine::Ref<engine::Label> m_TitleText;
  engine::Ref<engine::Image> m_ItemIcon;
  engine::Ref<CellList> m_Materials;
  engine::Ref<engine::Button> m_SubmitButton;
  engine::Ref<engine::Label> m_SubmitCurrencyText;
  std::vector<engine::Color> m_PriceColors;  // too expensive, affordable
  engine::Ref<engine::Object> m_WarningPanel;

  const economy::HallInventory* m_Inventory = nullptr;
  const economy::Wallet* m_Money = nullptr;
  economy::Recipe m_Recipe;
  LatestIcon m_LatestIcon;
  bool m_IsEnough = false;  // the player has all materials
};

}  // namespace ui
