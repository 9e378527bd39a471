#pragma once

#include <optional>
#include <vector>

#include "economy/inventory/HallInventory.h"

// Puts the items from the lobby's records into the lists of the hall inventory.
namespace economy {

// The ids of the items that are marked as new, kept on the device.
std::vector<int32_t>& NewItems();
// Marks an item as new if the lobby says so.
void AddNewItem(const net::UserItem& item);
void RemoveNewItem(int32_t uid);

// Splits the amount into full stacks and a rest. A stack size of 0 counts as 1.
std::vector<net::UserItem> CreateStack(const net::UserItem& item, int32_t maxStack);
SlotRef CreateSlotDataFromUserItem(const net::UserItem& item, net::ItemGroupType group,
                                   int32_t packId = -1);

// Empties the backpack for a group. Also removes the copies of its items from the mail list.
void ClearBackpack(HallInventory& inventory, net::ItemGroupType backpack);
// Puts each item into the list for its kind.
void FileBackpack(HallInventory& inventory, const Items& items);
void FileEquipped(HallInventory& inventory, const Items& items);
void FileSkins(HallInventory& inventory, const Items& items);
// Adds a hair style or uniform. Other items are ignored.
void AddSkin(HallInventory& inventory, const engine::Shared<net::UserItem>& item);
// The amount is the new total. Returns the backpack that has changed, if any.
std::optional<net::ItemGroupType> FileReceived(HallInventory& inventory, const net::UserItem& item);
// The slot that already has this item, or none.
SlotRef FindSlot(const HallInventory& inventory, const net::UserItem& item);
// The present amount of this item in all its stacks.
int32_t HeldAmount(const HallInventory& inventory, const net::UserItem& item);

}  // namespace economy
