#pragma once

#include "battle/actors/inventory/Backpack.h"

namespace net {
struct DropItemResponse;
struct EquipItemResponse;
struct PickupItemResponse;
struct UnequipItemResponse;
}  // namespace net

namespace battle {

// What happens, and in which order, when a player picks something up, puts it on, takes it off or
// drops it. The server and the offline game each say where the answers go and how a body changes.
class Carrier {
 public:
  using Stack = Backpack::Stack;
  enum class Leaving { IntoBackpack, OntoMap, Sold };

  explicit Carrier(net::InventoryData& inventory) : m_Inventory(inventory) {}

  // Takes the slot's item, group and quantity. Gear is put on, and what finds no place is dropped.
  // Stacks of consumables hold so many units more than their row says.
  void PickUp(const net::SlotData& slot, int32_t extraStackSize);
  // A stack that stays in the backpack although it could be worn.
  void Stow(const net::SlotData& slot);
  // Wears a stack of the player's lists, or a new one; what was worn leaves first.
  void Equip(Stack stack);
  void Unequip(net::EquipmentSubType slot, Leaving leaving, bool isReplace);
  // Units of a listed stack; 0, or more than there are, means all. Without isSpawn they are gone.
  void Drop(Stack stack, int32_t quantity, bool isSpawn);

 protected:
  ~Carrier() = default;

  virtual void Answer(const net::PickupItemResponse& response) = 0;
  virtual void Answer(const net::EquipItemResponse& response) = 0;
  virtual void Answer(const net::UnequipItemResponse& response) = 0;
  virtual void Answer(const net::DropItemResponse& response) = 0;
  virtual void PutOnMap(const net::SlotData& stack) = 0;
  // Before the item is in its slot, and after.
  virtual void OnPuttingOn(net::EquipmentSubType /*slot*/, int32_t /*itemId*/) {}
  virtual void OnPutOn(net::EquipmentSubType /*slot*/, int32_t /*itemId*/) {}
  virtual void OnTakenOff(net::EquipmentSubType /*slot*/, int32_t /*itemId*/) {}
  // The character is to hold this weapon; the default one when its own has gone without another.
  virtual void Wield(int32_t weaponId) = 0;
  // Whether gear that is taken off may go into the backpack. As a rule the game's settings decide.
  virtual bool AllowsSpare(net::EquipmentSubType slot) const;

 private:
  void PickUpStack(const net::SlotData& slot, int32_t extraStackSize);
  Stack NewStack(const net::SlotData& slot) const;
  int32_t RoomFor(net::ItemGroupType group) const;
  bool MayKeepSpare(net::EquipmentSubType slot) const;
  // Who drops it would go on fighting with another one like it.
  bool HoldsDefaultWeapon(net::EquipmentSubType slot) const;

  net::InventoryData& m_Inventory;
  Backpack m_Backpack{m_Inventory};
};

}  // namespace battle
