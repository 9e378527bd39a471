#pragma once

#include <functional>
#include <optional>

#include "net/protocol/appearance/EquipmentType.h"

namespace net {

// Facts from the tables that are needed to read an inventory. Whoever loads the tables sets them.
struct InventoryRules {
  struct EquipmentKind {
    EquipmentType Type;
    EquipmentSubType SubType;
  };
  std::function<std::optional<EquipmentKind>(int32_t itemId)> FindEquipment;
  int32_t BackpackUnlockCapacity = 10;
  int32_t BackpackUnlockFashionCapacity = 10;
  int32_t BackpackUnlockCardCapacity = 10;
  int32_t BackpackUnlockLootBoxCapacity = 10;
  int32_t BackpackUnlockMaterialCapacity = 10;
  int32_t BackpackUnlockUtilityCapacity = 10;

  static InventoryRules& Current();
};

}  // namespace net
