/*
 * Moves slots between the backpacks and the parts of a class. PutOn and TakeOff change the worn
 * slot and the loadout's list of unique ids together, so both must go through these functions to
 * stay in agreement. Several classes can wear the same item, and it returns to the backpack only
 * when FindWorn finds no wearer any more. Forget builds on TakeOff to remove a piece completely.
 * Fashion and cards take the same path, and isCard selects their collections.
 */
#include "economy/inventory/Wearing.h"

#include <algorithm>

#include "economy/inventory/ItemKind.h"

namespace economy {
namespace {

using net::EquipmentPart;

const Worn& PartsFor(const HallInventory& inventory, bool isCard) {
  return isCard ? inventory.EquipmentCardDict : inventory.EquipmentLoadoutDict;
}

const Slots& BackpackFor(const HallInventory& inventory, bool isCard) {
  return isCard ? inventory.BackpackCardList : inventory.BackpackFashionList;
}

auto Is(int32_t uid) {
  return [uid](const SlotRef& slot) { return slot->UID == uid; };
}

// The unique ids in a class's loadout.
engine::List<int32_t>& UidsOf(HallInventory& inventory, int32_t classId, bool isCard) {
  net::UserLoadout& loadout = inventory.LoadoutOf(classId);
  engine::List<int32_t>& uids = isCard ? loadout.CardUids : loadout.FashionUids;
  // A missing list is created in the loadout itself, so that what the callers add is kept there.
  return uids ? uids : uids = engine::List<int32_t>::New();
}

// Without a wearer, all classes are searched.
std::optional<WornItem> FindWorn(const HallInventory& inventory, int32_t uid,
                                 std::optional<int32_t> wearer = std::nullopt) {
  for (const bool isCard : {false, true}) {
    for (const auto& [part, classes] : PartsFor(inventory, isCard)) {
      for (const auto& [classId, slot] : classes) {
        // Without a wearer, the class id is compared with itself and every class matches.
        if (slot->UID == uid && classId == wearer.value_or(classId))
          return WornItem{isCard, part, slot};
      }
    }
  }
  return std::nullopt;
}

std::optional<ItemKind> KindOf(int32_t equipmentId) {
  net::UserItem item;
  item.ObjectType = "Equipment";
  item.ItemId = equipmentId;
  return ItemKind::Of(item);
}

void PutAway(HallInventory& inventory, const WornItem& worn) {
  const SlotRef slot = worn.Slot->Clone();
  if (worn.IsCard) slot->ItemType = net::ItemGroupType::Card;
  BackpackFor(inventory, worn.IsCard).Add(slot);
  const auto kind = KindOf(slot->ItemId);
  if (kind && kind->IsGift && kind->HasCurrency) {
    // A second clone, because gifts are taken from the mail list and from the backpack separately.
    // With a shared slot, sending 2 would take away 4.
    inventory.MailInventoryList.Add(slot->Clone());
  }
}

}  // namespace

int32_t WornItem::PartIndex() const {
  // Subtracts the first part of the range, so UpperHead gives 0 for fashion and ArmL_1 gives 0 for
  // cards.
  return int32_t(Part) - int32_t(IsCard ? EquipmentPart::ArmL_1 : EquipmentPart::UpperHead);
}

std::optional<WornItem> PutOn(HallInventory& inventory, const net::UserItem& item,
                              int32_t classId) {
  const auto kind = KindOf(item.ItemId);
  const bool isCard = kind && kind->What == ItemKind::Sort::Card;
  // For a card, the last two digits of the slot id count from ArmL_1: 203 becomes ArmL_1 + 3. For
  // fashion, the slot id is the part itself.
  const auto part =
      EquipmentPart(isCard ? int32_t(EquipmentPart::ArmL_1) + item.SlotId % 100 : item.SlotId);
  const Worn& parts = PartsFor(inventory, isCard);
  const Slots& backpack = BackpackFor(inventory, isCard);
  const auto found = std::ranges::find_if(backpack, Is(item.Id));
  // Both conditions are tested before anything changes, so a failed call leaves the inventory as
  // it was.
  if (found == backpack.end() || !parts.Contains(part)) return std::nullopt;

  // Keeps the slot itself, because the iterator cannot be used after Remove.
  const SlotRef slot = *found;
  backpack.Remove(slot);
  const SlotRef displaced = HallInventory::WornBy(parts, part, classId);
  // Must happen before the new slot is set, because TakeOff looks for the old piece on its part. A
  // slot with a negative SlotId is not taken off.
  if (displaced && displaced->SlotId >= 0) TakeOff(inventory, displaced->UID, classId);
  slot->SlotId = item.SlotId;
  parts[part].Set(classId, slot);
  UidsOf(inventory, classId, isCard).Add(item.Id);
  return WornItem{isCard, part, slot};
}

std::optional<WornItem> TakeOff(HallInventory& inventory, int32_t uid, int32_t classId) {
  const auto worn = FindWorn(inventory, uid, classId);
  if (!worn) return std::nullopt;
  PartsFor(inventory, worn->IsCard)[worn->Part].Set(classId, SlotRef::New());
  UidsOf(inventory, classId, worn->IsCard).Remove(uid);
  // This class's part is already empty, so only other wearers can be found. If classes 1 and 2
  // wear the item, taking it off 1 leaves the backpack unchanged, and taking it off 2 then puts it
  // back.
  if (!FindWorn(inventory, uid)) PutAway(inventory, *worn);
  return worn;
}

void SetExpireDate(HallInventory& inventory, int32_t uid, int32_t expireDate) {
  // The mail list has clones of its own, so a date set in the backpack would not reach them.
  for (const Slots& slots : {inventory.BackpackFashionList, inventory.MailInventoryList}) {
    for (const SlotRef& slot : slots) {
      if (slot->UID == uid) slot->ExpireDate = expireDate;
    }
  }
  for (const auto& [part, classes] : inventory.EquipmentLoadoutDict) {
    for (const auto& [classId, slot] : classes) {
      if (slot->UID == uid) slot->ExpireDate = expireDate;
    }
  }
}

bool ExtendWornRental(HallInventory& inventory, const net::UserItem& item) {
  // The date 0 means that the item is not rented.
  if (item.ExpireDate == 0 || !FindWorn(inventory, item.Id)) return false;
  SetExpireDate(inventory, item.Id, item.ExpireDate);
  return true;
}

SlotRef Forget(HallInventory& inventory, int32_t uid) {
  if (inventory.UserLoadoutList) {
    // Once the last class has taken the piece off, it is in the backpack, where the search below
    // finds it. Classes that do not wear it are not changed.
    for (const auto& loadout : inventory.UserLoadoutList) TakeOff(inventory, uid, loadout->ClassId);
  }
  const auto found = std::ranges::find_if(inventory.BackpackFashionList, Is(uid));
  if (found == inventory.BackpackFashionList.end()) return nullptr;
  const SlotRef slot = *found;
  std::erase_if(inventory.BackpackFashionList.Items(), Is(uid));
  std::erase_if(inventory.MailInventoryList.Items(), Is(uid));
  return slot;
}

}  // namespace economy
