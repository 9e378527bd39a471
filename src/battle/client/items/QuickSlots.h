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

// Which stacks of the backpack the five quick slots show. A slot holds the very record of the
// backpack's list, and accepts the kinds of consumables that the game configuration names for it.
class QuickSlots : public engine::Tracked {
 public:
  using Slot = engine::Shared<net::SlotData>;
  static constexpr int Count = 5;
  enum class Outcome { Refused, Placed, Replaced };

  // All with the slot's index.
  engine::Event<int> OnChanged;
  engine::Event<int> OnRefilled;  // It follows OnChanged where the player had no hand in it.

  explicit QuickSlots(engine::List<Slot> backpack) : m_Backpack(std::move(backpack)) {}

  // None for an empty slot or an index out of range.
  Slot At(int index) const { return index >= 0 && index < Count ? QuickSlotDict[index] : nullptr; }
  // -1 for a record that no slot shows.
  int GetQuickSlotId(const Slot& item) const;

  // Offers a stack that has arrived in the backpack.
  void UpdateQuickSlotOnPickupItem(const Slot& item);
  // The player's own choice. What the target held changes places with the item if the item's former
  // slot accepts it, and leaves the bar otherwise.
  Outcome SortQuickSlot(int target, const Slot& item);
  // Empties a slot, which is filled again a moment later.
  void Remove(int index);
  // After the backpack's records were replaced: each slot takes the new record of its item.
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
