/*
 * Leads the player from a backpack item to a finished offer. A choice in m_Categories runs
 * ListItems, which fills m_ItemList and the grid and selects the first entry; SetNewSelect then
 * makes it m_CurrentItem and resets the price. ShowStep is the one place that changes the step,
 * and it switches pages and buttons to match. Changes of price or amount go through ShowSums,
 * which refreshes the labels of the later pages in advance. OnClickConfirm builds the post from
 * the same fields, so the inventory and an item have to be set before it runs.
 */
#include "ui/shop/market/VornCreateTrade.h"

#include <algorithm>
#include <cmath>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/SkillTables.h"
#include "economy/AccountGuard.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "ui/shop/market/TradeCategories.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/AmountPicker.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/InteractiveItemButton.h"
#include "ui/widgets/items/ItemGrid.h"
#include "ui/widgets/items/ItemPicture.h"

namespace ui {
namespace {

using data::GameConfigModel;
using data::LocalizeSystem;
using engine::Format;
using net::TradeCategory;
using Step = CreateTradeState;

economy::Slots BackpackOf(const economy::HallInventory& inventory, TradeCategory category) {
  switch (category) {
    case TradeCategory::Fashion:
      return inventory.BackpackFashionList;
    case TradeCategory::Card:
      return inventory.BackpackCardList;
    case TradeCategory::Material:
      return inventory.BackpackMaterialList;
    case TradeCategory::Booster:
      return inventory.BackpackUtilityList;
    case TradeCategory::Container:
      return inventory.BackpackLootBoxList;
    case TradeCategory::None:
      break;
  }
  // None and values without a case give an empty list, so ListItems shows its "no items" view
  // instead of failing.
  return economy::Slots::New();
}

}  // namespace

REGISTER_CLASS(VornCreateTrade, "Zarn.Vorn.Marketplace.VornCreateTrade");

void VornCreateTrade::OnCreate() {
  m_Categories->OnChosen = {this, &VornCreateTrade::ListItems};
  m_Grid->OnFill = {this, &VornCreateTrade::FillCell};
  // The new amount is ignored here because ShowSums reads it from m_Amount itself.
  m_Amount->OnChanged = [this](int32_t) { ShowSums(); };
  const GameConfigModel& config = GameConfigModel::I();
  m_NormalText->Text = Format(LocalizeSystem::Get("MARKETPLACE_CREATE_TRADE_NORMAL_TIME"),
                              config.MarketplaceCreateTradeNormalTime);
  m_PremiumText->Text = Format(LocalizeSystem::Get("MARKETPLACE_CREATE_TRADE_PREMIUM_TIME"),
                               config.MarketplaceCreateTradePremiumTime);
  m_SummaryTradeFeeAmountText->Text = Format(LocalizeSystem::Get("MARKETPLACE_TRADE_FEE_AMOUNT"),
                                             AmountText(config.MarketplaceCreateTradeFee));
  m_SummaryTaxDescriptionText->Text =
      Format(LocalizeSystem::Get("MARKETPLACE_TAX"), config.MarketplaceTax);
}

void VornCreateTrade::Open() {
  GetObject().SetActive(true);
  ShowStep(Step::SelectItem);
  // This reaches ListItems through OnChosen, so it rebuilds the list from the present backpack and
  // replaces the item and price left from an earlier offer.
  m_Categories->ChooseFirst();
}

void VornCreateTrade::GetCurrency(int32_t coins) {
  m_UserCurrency = coins;
  // The other steps need no update, because ShowStep calls SetPostTypes when this step is entered.
  if (m_CreateTradeState == Step::SelectPostType) SetPostTypes();
}

void VornCreateTrade::SetHeader(int32_t normalCount) {
  m_PostTypeLimitText->Text =
      Format(LocalizeSystem::Get("MARKETPLACE_CREATETRADE_LIMIT"), normalCount,
             GameConfigModel::I().MarketplaceCreateTradeNormalLimit);
}

void VornCreateTrade::OnClickNext() {
  if (!m_CurrentItem) return;
  const int32_t fee = GameConfigModel::I().MarketplaceCreateTradeFee;
  if (m_CreateTradeState == Step::SelectPostType && m_UserCurrency < fee) {
    return OnNotEnoughCoins(fee);
  }
  // The picker is set up only on leaving the first step, with the stock of the chosen item as its
  // argument. Going back from the kind of offer to the amount therefore does not set it up again.
  if (m_CreateTradeState == Step::SelectItem) m_Amount->SetUp(m_CurrentItem->Quantity);
  // Relies on the steps being declared in the order in which they are shown. ShowStep hides this
  // button on the last step and the previous button on the first, which keeps the sum within the
  // enum.
  ShowStep(Step(int(m_CreateTradeState) + 1));
}

void VornCreateTrade::OnClickPrevious() {
  ShowStep(Step(int(m_CreateTradeState) - 1));
}

void VornCreateTrade::OnTypePrice(const std::string& text) {
  const int64_t least = m_CurrentItem->MarketMinPrice;
  // std::clamp needs a lower bound that is not above the upper one, so a maximum below the minimum
  // is raised to it. With limits of 10 and 500, a typed 5 becomes 10 and 900 becomes 500.
  const int64_t most = std::max<int64_t>(least, m_CurrentItem->MarketMaxPrice);
  m_CurrentPrice = int32_t(std::clamp(ReadAmount(text, least), least, most));
  ShowSums();
}

void VornCreateTrade::OnSetPrice(const std::string& text) {
  OnTypePrice(text);
  // The corrected price is written back only here, not in OnTypePrice. With a minimum of 10, a
  // player starting to type 50 would otherwise see the 5 turn into 10 at once.
  m_SetPriceText->SetText(AmountText(m_CurrentPrice));
}

void VornCreateTrade::OnClickConfirm() {
  net::PostData post;
  post.ItemId = m_CurrentItem->Id;
  post.ItemType = GetPostItemType(m_CurrentItem->SlotType);
  // This is the price of one unit; the quantity travels separately and the total is not sent.
  post.Price = m_CurrentPrice;
  post.Quantity = m_Amount->Amount();
  const auto offer = [&] { OnClickConfirmCreate(post, m_PremiumToggle->IsOn()); };
  // The lambda refers to the local post, so it must not be kept beyond this call. If Pays returns
  // false, the view stays open with the player's input.
  if (economy::Certainty::Current().Pays(offer)) Close();
}

void VornCreateTrade::ShowStep(Step step) {
  m_CreateTradeState = step;
  // Exactly the page whose position equals the step is active: for SelectPostType, which is 2,
  // that is the third page. The list must therefore follow the order of the enum.
  for (int page = 0; const auto& each : m_TradeOrderList) each->SetActive(page++ == int(step));
  m_ItemPanel->SetActive(step != Step::SelectItem);
  SetShown(m_PreviousButton, step != Step::SelectItem);
  SetShown(m_NextButton, step != Step::Summary);
  SetShown(m_ConfirmButton, step == Step::Summary);
  if (step == Step::SelectPostType) SetPostTypes();
  if (step == Step::Summary) ShowDuration();
}

// Several stacks of the same item become one entry. Rented items cannot be sold.
void VornCreateTrade::ListItems(TradeCategory category, net::EquipmentSubType subCategory) {
  m_ItemList.clear();
  for (const auto& slot : BackpackOf(*m_Inventory, category)) {
    const TradeItem item = battle::InventoryHelper::GetMarketplaceData(*slot);
    // The null test is needed here because this runs before the check that skips slots without
    // market data.
    const bool isOfPart =
        subCategory == net::EquipmentSubType::None || (item && item->SubType == subCategory);
    if (!item || !item->IsTrade || !isOfPart || slot->ExpireDate > 0) continue;
    // The id alone is not enough, as items are looked up by kind of post and id. A weapon and a
    // fashion item with id 7 would be merged, since both are posted as equipment, but a plain item
    // with id 7 stays apart.
    const auto known = std::ranges::find_if(m_ItemList, [&](const TradeItem& each) {
      return each->Id == item->Id &&
             GetPostItemType(each->SlotType) == GetPostItemType(item->SlotType);
    });
    // Replaces the quantity from the lookup with that of this stack before it is listed. Stacks of
    // 3 and 4 give one entry of 7.
    item->Quantity = slot->Quantity;
    known == m_ItemList.end() ? m_ItemList.push_back(item)
                              : void((*known)->Quantity += slot->Quantity);
  }
  // The grid gets positions in m_ItemList, such as 0, 1, 2 for three entries. FillCell and
  // SetNewSelect use them as indices, so the list has to be complete before the grid is shown.
  std::vector<int> order(m_ItemList.size());
  std::ranges::generate(order, [next = 0]() mutable { return next++; });
  m_Grid->Show(order, int(order.size()));
  m_Grid->ScrollToTop();
  m_NoItems->SetActive(m_ItemList.empty());
  SetNewSelect(m_ItemList.empty() ? -1 : 0);
}

void VornCreateTrade::FillCell(BridgeUI& cell, int index) {
  const TradeItem& item = m_ItemList[std::size_t(index)];
  net::SlotData slot;
  slot.ItemId = item->Id;
  slot.ItemType = item->SlotType;
  slot.Quantity = item->Quantity;
  cell.Button->Setup(index);
  cell.Button->OnPointerClickMode = {this, &VornCreateTrade::SetNewSelect};
  cell.UpdateGridItem(slot);
  cell.Button->IsDragable = false;
}

void VornCreateTrade::SetNewSelect(int index) {
  m_Grid->SetSelected(index);
  m_CurrentItem = index < 0 ? nullptr : m_ItemList[std::size_t(index)];
  m_NextButton->IsInteractable = bool(m_CurrentItem);
  if (!m_CurrentItem) return;
  m_Picture->Show(m_CurrentItem);
  m_ItemNameText->Text = m_CurrentItem->Name;
  m_PriceLimitText->Text =
      Format(LocalizeSystem::Get("MARKETPLACE_PRICE_LIMIT"),
             AmountText(m_CurrentItem->MarketMinPrice), AmountText(m_CurrentItem->MarketMaxPrice));
  // Comes last because it needs the limits of the new item. It replaces the previous item's price
  // with one inside these limits and refreshes the sums.
  OnSetPrice("");
}

void VornCreateTrade::ShowSums() {
  const int32_t amount = m_Amount->Amount();
  const float gain = float(m_CurrentPrice) - TaxOn(m_CurrentPrice);
  // Widened before multiplying, because a price of 100,000 times 30,000 units no longer fits in 32
  // bits.
  m_AmountPriceTotalPriceText->Text = m_PostTypeTotalPriceText->Text =
      AmountText(int64_t(m_CurrentPrice) * amount);
  m_PostTypeAmountText->Text = m_SummaryAmountText->Text = AmountText(amount);
  m_SummaryPricePerUnitText->Text = AmountText(m_CurrentPrice);
  // Subtracts the rounded gain so that tax and rounded gain add up to the price. At a price of 105
  // and a rate of 5 the gain is 99.75, rounded to 100, and the tax shows as 5. The total below
  // uses the unrounded gain: 3 units give 299.25.
  m_SummaryTaxText->Text = AmountText(float(m_CurrentPrice) - std::round(gain));
  m_SummaryRecievePerUnitText->Text = AmountText(gain);
  m_SummaryTotalPriceText->Text = AmountText(gain * float(amount));
}

// Enables the kinds of offer that the player can pay for. A premium offer costs a ticket.
void VornCreateTrade::SetPostTypes() {
  const bool hasTicket = bool(m_Inventory->GetUtilityItem(data::EffectKey::PremiumTradePost));
  m_NormalToggle->IsInteractable = m_UserCurrency >= GameConfigModel::I().MarketplaceCreateTradeFee;
  m_PremiumToggle->IsInteractable = hasTicket;
  // Moves the choice to the normal offer even if the coins do not cover the fee; OnClickNext then
  // stops the player and reports the fee.
  if (!hasTicket) m_NormalToggle->SetOn(true);
}

void VornCreateTrade::ShowDuration() {
  const GameConfigModel& config = GameConfigModel::I();
  m_SummaryPostDurationText->Text =
      m_PremiumToggle->IsOn()
          ? Format(LocalizeSystem::Get("MARKETPLACE_CREATE_TRADE_SUMMARY_PREMIUM_TIME"),
                   config.MarketplaceCreateTradePremiumTime)
          : Format(LocalizeSystem::Get("MARKETPLACE_CREATE_TRADE_SUMMARY_NORMAL_TIME"),
                   config.MarketplaceCreateTradeNormalTime);
}

}  // namespace ui
