#pragma once

#include "engine/reflect/Enum.h"
#include "ui/widgets/items/IVornInventory.h"

namespace engine {
class Toggle;
}

namespace ui {

class AmountPicker;

ENUM(ZarnMailInventoryTab, int32_t, All, Card, LootBox, Material, Equipment);

// A gift with its amount.
struct MailGift {
  engine::Shared<net::SlotData> Slot;
  int32_t Quantity = 1;
};

// Lets the player choose which of the owned items to send, and how many.
class VornMailInventory : public IVornInventory {
 public:
  engine::Callback<const MailGift&> OnChosen;

  // Lists the items that can be sent. Rented items and certain kinds are excluded.
  void Open(const Slots& giftables, const std::string& recipient);
  void UpdateCurrentCoin(int32_t amount);

  void ChooseTab(ZarnMailInventoryTab tab);
  void OnSendGiftPointerUp() override;
  void OnCancelPointerUp() override { Close(); }

  // The name of the inventory in the request; empty if the item cannot be sent.
  static std::string InventoryTypeOf(const net::SlotData& slot);
  static int32_t FeeOf(const net::BridgeItem& item, int32_t quantity);

  void OnCreate() override;

  FIELDS(BASE(IVornInventory), m_Amount, m_SendingFeeText, m_ConfirmBtn, m_SentItemText, m_Choice,
         m_Tabs)
  OPERATIONS(&VornMailInventory::ChooseTab)

 protected:
  void OnItemButtonPointerUp(int index) override;
  void ShowItemInfo(int index, bool isEquipment) override;

 private:
  void ShowFee();

  engine::Ref<AmountPicker> m_Amount;
  engine::Ref<engine::Label> m_SendingFeeText;
  engine::Ref<engine::Button> m_ConfirmBtn;
  engine::Ref<engine::Label> m_SentItemText;  // asks for confirmation
  engine::Ref<engine::Object> m_Choice;  // contains all of these; hidden while nothing is selected
  std::vector<engine::Ref<engine::Toggle>> m_Tabs;

  Slots m_Gifts = Slots::New();
  std::string m_Recipient;
  engine::Shared<net::BridgeItem> m_Item;
  int32_t m_CurrentCoin = 0;
};

}  // namespace ui
