#pragma once

#include <string>
#include <utility>
#include <vector>

#include "economy/AccountGuard.h"
#include "economy/inventory/HallInventory.h"
#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/inventory/HallInventoryRecords.h"

namespace data {
enum class EffectKey : int32_t;
}
namespace net {
struct RankedRewardClaimResponse;
struct UserFullData;
}  // namespace net

namespace economy {

// Everything that the player owns between matches. It is filled when the hall loads the local
// character, and updated by the lobby's replies. While an outdated reply is handled, it does not
// change.
class VornInventoryManager : public framework::ZarnSingleton<VornInventoryManager>,
                             public HallInventory {
 public:
  engine::Event<net::InventoryType> OnUpdateInventory;
  // Both are raised after every change of amounts, because an inventory may have become full or
  // have room again.
  engine::Event<> OnSetInventoryWarning;
  engine::Event<> OnSetFittingRoomWarning;
  engine::Event<const std::string&> OnSendItemToMailBox;  // text to show
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  // The lobby has granted a claim. The handler shows the rewards and adds them to the inventory.
  engine::Event<const net::RankedRewardClaimResponse&> OnRankedClaimed;
  // A rented item has expired. The record contains the player's new look.
  engine::Event<const net::ItemExpireBroadcast&> OnItemExpired;

  // The returned record shares its collections with this class.
  engine::Shared<net::InventoryData> SetupPlayerInventory(
      const net::UserFullData& fullData,
      const engine::List<engine::Shared<net::UserLoadout>>& loadouts);
  // Replaces one inventory or, without the flag, adds to it.
  void UpdateInventory(const net::UserInventory& inventory, bool isClear);
  // If the item is none or its amount is 0, it was sent to the mailbox instead.
  void AddItem(const engine::Shared<net::UserItem>& item);
  // Takes the quantity from the stacks of the item, one after the other.
  void DecreaseItemAmount(net::ItemGroupType group, int32_t itemId, int32_t uid, int32_t quantity);
  void DecreaseItemAmount(const std::string& group, int32_t itemId, int32_t uid, int32_t quantity);
  void DecreaseItemAmount(const net::SlotData& slot, int32_t quantity);
  // Reduces the copy in the mail list, because items that were used up cannot be sent as a gift.
  void DecreaseMailCopy(const net::SlotData& slot, int32_t quantity);
  // Removes everything that is worn from the mail list, because it cannot be sent as a gift.
  void MailInventoryOnRemoveItem();

  SlotRef GetItemSlot(const net::UserItem& item) const;
  // The player's items with this effect: the first one, or all. Both are none if there is no such
  // item in the game. The next call of either function refills the list.
  SlotRef GetUtilityItem(data::EffectKey effectKey) const;
  Slots GetUtilityItemList(data::EffectKey effectKey) const;
  // Whether a group's backpack holds as many slots as it may.
  bool IsFull(net::ItemGroupType backpack) const;
  static net::InventoryType GetInventoryTypeByItemGroupType(net::ItemGroupType group);

  // Returns the rented items that have expired since the last call. They wait here until a screen
  // can tell the player.
  std::vector<SlotRef> TakeExpired() { return std::exchange(m_Expired, {}); }

  // Claims the ranked season's reward for a tier.
  void OnClaimRequest(int32_t tierId);

  void Init() override;
  // The hall calls it when it ends, to stop waiting for the lobby's replies.
  void Reset() { m_Guard.Reset(); }

 private:
  void OnClaimResponse(const engine::Shared<net::RankedRewardClaimResponse>& response);
  void OnItemExpireBroadcast(const engine::Shared<net::ItemExpireBroadcast>& broadcast);
  void RaiseWarnings() const;

  std::vector<SlotRef> m_Expired;
  Slots m_UtilityItemList = Slots::New();
  AccountGuard m_Guard{OnBusy, OnError};
};

}  // namespace economy
