/*
 * Keeps a row of shortcuts that refer to the backpack's own records, so a change of quantity needs
 * no copying. A picked up item can take a free slot at once, while a slot that was emptied by use
 * waits for a timed refill. An item id is looked up before it is placed, so that it does not take
 * two slots. Writes go through one setter, which tells listeners about the change.
 */
#include "battle/client/items/QuickSlots.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/config/GameConfigModel.h"
#include "engine/core/Time.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/SlotData.h"

namespace battle::client {
namespace {

// The kinds of items that a slot accepts, the preferred one first.
engine::List<int32_t> WantedKinds(int index) {
  const auto& lists = data::GameConfigModel::I().QuickSlotPriorityList;
  // A slot without an entry in the config gets an empty list and so accepts nothing.
  const bool isListed = lists && index < lists.Count() && lists[index];
  return isListed ? lists[index] : engine::List<int32_t>::New();
}

// -1 if the item is not a known consumable.
int32_t KindOf(const QuickSlots::Slot& item) {
  if (item->ItemType != net::ItemGroupType::Item) return -1;
  const auto description = InventoryHelper::GetData(item->ItemId, item->ItemType);
  return description ? int32_t(description->ItemSubType) : -1;
}

bool Accepts(int index, const QuickSlots::Slot& item) {
  return WantedKinds(index).Contains(KindOf(item));
}

}  // namespace

int QuickSlots::GetQuickSlotId(const Slot& item) const {
  const auto found = std::ranges::find(QuickSlotDict, item);
  // Empty slots hold null as well, so a null item must not count as found.
  return item && found != QuickSlotDict.end() ? int(found - QuickSlotDict.begin()) : -1;
}

int QuickSlots::FindItem(int32_t itemId) const {
  for (int index = 0; index < Count; ++index) {
    if (At(index) && At(index)->ItemId == itemId) return index;
  }
  return -1;
}

void QuickSlots::UpdateQuickSlotOnPickupItem(const Slot& item) {
  if (const int index = FindItem(item->ItemId); index >= 0) {
    const auto description = InventoryHelper::GetData(item->ItemId, item->ItemType);
    // The slot moves to the new stack unless its present one is full. With a limit of 5, a stack
    // of 2 is replaced and a stack of 5 stays. Either way the item takes no second slot.
    if (description && At(index)->Quantity < description->MaxStack) Set(index, item);
    return;
  }
  for (int index = 0; index < Count; ++index) {
    if (At(index) || !Accepts(index, item)) continue;
    Set(index, item);
    OnRefilled(index);
    return;
  }
}

QuickSlots::Outcome QuickSlots::SortQuickSlot(int target, const Slot& item) {
  if (!item || target < 0 || target >= Count || !Accepts(target, item)) return Outcome::Refused;
  const Slot moved = item;  // The argument may be one of the slots.
  const Slot replaced = At(target);
  if (const int former = FindItem(moved->ItemId); former >= 0 && former != target) {
    // The two items trade places if possible. When A moves from slot 0 to slot 2, which holds B,
    // slot 0 gets B if it accepts that kind, and is emptied otherwise.
    Set(former, replaced && Accepts(former, replaced) ? replaced : nullptr);
  }
  Set(target, moved);
  ScheduleRefill();
  return replaced ? Outcome::Replaced : Outcome::Placed;
}

void QuickSlots::Remove(int index) {
  if (!At(index)) return;
  Set(index, nullptr);
  ScheduleRefill();
}

void QuickSlots::PutOffRefill() {
  if (m_RefillTimes.empty()) return;
  // All pending refills become one, a full delay from now. With a delay of 3 and refills due at 10
  // and 11, a call at 9 leaves a single one at 12. If none is pending, none is started.
  m_RefillTimes.clear();
  ScheduleRefill();
}

void QuickSlots::Rebind() {
  for (int index = 0; index < Count; ++index) {
    if (!At(index)) continue;
    // Matches by item id and type, because a reload may bring other records for the same items.
    // The first stack found wins, and a slot whose item is gone is emptied.
    const auto found = std::ranges::find_if(m_Backpack, [&](const Slot& item) {
      return item->ItemId == At(index)->ItemId && item->ItemType == At(index)->ItemType;
    });
    Set(index, found == m_Backpack.end() ? nullptr : *found);
  }
}

void QuickSlots::Set(int index, Slot item) {
  QuickSlotDict[index] = std::move(item);
  OnChanged(index);
}

void QuickSlots::ScheduleRefill() {
  const float delay = data::GameConfigModel::I().QuickSlotRefillTime;
  // A delay of 0 or less turns the timed refill off. With an unchanged delay the times are in
  // order, so Update needs to look only at the first.
  if (delay > 0) m_RefillTimes.push_back(engine::Time::UnscaledNow() + delay);
}

void QuickSlots::Update() {
  while (!m_RefillTimes.empty() && m_RefillTimes.front() <= engine::Time::UnscaledNow()) {
    m_RefillTimes.pop_front();
    QuickSlotAutoRefill();
  }
}

void QuickSlots::QuickSlotAutoRefill() {
  for (int index = 0; index < Count; ++index) {
    // The search runs anew for each slot, after the earlier ones were filled, so the same item is
    // not chosen twice.
    const Slot item = At(index) ? nullptr : FindRefill(index);
    if (!item) continue;
    Set(index, item);
    OnRefilled(index);
  }
}

QuickSlots::Slot QuickSlots::FindRefill(int index) const {
  // The order of kinds outranks the order in the backpack. If a slot prefers kind 7 to kind 3, an
  // item of kind 7 is taken even when one of kind 3 lies before it.
  for (const int32_t kind : WantedKinds(index)) {
    for (const Slot& item : m_Backpack) {
      if (KindOf(item) == kind && FindItem(item->ItemId) < 0) return item;
    }
  }
  return nullptr;
}

}  // namespace battle::client
