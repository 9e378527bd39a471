#pragma once

#include <string>

#include "economy/inventory/HallInventory.h"
#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/inventory/HallInventoryRecords.h"

namespace data {
enum class EffectKey : int32_t;
}
namespace net {
struct UserFullData;
}

namespace economy {

// The client's one model of what the player owns between matches. It is filled when the hall loads
// the own character, and kept in step by the lobby's replies.
class VornInventoryManager : public framework::ZarnSingleton<VornInventoryManager>,
                             public HallInventory {
 public:
  engine::Event<net::InventoryType> OnUpdateInventory;
  // Both after every filing or lowering: an inventory may have become full, or have room again.
  engine::Event<> OnSetInventoryWarning;
  engine::Event<> OnSetFittingRoomWarning;
  engine::Event<const std::string&> OnSendItemToMailBox;  // with the text to show

  // The record that it returns shares the model's collections.
  engine::Shared<net::InventoryData> SetupPlayerInventory(
      const net::UserFullData& fullData,
      const engine::List<engine::Shared<net::UserLoadout>>& loadouts);
  // Replaces one inventory, or without the flag adds to it.
  void UpdateInventory(const net::UserInventory& inventory, bool isClear);
  // An item that is none, or whose amount is 0, has gone to the mailbox instead.
  void AddItem(const engine::Shared<net::UserItem>& item);
  // Takes from one stack of the item after the other.
  void DecreaseItemAmount(net::ItemGroupType group, int32_t itemId, int32_t uid, int32_t quantity);
  void DecreaseItemAmount(const std::string& group, int32_t itemId, int32_t uid, int32_t quantity);
  void DecreaseItemAmount(const net::SlotData& slot, int32_t quantity);
  // What is worn cannot be given away.
  void MailInventoryOnRemoveItem();

  SlotRef GetItemSlot(const net::UserItem& item) const;
  // Both are none where no item has the effect; the first also where the player owns none.
  SlotRef GetUtilityItem(data::EffectKey effectKey) const;
  Slots GetUtilityItemList(data::EffectKey effectKey) const;
  // Whether a group's backpack holds as many slots as it may.
  bool IsFull(net::ItemGroupType backpack) const;
  static net::InventoryType GetInventoryTypeByItemGroupType(net::ItemGroupType group);

  void Init() override;

 private:
  void RaiseWarnings() const;
};

}  // namespace economy
