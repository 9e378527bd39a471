#pragma once

#include <optional>
#include <vector>

#include "economy/inventory/HallInventory.h"

// How the lobby's records are put into the lists of the hall inventory.
namespace economy {

// The ids of the items that are marked as new, kept on the device.
std::vector<int32_t>& NewItems();
// Marks an item that the lobby says is new.
void AddNewItem(const net::UserItem& item);
void RemoveNewItem(int32_t uid);

// Splits the amount into full stacks and a rest. A size of 0 counts as 1.
std::vector<net::UserItem> CreateStack(const net::UserItem& item, int32_t maxStack);
SlotRef CreateSlotDataFromUserItem(const net::UserItem& item, net::ItemGroupType group,
                                   int32_t packId = -1);

// Empties the backpack of a group and drops the mail copies of all that belongs in it.
void ClearBackpack(HallInventory& inventory, net::ItemGroupType backpack);
// Each item goes where its own kind belongs.
void FileBackpack(HallInventory& inventory, const Items& items);
void FileEquipped(HallInventory& inventory, const Items& items);
void FileSkins(HallInventory& inventory, const Items& items);
// A hair style or uniform that comes by itself; other items are ignored.
void AddSkin(HallInventory& inventory, const engine::Shared<net::UserItem>& item);
// The amount is the item's new total. Returns the backpack that has changed, if any.
std::optional<net::ItemGroupType> FileReceived(HallInventory& inventory, const net::UserItem& item);
// The slot that holds a received item already; none where there is none.
SlotRef FindSlot(const HallInventory& inventory, const net::UserItem& item);
// How many of a received item are held already, in all its stacks.
int32_t HeldAmount(const HallInventory& inventory, const net::UserItem& item);

}  // namespace economy
