#pragma once

#include "battle/actors/inventory/Backpack.h"

namespace net {
struct DropItemResponse;
struct EquipItemResponse;
struct PickupItemResponse;
struct UnequipItemResponse;
}  // namespace net

namespace battle {

// The steps, in their order, when a player picks something up, puts it on, takes it off or drops
// it. The server and the offline game each override where the answers go and how the body changes.
class Carrier {
 public:
  using Stack = Backpack::Stack;
  enum class Leaving { IntoBackpack, OntoMap, Sold };

  explicit Carrier(net::InventoryData& inventory) : m_Inventory(inventory) {}

  // Uses the item, group and quantity of the slot. Equipment is put on, and whatever does not fit
  // is dropped. Stacks of consumables may hold extraStackSize units more than their row says.
  void PickUp(const net::SlotData& slot, int32_t extraStackSize);
  // Puts a stack into the backpack even if it could be worn.
  void Stow(const net::SlotData& slot);
  // Puts on a stack from the player's lists, or a new one. What was worn is taken off first.
  void Equip(Stack stack);
  void Unequip(net::EquipmentSubType slot, Leaving leaving, bool isReplace);
  // Drops units of a listed stack; 0, or more than there are, means all. Without isSpawn they
  // disappear instead of landing on the map.
  void Drop(Stack stack, int32_t quantity, bool isSpawn);

 protected:
  ~Carrier() = default;

  virtual void Answer(const net::PickupItemResponse& response) = 0;
  virtual void Answer(const net::EquipItemResponse& response) = 0;
  virtual void Answer(const net::UnequipItemResponse& response) = 0;
  virtual void Answer(const net::DropItemResponse& response) = 0;
  virtual void PutOnMap(const net::SlotData& stack) = 0;
  // Called before and after the item is put into its slot.
  virtual void OnPuttingOn(net::EquipmentSubType /*slot*/, int32_t /*itemId*/) {}
  virtual void OnPutOn(net::EquipmentSubType /*slot*/, int32_t /*itemId*/) {}
  virtual void OnTakenOff(net::EquipmentSubType /*slot*/, int32_t /*itemId*/) {}
  // The character now holds this weapon, or the default weapon if it has put its own away.
  virtual void Wield(int32_t weaponId) = 0;
  // Whether equipment that is taken off may go into the backpack. By default the game's settings
  // decide.
  virtual bool AllowsSpare(net::EquipmentSubType slot) const;

 private:
  void PickUpStack(const net::SlotData& slot, int32_t extraStackSize);
  Stack NewStack(const net::SlotData& slot) const;
  int32_t RoomFor(net::ItemGroupType group) const;
  bool MayKeepSpare(net::EquipmentSubType slot) const;
  // True if dropping the weapon would only replace it with an identical default weapon.
  bool HoldsDefaultWeapon(net::EquipmentSubType slot) const;

  net::InventoryData& m_Inventory;
  Backpack m_Backpack{m_Inventory};
};

}  // namespace battle
