/*
 * Registers the slot record and fills, copies and empties slots. Copy construction and Clone both
 * rest on the default assignment and differ only in the uid they leave.
 */
#include "net/protocol/inventory/SlotData.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(SlotData);

SlotData::SlotData(const SlotData& other) : ZarnIUdpRakNetMessage() {
  *this = other;
  UID = 0;
}

SlotData::SlotData(InventorySource source, int32_t slotId, int32_t itemId, ItemGroupType itemType,
                   int32_t quantity, float cooldown, bool)
    : Source(source),
      SlotId(slotId),
      ItemId(itemId),
      ItemType(itemType),
      Quantity(quantity),
      ParentUID(-1),
      Cooldown(cooldown) {}

Shared<SlotData> SlotData::Clone() const {
  // Starts from a default slot and assigns, because copy construction would set the uid to 0.
  auto copy = Shared<SlotData>::New();
  *copy = *this;
  return copy;
}

void SlotData::Reset() {
  Quantity = 0;
  Cooldown = 0;
  // Not the 0 that a default or copy-constructed slot has.
  UID = -1;
  Source = InventorySource::Backpack;
  // This is the value that IsNull tests.
  SlotId = -1;
  ItemId = -1;
  ItemType = ItemGroupType::Equipment;
  PackID = -1;
}

}  // namespace net
