#pragma once

#include <array>
#include <cstdint>
#include <deque>
#include <utility>

#include "engine/core/Event.h"
#include "engine/core/Tracked.h"
#include "engine/reflect/List.h"
#include "engine/reflect/Shared.h"

namespace net {
struct SlotData;
}  // namespace net

namespace battle::client {

// Which stacks of the backpack the five quick slots show. A slot refers to the record in the
// backpack's list. The game configuration lists the kinds of consumables that each slot accepts.
class QuickSlots : public engine::Tracked {
 public:
  using Slot = engine::Shared<net::SlotData>;
  static constexpr int Count = 5;
  enum class Outcome { Refused, Placed, Replaced };

  // These events get the slot's index.
  engine::Event<int> OnChanged;
  engine::Event<int> OnRefilled;  // follows OnChanged when the slot was refilled automatically

  explicit QuickSlots(engine::List<Slot> backpack) : m_Backpack(std::move(backpack)) {}

  // None for an empty slot or an index out of range.
  Slot At(int index) const { return index >= 0 && index < Count ? QuickSlotDict[index] : nullptr; }
  // -1 for a record that no slot shows.
  int GetQuickSlotId(const Slot& item) const;

  // Offers the slots a stack that has just arrived in the backpack.
  void UpdateQuickSlotOnPickupItem(const Slot& item);
  // Puts an item into the slot that the player chose. If the item came from another slot, the two
  // swap places; if that slot does not accept the other item, that item leaves the bar.
  Outcome SortQuickSlot(int target, const Slot& item);
  // Empties a slot. It is refilled automatically a moment later.
  void Remove(int index);
  // Call it when an empty slot is tapped. Otherwise, a quick finger uses what has just refilled it.
  void PutOffRefill();
  // Call it after the backpack's records were replaced. Each slot then takes the new record of its
  // item.
  void Rebind();

  // Runs the refills that are due.
  void Update();

 private:
  int FindItem(int32_t itemId) const;
  void Set(int index, Slot item);
  void ScheduleRefill();
  void QuickSlotAutoRefill();
  Slot FindRefill(int index) const;

  engine::List<Slot> m_Backpack;
  std::array<Slot, Count> QuickSlotDict;
  std::deque<double> m_RefillTimes;  // Unscaled times, the earliest first.
};

}  // namespace battle::client
