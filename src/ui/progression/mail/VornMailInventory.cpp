/*
 * Lets the player pick a slot from the giftable ones, set an amount and see the fee. Open keeps
 * its own filtered list, ChooseTab fills the grid from it, and a press on a cell looks up the item
 * that the confirmation text and the fee depend on. ShowFee runs again whenever the amount or the
 * coin balance changes, and confirming closes the panel before the choice goes out through
 * OnChosen.
 */
#include "ui/progression/mail/VornMailInventory.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/SlotData.h"
#include "ui/widgets/Amounts.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/AmountPicker.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {
namespace {

using net::ItemGroupType;
using Tab = ZarnMailInventoryTab;

// Tickets share the tab of the loot boxes, which matches the inventory name that InventoryTypeOf
// gives them.
bool BelongsTo(Tab tab, ItemGroupType group) {
  switch (tab) {
    case Tab::All:
      return true;
    case Tab::Card:
      return group == ItemGroupType::Card;
    case Tab::LootBox:
      return group == ItemGroupType::LootBox || group == ItemGroupType::GachaponTicket;
    case Tab::Material:
      return group == ItemGroupType::Material;
    case Tab::Equipment:
      return group == ItemGroupType::Equipment;
  }
  return false;
}

}  // namespace

REGISTER_CLASS(VornMailInventory, "Zarn.Vorn.Inventory.VornMailInventory");

void VornMailInventory::OnCreate() {
  m_Amount->OnChanged = [this](int32_t) { ShowFee(); };
}

void VornMailInventory::Open(const Slots& giftables, const std::string& recipient) {
  m_Recipient = recipient;
  m_Gifts = giftables.Clone();
  // The erase works on a clone, so the caller's list keeps its rented items. A slot with an empty
  // inventory name could not be named in a request and is dropped here as well.
  std::erase_if(m_Gifts.Items(), [](const Slot& slot) {
    return slot->ExpireDate != 0 || InventoryTypeOf(*slot).empty();
  });
  GetObject().SetActive(true);
  // The toggle is set silently and ChooseTab is called directly, so the grid is filled from the
  // new gifts even if the first tab was already on.
  m_Tabs.front()->SetSilently(true);
  ChooseTab(Tab::All);
}

void VornMailInventory::UpdateCurrentCoin(int32_t amount) {
  m_CurrentCoin = amount;
  ShowFee();
}

void VornMailInventory::ChooseTab(Tab tab) {
  // Each tab filters a fresh clone, because erasing from m_Gifts itself would lose the items of
  // the other tabs.
  const Slots shown = m_Gifts.Clone();
  std::erase_if(shown.Items(), [tab](const Slot& slot) { return !BelongsTo(tab, slot->ItemType); });
  SetupBackpack(shown, false, shown.Count(), shown.Count());
  UpdateGrid();
}

void VornMailInventory::OnSendGiftPointerUp() {
  // Read before Close, so that the choice does not depend on what closing does to the selection.
  // Without a selected slot the panel just closes.
  const Slot slot = ItemAt(m_SelectedButtonIndex);
  Close();
  if (slot) OnChosen({slot, m_Amount->Amount()});
}

std::string VornMailInventory::InventoryTypeOf(const net::SlotData& slot) {
  if (slot.ItemType == ItemGroupType::GachaponTicket)
    return engine::EnumText(ItemGroupType::LootBox);
  if (slot.ItemType != ItemGroupType::Equipment) return engine::EnumText(slot.ItemType);
  // Equipment has no inventory of its own name: the type in its table row decides. A missing row
  // or another type gives an empty name, and Open then leaves the slot out.
  const auto row = battle::InventoryHelper::GetEquipment(slot.ItemId);
  if (!row) return "";
  switch (row->Type) {
    case net::EquipmentType::Card:
    case net::EquipmentType::Fashion:
    case net::EquipmentType::Material:
    case net::EquipmentType::Utility:
      return engine::EnumText(row->Type);
    default:
      return "";
  }
}

int32_t VornMailInventory::FeeOf(const net::BridgeItem& item, int32_t quantity) {
  return item.SendingFee * quantity;
}

void VornMailInventory::OnItemButtonPointerUp(int index) {
  m_SelectedButtonIndex = index < 0 || IsInventoryEmpty() ? -1 : ValidateSlotIndex(index);
  SetToSelectedItem(m_SelectedButtonIndex, true);
  // Without this, the branch that has no slot would leave the earlier item in place, and its fee
  // and the choice panel would stay.
  m_Item = nullptr;
  if (ItemAt(m_SelectedButtonIndex)) {
    ShowItemInfo(m_SelectedButtonIndex, false);
  } else {
    OnClearUI();
  }
  m_Choice->SetActive(bool(m_Item));
  const Slot slot = ItemAt(m_SelectedButtonIndex);
  // m_Item is settled by now, which ShowFee needs if the picker reports a new amount.
  m_Amount->SetUp(slot ? slot->Quantity : 1);
}

void VornMailInventory::ShowItemInfo(int index, bool) {
  m_Item = battle::InventoryHelper::GetData(*ItemAt(index));
  if (!m_Item) return;
  Describe(*m_Item);
  ShowStatRows(m_ItemStatus, *m_Item, true);
  m_SentItemText->Text =
      engine::Format(data::LocalizeSystem::Get("ASK_CONFIRM_SEND"), m_Item->Name, m_Recipient);
}

void VornMailInventory::ShowFee() {
  // Three pieces with a fee of 50 cost 150, so a balance of 149 disables the button and 150
  // enables it. Without an item the fee is 0.
  const int32_t fee = m_Item ? FeeOf(*m_Item, m_Amount->Amount()) : 0;
  m_SendingFeeText->Text = AmountText(fee);
  m_ConfirmBtn->IsInteractable = m_CurrentCoin >= fee;
}

}  // namespace ui
