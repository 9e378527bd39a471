/*
 * ItemKind decides where an item goes, and the functions here turn it into slots: stacks in a
 * backpack, worn parts for each class, and copies in the mail list. FileBackpack and FileSkins
 * only add, so old entries must be gone before the same items are filed again. FileReceived and
 * AddSkin handle one changed item and update or remove its old entries themselves. Worn parts come
 * from the loadouts, which must be present before FileEquipped and FileSkins run.
 */
#include "economy/inventory/Filing.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/tables/ItemTables.h"
#include "economy/inventory/ItemKind.h"
#include "framework/cache/VornDailyLoginLocalCache.h"
#include "framework/cache/ZarnCacheSystem.h"

namespace economy {
namespace {

using engine::Shared;
using net::EquipmentPart;
using net::UserItem;
using net::UserLoadout;
using Group = net::ItemGroupType;
using Sort = ItemKind::Sort;

constexpr uint8_t NewStatus = 1;

// Both ids must match. The stacks of one item share its UID, so several slots can match. The
// result refers to the item and must not outlive it.
auto Holds(const UserItem& item) {
  return
      [&item](const SlotRef& slot) { return slot->ItemId == item.ItemId && slot->UID == item.Id; };
}

SlotRef FindIn(const Slots& slots, const UserItem& item) {
  const auto found = std::ranges::find_if(slots, Holds(item));
  return found == slots.end() ? nullptr : *found;
}

void AddStacks(const Slots& backpack, const UserItem& item, const ItemKind& kind) {
  for (const UserItem& stack : CreateStack(item, kind.MaxStack)) {
    backpack.Add(CreateSlotDataFromUserItem(stack, kind.Group));
  }
}

// Mail copies carry the group of their item, not that of its backpack. Equipment and weapons both
// lead to Fashion, and a GachaponTicket leads to LootBox.
Group BackpackOfSlots(Group group) {
  if (group == Group::Equipment || group == Group::Weapon) return Group::Fashion;
  return group == Group::GachaponTicket ? Group::LootBox : group;
}

// The fashion part with the same name as the sub type.
std::optional<EquipmentPart> PartOf(net::EquipmentSubType subType) {
  return engine::ParseEnum<EquipmentPart>(engine::EnumText(subType));
}

// Puts the item on a part, for every class whose loadout contains it.
void Wear(const HallInventory& inventory, const Worn& worn, EquipmentPart part,
          engine::List<int32_t> UserLoadout::*uids, const UserItem& item) {
  if (!inventory.UserLoadoutList || !worn.Contains(part)) return;
  // One slot object serves each class that wears the item, so a change to it shows for these
  // classes together.
  const SlotRef slot = CreateSlotDataFromUserItem(item, Group::Equipment);
  for (const Shared<UserLoadout>& loadout : inventory.UserLoadoutList) {
    const engine::List<int32_t>& named = *loadout.*uids;
    if (named && named.Contains(item.Id)) worn[part].Set(loadout->ClassId, slot);
  }
}

// The list for this kind of skin; none for other items.
Items SkinsLike(const UserItem& item, const HallInventory& inventory) {
  if (GroupOf(item) != Group::Equipment) return nullptr;
  const auto row = battle::InventoryHelper::GetEquipment(item.ItemId);
  if (!row || row->Type != net::EquipmentType::Skin) return nullptr;
  if (row->SubType == net::EquipmentSubType::UpperHead) return inventory.HairstyleList;
  return row->SubType == net::EquipmentSubType::UpperBody ? inventory.UniformList : nullptr;
}

void UpdateMailCopy(HallInventory& inventory, const UserItem& item, const ItemKind& kind) {
  // An existing copy follows the new amount whether or not the item is a gift. The gift flags
  // decide only about a new copy.
  if (const SlotRef copy = FindIn(inventory.MailInventoryList, item)) {
    copy->Quantity = item.Amount;
    if (kind.What == Sort::Fashion) copy->ExpireDate = item.ExpireDate;
    return;
  }
  const bool isGiftable = kind.IsGift && (kind.HasCurrency || kind.What == Sort::Ticket);
  if (isGiftable && kind.What != Sort::OtherItem) {
    inventory.MailInventoryList.Add(CreateSlotDataFromUserItem(item, kind.Group));
  }
}

// The slot object is kept, because a page may have selected it.
void SetTotal(const Slots& backpack, const UserItem& item, Group group) {
  const SlotRef kept = FindIn(backpack, item);
  if (!kept) return backpack.Add(CreateSlotDataFromUserItem(item, group));
  kept->Quantity = item.Amount;
  // The kept slot now has the full amount. Stacks of 99 and 21 with a new total of 130 become one
  // slot of 130.
  std::erase_if(backpack.Items(),
                [&](const SlotRef& slot) { return slot != kept && Holds(item)(slot); });
}

// Every change is saved at once, because phones can end the game without a warning.
framework::VornNewItemsLocalCache& NewItemsCache() {
  return *framework::ZarnCacheSystem::GetCacheLocal<framework::VornNewItemsLocalCache>();
}

}  // namespace

// Returns the cache's own list. After a change through it, the cache has to be saved, as the two
// functions below do.
std::vector<int32_t>& NewItems() {
  return NewItemsCache().Data.NewItems;
}

void AddNewItem(const UserItem& item) {
  if (item.Status != NewStatus || std::ranges::count(NewItems(), item.Id) > 0) return;
  NewItems().push_back(item.Id);
  NewItemsCache().Save();
}

void RemoveNewItem(int32_t uid) {
  if (std::erase(NewItems(), uid) > 0) NewItemsCache().Save();
}

std::vector<UserItem> CreateStack(const UserItem& item, int32_t maxStack) {
  // At least 1, or the loop would not end for a size of 0. An amount of 250 with stacks of 99
  // gives 99, 99 and 52, and an amount of 0 gives no stack.
  const int32_t size = std::max(1, maxStack);
  std::vector<UserItem> stacks;
  for (int32_t left = item.Amount; left > 0; left -= size) {
    stacks.emplace_back(item).Amount = std::min(left, size);
  }
  return stacks;
}

SlotRef CreateSlotDataFromUserItem(const UserItem& item, Group group, int32_t packId) {
  const SlotRef slot = SlotRef::New();
  slot->UID = item.Id;
  slot->ItemId = item.ItemId;
  slot->Quantity = item.Amount;
  slot->ItemType = group;
  slot->SlotId = item.SlotId;
  slot->ExpireDate = item.ExpireDate;
  slot->PackID = packId;
  return slot;
}

void ClearBackpack(HallInventory& inventory, Group backpack) {
  inventory.GetBackpackByItemGroupType(backpack).Clear();
  // FileBackpack adds the mail copies again without looking for old ones, so they have to go with
  // the backpack.
  std::erase_if(inventory.MailInventoryList.Items(),
                [&](const SlotRef& copy) { return BackpackOfSlots(copy->ItemType) == backpack; });
}

void FileBackpack(HallInventory& inventory, const Items& items) {
  for (const Shared<UserItem>& item : items) {
    const auto kind = ItemKind::Of(*item);
    if (!kind || kind->What == Sort::VipBox) continue;
    AddStacks(inventory.GetBackpackByItemGroupType(kind->Backpack), *item, *kind);
    if (kind->Backpack != Group::LootBox && kind->Backpack != Group::Card) AddNewItem(*item);
    const bool isSentForFree = kind->What == Sort::Ticket || kind->What == Sort::Material;
    // The mail copy isn't split: 250 pieces stay one entry, even if the backpack has three stacks.
    if (kind->IsGift && (kind->HasCurrency || isSentForFree)) {
      inventory.MailInventoryList.Add(CreateSlotDataFromUserItem(*item, kind->Group));
    }
  }
}

void FileEquipped(HallInventory& inventory, const Items& items) {
  for (const Shared<UserItem>& item : items) {
    const auto row = battle::InventoryHelper::GetEquipment(item->ItemId);
    if (!row) continue;
    if (row->Type == net::EquipmentType::Card) {
      // The last two digits of the slot id count from ArmL_1, so slot id 203 leads to the value
      // three above it.
      const auto part = EquipmentPart(int32_t(EquipmentPart::ArmL_1) + item->SlotId % 100);
      Wear(inventory, inventory.EquipmentCardDict, part, &UserLoadout::CardUids, *item);
    } else if (const auto part = PartOf(row->SubType)) {
      AddNewItem(*item);
      Wear(inventory, inventory.EquipmentLoadoutDict, *part, &UserLoadout::FashionUids, *item);
    }
  }
}

void FileSkins(HallInventory& inventory, const Items& items) {
  for (const Shared<UserItem>& item : items) {
    if (const Items skins = SkinsLike(*item, inventory)) skins.Add(item);
  }
  for (const auto& [skins, part] : {std::pair(inventory.HairstyleList, EquipmentPart::UpperHead),
                                    std::pair(inventory.UniformList, EquipmentPart::UpperBody)}) {
    // Goes through the complete lists, not just the new items, so skins filed earlier are matched
    // with the loadouts again too.
    for (const Shared<UserItem>& skin : skins) {
      Wear(inventory, inventory.SkinLoadoutDict, part, &UserLoadout::SkinUids, *skin);
    }
  }
}

void AddSkin(HallInventory& inventory, const Shared<UserItem>& item) {
  const Items skins = SkinsLike(*item, inventory);
  if (!skins) return;
  // FileSkins only adds, so an old record with this id would remain beside the new one.
  std::erase_if(skins.Items(), [&](const auto& skin) { return skin->Id == item->Id; });
  FileSkins(inventory, {item});
}

std::optional<Group> FileReceived(HallInventory& inventory, const UserItem& item) {
  auto kind = ItemKind::Of(item);
  if (!kind) return std::nullopt;
  if (kind->What == Sort::Fashion) {
    // Set before the mail copy and the stacks are made, because new slots take their type from it.
    kind->Group = Group::Equipment;
    AddNewItem(item);
  }
  UpdateMailCopy(inventory, item, *kind);
  // Only the mail copy of such an item is updated. No backpack has changed, so none is returned.
  if (kind->What == Sort::OtherItem) return std::nullopt;

  const Slots backpack = inventory.GetBackpackByItemGroupType(kind->Backpack);
  if (kind->Backpack == Group::LootBox || kind->Backpack == Group::Utility) {
    SetTotal(backpack, item, kind->Group);
  } else {
    // These slots are made anew, so references to the old ones go stale. With an amount of 0 the
    // item disappears from the backpack.
    std::erase_if(backpack.Items(), Holds(item));
    AddStacks(backpack, item, *kind);
  }
  return kind->Backpack;
}

SlotRef FindSlot(const HallInventory& inventory, const UserItem& item) {
  const auto kind = ItemKind::Of(item);
  if (!kind || kind->What == Sort::OtherItem) return nullptr;
  // The first stack of the item, which may hold only part of the amount. HeldAmount adds the
  // stacks up.
  return FindIn(inventory.GetBackpackByItemGroupType(kind->Backpack), item);
}

int32_t HeldAmount(const HallInventory& inventory, const UserItem& item) {
  const auto kind = ItemKind::Of(item);
  if (!kind) return 0;
  int32_t amount = 0;
  for (const SlotRef& slot : inventory.GetBackpackByItemGroupType(kind->Backpack)) {
    if (Holds(item)(slot)) amount += slot->Quantity;
  }
  return amount;
}

}  // namespace economy
