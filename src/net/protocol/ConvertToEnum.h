#pragma once

#include <string_view>

#include "framework/resources/ObjectType.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/inventory/HallInventoryRecords.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/shop/ShopEnums.h"

namespace net {

ENUM(ZarnProductType, int32_t, Item = 1, Equipment, Currency, Empty, Card, Reward, VirtualCurrency,
     Package);

// Converts the names or numbers of kinds in the tables. Every number from 1 is accepted. For a text
// that is neither, the result is the default: Currency, Empty, EmptyObject, Empty, Equipment, None.
struct ConvertToEnum {
  static ZarnProductType ToProductType(std::string_view type);
  static InventoryType ToInventoryType(std::string_view type);
  static framework::ObjectType ToObjectType(std::string_view type);
  static ItemGroupType ToItemGroupType(std::string_view type);
  static MetadataType ToMetaDataType(std::string_view type);
  static EquipmentSubType ToEquipmentSubType(std::string_view type);
  static framework::ObjectType ActorTypeToObjectType(int32_t actorType);
};

}  // namespace net
