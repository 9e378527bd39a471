/*
 * Lets the player choose an amount of one stack and passes the sale to OnSell. SetData must come
 * first, because the limit and the price come from what it stores. Typed text and buttons both end
 * in SetAmount, which updates field, buttons and total together.
 */
#include "ui/inventory/VornLayerSell.h"

#include <algorithm>
#include <utility>

#include "battle/actors/inventory/InventoryHelper.h"
#include "economy/AccountGuard.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/HallInventoryRecords.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(VornLayerSell, "Zarn.Vorn.Layer.VornLayerSell");

void VornLayerSell::SetData(Slot slot, net::InventoryType type, engine::Callback<> onConfirm) {
  const auto facts = battle::InventoryHelper::GetData(*slot);
  if (!facts) return;
  m_SlotData = std::move(slot);
  m_ItemData = facts;
  m_InventoryType = type;
  m_OnConfirm = std::move(onConfirm);
  m_Icon.Load(m_ItemIcon, facts->AssetPath);
  ShowSprite(m_CurrencyIcon, battle::InventoryHelper::GetCurrencySprite(facts->CurrencyId));
  SetText(m_ItenNameText, facts->Name);
  SetAmount(1);
  DialogShow();
}

void VornLayerSell::OnChangeText(const std::string& text) {
  // Text that is not a number keeps the current amount, and the field is rewritten with it.
  SetAmount(engine::TryParseInt(text).value_or(m_Amount));
}

void VornLayerSell::SetMaxAmount() {
  SetAmount(m_SlotData->Quantity);
}

void VornLayerSell::SetAmount(int32_t amount) {
  // At least 1, because std::clamp needs an upper limit that is not below the lower one. In a
  // stack of 5, an input of 9 becomes 5 and 0 becomes 1.
  const int32_t most = std::max(1, m_SlotData->Quantity);
  m_Amount = std::clamp(amount, 1, most);
  m_AmountInputField->SetText(std::to_string(m_Amount));
  m_DecreaseAmountButton->IsInteractable = m_MinAmountButton->IsInteractable = m_Amount > 1;
  m_IncreaseAmountButton->IsInteractable = m_MaxAmountButton->IsInteractable = m_Amount < most;
  SetText(m_CostText, AmountText(int64_t(m_Amount) * m_ItemData->SellPrice));
}

void VornLayerSell::ConfirmSell() {
  const auto sell = [this] { OnSell(m_SlotData, m_Amount, m_InventoryType); };
  if (!economy::Certainty::Current().Pays(sell)) return;
  DialogHide();
  // Emptied before the call, so a callback that opens this screen again does not lose the new one.
  std::exchange(m_OnConfirm, nullptr)();
}

}  // namespace ui
