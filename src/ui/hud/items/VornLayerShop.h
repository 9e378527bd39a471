#pragma once

#include <cstdint>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "framework/layers/ZarnBaseDialog.h"
#include "net/protocol/shop/ShopEnums.h"
#include "ui/hud/items/ShopItemUI.h"

namespace battle::client {
class OwnInventory;
}  // namespace battle::client

namespace data {
struct Equipment;
}  // namespace data

namespace engine {
class Button;
class Image;
class Label;
class Object;
class ScrollRect;
}  // namespace engine

namespace framework {
class VornObjectPool;
}  // namespace framework

namespace net {
struct PlayerPurchaseItemResponse;
struct ShopDetail;
}  // namespace net

namespace ui {

class ShopAlertUI;

// The shop in a match: its products, the backpack and the worn equipment, with the prices for this
// character. The screen updates itself from the inventory, and sends nothing.
class VornLayerShop : public framework::ZarnBaseDialog {
 public:
  engine::Callback<const ShopEntry&, net::TransactionState> OnPurchase;
  engine::Callback<const ShopEntry&> OnSell;  // always one unit
  // The player has decided what to do with a worn item that a product will replace. The entry is
  // that product.
  engine::Callback<const data::Equipment&, const ShopEntry&> OnSellCondition;
  engine::Callback<const ShopEntry&> OnKeepItem;
  engine::Callback<const ShopEntry&> OnDropItem;

  // Rates are in percent. Uses single precision, because the server does the same.
  static int32_t DiscountedPrice(int32_t price, float discountRate);
  static int32_t OverchargedPrice(int32_t sellPrice, float overchargeRate);

  void Init(battle::client::OwnInventory& inventory);
  // Shows the products sorted by id, and selects the first one.
  void CreateShopItem(const engine::List<engine::Shared<net::ShopDetail>>& offer);
  // Updates the stock of a product that anybody has bought.
  void UpdateItemShop(const net::PlayerPurchaseItemResponse& response);
  // Asks what to do with the worn item, which the last purchase will replace.
  void CreateConditionPopup(int32_t equippedId, net::PurchaseState state);

  // Buys or sells the selected row.
  void ConfirmButton(net::TransactionState state);
  void SellCondition();
  void KeepOrDropItem();
  void CloseShop() { DialogHide(); }

  FIELDS(BASE(ZarnBaseDialog), m_ShopContainer, m_InventoryContainer, m_ItemShopTemplatePool,
         m_ItemInventoryTemplatePool, m_EquipmentList, m_ShopScrollRect, m_InventoryScrollRect,
         m_PlayerMoneyText, m_PlayerItemText, m_TextBoxContainer, m_GuideText, m_ItemTitleText,
         m_ItemInfoText, m_AlertItemPopUp, m_AlertPricePopUp, m_GroupBuy1, m_GroupStow, m_GroupBuy2,
         m_GroupSell, m_ConditionPopup, m_CurrentItemText, m_CurrentItemRare, m_CurrentItemIcon,
         m_KeepOrDropItemButton)
  OPERATIONS(&VornLayerShop::SellCondition, &VornLayerShop::KeepOrDropItem,
             &VornLayerShop::CloseShop)

 private:
  using Rows = std::vector<engine::Ref<ShopItemUI>>;

  // Fills all three columns again. The selected item stays selected if it still exists.
  void Redraw();
  void CreateProductWindows();
  void CreateInventoryWindows();
  void CreateEquipmentWindows();
  void Resize(Rows& rows, int count, framework::VornObjectPool& pool, engine::Object& container);
  void OnChooseItem(ShopItemUI& row);
  void Select(engine::Ref<ShopItemUI> row);
  void ShowConfirmation(const ShopItemUI& row);

  engine::Ref<battle::client::OwnInventory> m_Inventory;
  std::vector<engine::Shared<net::ShopDetail>> m_Offer;
  Rows m_ShopList;
  Rows m_InventoryList;
  engine::Ref<ShopItemUI> CurrentItemSelected;
  ShopEntry m_Purchase;
  engine::Shared<data::Equipment> m_CurrentEquipItem;
  bool m_KeepsItem = false;  // action of the pop-up's second button

  engine::Ref<engine::Object> m_ShopContainer;
  engine::Ref<engine::Object> m_InventoryContainer;
  engine::Ref<framework::VornObjectPool> m_ItemShopTemplatePool;
  engine::Ref<framework::VornObjectPool> m_ItemInventoryTemplatePool;
  Rows m_EquipmentList;
  engine::Ref<engine::ScrollRect> m_ShopScrollRect;
  engine::Ref<engine::ScrollRect> m_InventoryScrollRect;
  engine::Ref<engine::Label> m_PlayerMoneyText;
  engine::Ref<engine::Label> m_PlayerItemText;
  engine::Ref<engine::Object> m_TextBoxContainer;
  engine::Ref<engine::Object> m_GuideText;
  engine::Ref<engine::Label> m_ItemTitleText;
  engine::Ref<engine::Label> m_ItemInfoText;
  engine::Ref<engine::Label> m_AlertItemPopUp;
  engine::Ref<engine::Label> m_AlertPricePopUp;
  engine::Ref<ShopAlertUI> m_GroupBuy1;  // buys equipment and puts it on
  engine::Ref<ShopAlertUI> m_GroupStow;  // buys equipment for the backpack
  engine::Ref<ShopAlertUI> m_GroupBuy2;  // buys consumables
  engine::Ref<ShopAlertUI> m_GroupSell;
  engine::Ref<engine::Object> m_ConditionPopup;
  engine::Ref<engine::Label> m_CurrentItemText;
  engine::Ref<engine::Image> m_CurrentItemRare;
  engine::Ref<engine::Image> m_CurrentItemIcon;
  engine::Ref<engine::Button> m_KeepOrDropItemButton;
};

}  // namespace ui
