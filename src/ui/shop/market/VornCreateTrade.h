/*
 * Declares the view that turns a backpack item into an offer and hands it to its owner through
 * OnClickConfirmCreate. Call Init before Open, because opening lists the backpack at once. The
 * owner also passes in the coins and the number of normal offers, while the buttons and the price
 * field drive the steps through the registered operations. The selected item, price and step live
 * in the fields at the end; the amount stays in its picker.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"
#include "ui/shop/market/TradeFacts.h"

namespace economy {
class VornInventoryManager;
}
namespace engine {
class Button;
class InputField;
class Toggle;
}  // namespace engine

namespace ui {

class AmountPicker;
class BridgeUI;
class ItemGrid;
class ItemPicture;
class TradeCategories;

// The values count up from 0 and serve both as page positions and as numbers to step through, so a
// new step needs its page at the same position.
ENUM(CreateTradeState, int32_t, SelectItem, AmountPrice, SelectPostType, Summary);

// Creates an offer from the backpack in four steps: the item, the amount and price, the kind of
// offer, and a summary.
class VornCreateTrade : public engine::Component {
 public:
  engine::Callback<const net::PostData&, bool> OnClickConfirmCreate;  // whether it is premium
  engine::Callback<int32_t> OnNotEnoughCoins;                         // gets the price

  // Keeps a reference to the inventory.
  void Init(const economy::VornInventoryManager& inventory) { m_Inventory = &inventory; }
  // Starts with the first step.
  void Open();
  // Stores the coins for the comparison with the fee. It may be called while the view is open; the
  // kinds of offer are then updated at once if they are showing.
  void GetCurrency(int32_t coins);
  // The number of the player's normal offers.
  void SetHeader(int32_t normalCount);

  // Does nothing without a selected item, and stays on the kind of offer while the coins are below
  // the fee.
  void OnClickNext();
  void OnClickPrevious();
  // The player is typing, or has finished.
  void OnTypePrice(const std::string& text);
  // Applies the same limits as OnTypePrice, then also replaces the text in the field with the
  // accepted price.
  void OnSetPrice(const std::string& text);
  void OnClickConfirm();
  void Close() { GetObject().SetActive(false); }

  void OnCreate() override;

  FIELDS(m_TradeOrderList, m_Categories, m_Grid, m_NoItems, m_ItemPanel, m_Picture, m_ItemNameText,
         m_PreviousButton, m_NextButton, m_ConfirmButton, m_Amount, m_SetPriceText,
         m_PriceLimitText, m_AmountPriceTotalPriceText, m_PostTypeAmountText,
         m_PostTypeTotalPriceText, m_PostTypeLimitText, m_NormalToggle, m_PremiumToggle,
         m_NormalText, m_PremiumText, m_SummaryAmountText, m_SummaryPricePerUnitText,
         m_SummaryTaxDescriptionText, m_SummaryTaxText, m_SummaryRecievePerUnitText,
         m_SummaryTotalPriceText, m_SummaryPostDurationText, m_SummaryTradeFeeAmountText)
  using Self = VornCreateTrade;
  OPERATIONS(&Self::OnClickNext, &Self::OnClickPrevious, &Self::OnTypePrice, &Self::OnSetPrice,
             &Self::OnClickConfirm, &Self::Close)

 private:
  void ShowStep(CreateTradeState step);
  // Answers the category tabs; a part of None lets the items of each part through.
  void ListItems(net::TradeCategory category, net::EquipmentSubType subCategory);
  void FillCell(BridgeUI& cell, int index);
  // Takes a position in m_ItemList, or -1 to clear the selection and disable the next button.
  void SetNewSelect(int index);
  // Must run after each change of price or amount, since the labels are not recalculated when a
  // page opens.
  void ShowSums();
  void SetPostTypes();
  void ShowDuration();

  std::vector<engine::Ref<engine::Object>> m_TradeOrderList;  // one page for each step
  engine::Ref<TradeCategories> m_Categories;
  engine::Ref<ItemGrid> m_Grid;
  engine::Ref<engine::Object> m_NoItems;
  engine::Ref<engine::Object> m_ItemPanel;  // the offered item; visible from the second step on
  engine::Ref<ItemPicture> m_Picture;
  engine::Ref<engine::Label> m_ItemNameText;
  engine::Ref<engine::Button> m_PreviousButton;
  engine::Ref<engine::Button> m_NextButton;
  engine::Ref<engine::Button> m_ConfirmButton;

  engine::Ref<AmountPicker> m_Amount;
  engine::Ref<engine::InputField> m_SetPriceText;
  engine::Ref<engine::Label> m_PriceLimitText;
  engine::Ref<engine::Label> m_AmountPriceTotalPriceText;

  engine::Ref<engine::Label> m_PostTypeAmountText;
  engine::Ref<engine::Label> m_PostTypeTotalPriceText;
  engine::Ref<engine::Label> m_PostTypeLimitText;
  engine::Ref<engine::Toggle> m_NormalToggle;
  engine::Ref<engine::Toggle> m_PremiumToggle;
  engine::Ref<engine::Label> m_NormalText;
  engine::Ref<engine::Label> m_PremiumText;

  engine::Ref<engine::Label> m_SummaryAmountText;
  engine::Ref<engine::Label> m_SummaryPricePerUnitText;
  engine::Ref<engine::Label> m_SummaryTaxDescriptionText;
  engine::Ref<engine::Label> m_SummaryTaxText;
  engine::Ref<engine::Label> m_SummaryRecievePerUnitText;
  engine::Ref<engine::Label> m_SummaryTotalPriceText;
  engine::Ref<engine::Label> m_SummaryPostDurationText;
  engine::Ref<engine::Label> m_SummaryTradeFeeAmountText;

  // Not owned, so the inventory has to outlive its use here.
  const economy::VornInventoryManager* m_Inventory = nullptr;
  // Rebuilt whenever a category or part is chosen; the grid's indices are valid only for the
  // present list.
  std::vector<TradeItem> m_ItemList;
  // Shares its entry with m_ItemList, so its quantity is the sum of the merged stacks. Null if the
  // list is empty.
  TradeItem m_CurrentItem;
  CreateTradeState m_CreateTradeState = {};
  // For one unit, and kept within the limits of the selected item.
  int32_t m_CurrentPrice = 0;
  int32_t m_UserCurrency = 0;
};

}  // namespace ui
