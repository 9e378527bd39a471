#pragma once

#include <string>

#include "economy/inventory/HallInventory.h"
#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"
#include "net/protocol/inventory/HallInventoryRecords.h"
#include "online/requests/RequestGuard.h"

namespace data {
enum class EffectKey : int32_t;
}
namespace net {
struct RankedRewardClaimResponse;
struct UserFullData;
}  // namespace net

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
  engine::Event<bool> OnBusy;
  engine::Event<const std::string&> OnError;
  // The lobby has granted a claim. Whoever shows the rewards also files them.
  engine::Event<const net::RankedRewardClaimResponse&> OnRankedClaimed;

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
  // What is used up cannot be given away any more.
  void DecreaseMailCopy(const net::SlotData& slot, int32_t quantity);
  // What is worn cannot be given away.
  void MailInventoryOnRemoveItem();

  SlotRef GetItemSlot(const net::UserItem& item) const;
  // Both are none where no item has the effect; the first also where the player owns none.
  // The next call of either refills the list.
  SlotRef GetUtilityItem(data::EffectKey effectKey) const;
  Slots GetUtilityItemList(data::EffectKey effectKey) const;
  // Whether a group's backpack holds as many slots as it may.
  bool IsFull(net::ItemGroupType backpack) const;
  static net::InventoryType GetInventoryTypeByItemGroupType(net::ItemGroupType group);

  // Claims the ranked season's reward for a tier.
  void OnClaimRequest(int32_t tierId);

  void Init() override;
  // For the hall: the first binds the lobby's replies, the second gives up waiting for them.
  void Listen();
  void Reset() { m_Guard.Reset(); }

 private:
  void OnClaimResponse(const engine::Shared<net::RankedRewardClaimResponse>& response);
  void RaiseWarnings() const;

  Slots m_UtilityItemList = Slots::New();
  online::RequestGuard m_Guard{OnBusy, OnError};
};

}  // namespace economy
