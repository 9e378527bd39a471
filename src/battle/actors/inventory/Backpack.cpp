/*
 * Manages item stacks in the slot lists and the equipment dictionary of an inventory. A SlotList
 * is a handle, so changes made through a local copy reach the inventory. Every stack in a list
 * records its own list and index in Source and SlotId; Holds and Remove depend on these, so
 * whatever adds, removes or swaps stacks must keep them in step.
 */
#include "battle/actors/inventory/Backpack.h"

#include <algorithm>

namespace battle {

using net::EquipmentSubType;
using net::InventorySource;
using net::ItemGroupType;

Backpack::SlotList Backpack::ListOf(InventorySource source) const {
  if (source == InventorySource::Backpack) return m_Inventory.BackpackList;
  if (source == InventorySource::Cart) return m_Inventory.CartList;
  if (source == InventorySource::Material) return m_Inventory.BackpackMaterialList;
  return nullptr;
}

InventorySource Backpack::SourceFor(ItemGroupType group) {
  return group == ItemGroupType::Material ? InventorySource::Material : InventorySource::Backpack;
}

bool Backpack::IsWearable(ItemGroupType group) {
  return group == ItemGroupType::Weapon || group == ItemGroupType::Equipment;
}

Backpack::Stack Backpack::At(InventorySource source, int32_t slotId) const {
  const SlotList list = ListOf(source);
  return list && slotId >= 0 && slotId < list.Count() ? list[slotId] : nullptr;
}

// Compares identity, so a stack that has left its list is rejected even if another one now has its
// slot.
bool Backpack::Holds(const Stack& stack) const {
  return stack && At(stack->Source, stack->SlotId) == stack;
}

// Picks the smallest stack that covers the whole quantity: of 5, 3 and 8, a request for 4 gets the
// 5. On a tie the first one wins.
Backpack::Stack Backpack::FindSmallest(InventorySource source, int32_t itemId, ItemGroupType group,
                                       int32_t quantity) const {
  const SlotList list = ListOf(source);
  if (!list) return nullptr;
  Stack smallest;
  for (const Stack& stack : list) {
    if (stack->ItemId != itemId || stack->ItemType != group || stack->Quantity < quantity) continue;
    if (!smallest || stack->Quantity < smallest->Quantity) smallest = stack;
  }
  return smallest;
}

// With a stack size of 10, room for 5 and one stack of 7, picking up 25 adds 3 to that stack, then
// creates stacks of 10, 10 and 2. With room for 2, only one stack of 10 is created and LeftOver is
// 12.
Backpack::Pickup Backpack::PickUp(int32_t itemId, ItemGroupType group, int32_t quantity,
                                  Limits limits) {
  const InventorySource source = SourceFor(group);
  const SlotList list = ListOf(source);
  // At 0 the loop below would never reduce the quantity.
  const int32_t stackSize = std::max(limits.StackSize, 1);
  Pickup pickup;
  const auto store = [&](int32_t units) {
    if (units <= 0) return;
    if (list.Count() >= limits.Room) {
      pickup.LeftOver += units;
      return;
    }
    const Stack stack = Stack::New(source, list.Count(), itemId, group, units, 0.0F);
    stack->ParentUID = -1;
    list.Add(stack);
    pickup.Changes.push_back({stack, true});
  };

  quantity -= TopUp(list, itemId, quantity, stackSize, pickup);
  // Each full stack counts as a separate pick-up, which may fill up another stack.
  for (; quantity > stackSize && list.Count() < limits.Room; quantity -= stackSize) {
    store(stackSize - TopUp(list, itemId, stackSize, stackSize, pickup));
  }
  // More than one stack's worth can remain only when the room is used up, and then it all goes to
  // LeftOver.
  store(quantity);
  return pickup;
}

// Fills only the first stack with space and returns the units it took. Weapons and equipment never
// match, so they are not merged.
int32_t Backpack::TopUp(const SlotList& list, int32_t itemId, int32_t quantity, int32_t stackSize,
                        Pickup& pickup) {
  const auto found = std::ranges::find_if(list, [&](const Stack& stack) {
    return stack->ItemId == itemId && stack->Quantity < stackSize &&
           (stack->ItemType == ItemGroupType::Item || stack->ItemType == ItemGroupType::Material);
  });
  if (found == list.end() || quantity <= 0) return 0;
  const int32_t added = std::min(quantity, stackSize - (*found)->Quantity);
  (*found)->Quantity += added;
  pickup.Changes.push_back({*found, false});
  return added;
}

// The source must have a list, which excludes Equipment. The count before adding is the index of
// the new stack.
void Backpack::Append(InventorySource source, const Stack& stack) {
  const SlotList list = ListOf(source);
  stack->SlotId = list.Count();
  stack->Source = source;
  list.Add(stack);
}

void Backpack::Remove(const Stack& stack) {
  if (!Holds(stack)) return;
  const SlotList list = ListOf(stack->Source);
  // Copied before RemoveAt, because the argument may refer to an element of this list.
  const int32_t place = stack->SlotId;
  list.RemoveAt(place);
  // Later stacks have moved down by one, so their SlotId must follow.
  for (int32_t i = place; i < list.Count(); ++i) list[i]->SlotId = i;
}

// Takes no more than there is: 5 from a stack of 3 empties and removes it, without reporting the
// shortfall.
void Backpack::Take(const Stack& stack, int32_t quantity) {
  if (!Holds(stack)) return;
  stack->Quantity -= std::min(quantity, stack->Quantity);
  if (stack->Quantity <= 0) Remove(stack);
}

bool Backpack::Swap(int32_t first, int32_t second) {
  if (!At(InventorySource::Backpack, first) || !At(InventorySource::Backpack, second)) return false;
  const SlotList list = m_Inventory.BackpackList;
  std::swap(list[first], list[second]);
  list[first]->SlotId = first;
  list[second]->SlotId = second;
  return true;
}

bool Backpack::HasSlot(EquipmentSubType slot) const {
  return m_Inventory.EquipmentDict.Contains(slot);
}

// A blank stack counts as nothing worn. Unequip leaves one behind, so HasSlot stays true for an
// emptied slot.
Backpack::Stack Backpack::Equipped(EquipmentSubType slot) const {
  const Stack* stack = m_Inventory.EquipmentDict.Find(slot);
  return stack && *stack && (*stack)->ItemId > 0 && !(*stack)->IsNull() ? *stack : nullptr;
}

// Replaces whatever the slot holds, so a caller that wants to keep the old stack must call Unequip
// first.
void Backpack::Equip(EquipmentSubType slot, const Stack& stack) {
  const Stack kept = stack;  // a copy, because the argument may be an element of the list
  Remove(kept);
  kept->Source = InventorySource::Equipment;
  kept->SlotId = int32_t(slot);
  m_Inventory.EquipmentDict.Set(slot, kept);
}

// The returned stack still carries its equipment Source and SlotId until Append gives it a place.
Backpack::Stack Backpack::Unequip(EquipmentSubType slot) {
  Stack stack = Equipped(slot);
  if (stack) m_Inventory.EquipmentDict.Set(slot, Stack::New());
  return stack;
}

// Stacks in the material list and worn equipment are left alone. A cooldown may end below zero:
// 0.3 less 0.5 leaves -0.2, which then stays.
void Backpack::CoolDown(float seconds) {
  for (const SlotList* list : {&m_Inventory.BackpackList, &m_Inventory.CartList}) {
    for (const Stack& stack : *list) {
      if (stack->Cooldown > 0) stack->Cooldown -= seconds;
    }
  }
}

}  // namespace battle
