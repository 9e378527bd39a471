#pragma once

#include <cstdint>
#include <optional>
#include <utility>

#include "battle/client/items/QuickSlots.h"
#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/Dict.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/inventory/SlotData.h"

namespace net {
struct BridgeItem;
}  // namespace net

namespace battle::client {

// The client's copy of what its own character carries. It changes only when an answer arrives,
// whether from the server or from the rules on this device, and never at the player's request. An
// answer about a place or item that the copy does not have is ignored.
class OwnInventory : public engine::Tracked {
 public:
  using Slot = engine::Shared<net::SlotData>;
  using Slots = engine::List<Slot>;

  // The record at index i has slot id i. The list objects never change, so screens may keep
  // references to them.
  const Slots BackpackItemList = Slots::New();
  const Slots BackpackMaterialList = Slots::New();
  // One record for each of the six places; an empty one has slot id -1.
  const engine::Dict<net::EquipmentSubType, Slot> EquipmentItemDict =
      engine::Dict<net::EquipmentSubType, Slot>::New();

  engine::Event<> OnChanged;  // It is raised last, after any change of items or capacities.
  engine::Event<net::InventoryResponseCode> OnRefused;
  // The quantity is the one that the stack had before; 0 for a new stack.
  engine::Event<const net::SlotData&, int> OnPickedUp;
  engine::Event<const net::SlotData&> OnUsed;
  engine::Event<int32_t> OnDropped;  // It gets the item's id.
  // The place, the item's id, and whether it was put on.
  engine::Event<net::EquipmentSubType, int32_t, bool> OnEquipmentChanged;
  engine::Event<int32_t> OnMoneyChanged;  // It gets the total.
  engine::Event<int32_t> OnIncome;

  // Sets the capacities of backpack and pouch to those at the start of a match.
  OwnInventory();

  QuickSlots& Shortcuts() { return m_QuickSlots; }
  int32_t Money() const { return m_Money; }
  int Capacity() const;
  int MaterialCapacity() const;
  // Whether a change of class has set the capacity.
  bool HasClassCapacity() const { return m_HasClassCapacity; }
  int CartSlots() const { return m_CartSlots; }
  bool HasRoom() const { return BackpackItemList.Count() < Capacity(); }
  // Whether this very record is in the backpack or the pouch.
  bool Holds(const Slot& item);
  // The item's id, or 0 if the place is empty.
  int32_t EquippedId(net::EquipmentSubType place) const;
  // The same, but a character without a weapon holds the default one.
  int32_t HeldId(net::EquipmentSubType place) const;

  // Replaces everything, at the start of a match and after a reconnect.
  void LoadInventory(const net::InventoryData& inventory);
  void SetMoney(int32_t total);
  void SetCapacity(int slots, int cartSlots);

  // Called for new equipment that is to be put on, or dropped, according to the player's settings.
  engine::Callback<Slot> OnWantsEquip;
  engine::Callback<Slot> OnWantsDrop;

  void OnInventoryPickupItemResponse(const net::PickupItemResponse& response);
  void OnInventoryPickupCurrencyResponse(const net::PickupCurrencyResponse& response);
  // Updates the stack after the character has used some of it.
  void OnInventoryFinishUseItem(const net::SlotData& used);
  void OnInventoryEquipItemResponse(const net::EquipItemResponse& response);
  void OnInventoryUnequipItemResponse(const net::UnequipItemResponse& response);
  void OnInventoryDropItemResponse(const net::DropItemResponse& response);
  void OnInventoryMoveItemResponse(const net::MoveItemResponse& response);
  // Call this before requesting a swap, because the answer does not name the places. The next
  // request has to wait for it.
  void ExpectSwap(int first, int second) { m_Swap.emplace(first, second); }
  bool IsSwapping() const { return m_Swap.has_value(); }
  void OnInventorySortItemResponse(const net::SortItemResponse& response);
  // The units come from the smallest stack in the backpack that has enough.
  void RemoveSold(int32_t itemId, net::ItemGroupType group, int quantity);

  // Once a frame: refills the quick slots and writes the running cooldowns into the records.
  void Update();

 private:
  // None unless the list has this item at this place.
  Slot Find(net::InventorySource source, int slotId, int32_t itemId);
  bool IsBadInventoryResponse(net::InventoryResponseCode code);
  void Append(const Slot& item);
  void Take(const Slot& item, int quantity);
  void AddStack(const Slot& item, bool mustEquip);
  bool WantsToEquip(const net::SlotData& item) const;
  void GrowPouch();
  void MirrorCooldowns();

  net::InventoryData m_Carried;  // Shares the two lists, for the slot operations of Backpack.
  QuickSlots m_QuickSlots{BackpackItemList};
  std::optional<std::pair<int, int>> m_Swap;  // the one that was requested
  int32_t m_Money = 0;
  int m_CartSlots = 0;
  bool m_HasClassCapacity = false;
};

}  // namespace battle::client
