/*
 * Turns table texts into enum values through one template, which tries a number first and a name
 * second. The public methods differ only in their enum and fallback.
 */
#include "net/protocol/ConvertToEnum.h"

#include "engine/text/Strings.h"
#include "framework/core/ZarnClassUtility.h"

namespace net {
namespace {

template <class T>
T Convert(std::string_view text, T fallback) {
  const auto number = engine::TryParseInt(text);
  // The number is cast without a check for a matching name: for a product type "3" gives Currency,
  // and "9" gives a value past Package, the last one. Zero and negative numbers go on to the name
  // lookup.
  if (number && *number >= 1) return T(*number);
  return framework::ZarnDatabaseUtility::GetEnumFromString(text, fallback);
}

}  // namespace

ZarnProductType ConvertToEnum::ToProductType(std::string_view type) {
  return Convert(type, ZarnProductType::Currency);
}
InventoryType ConvertToEnum::ToInventoryType(std::string_view type) {
  return Convert(type, InventoryType::Empty);
}
framework::ObjectType ConvertToEnum::ToObjectType(std::string_view type) {
  return Convert(type, framework::ObjectType::EmptyObject);
}
ItemGroupType ConvertToEnum::ToItemGroupType(std::string_view type) {
  return Convert(type, ItemGroupType::Empty);
}
MetadataType ConvertToEnum::ToMetaDataType(std::string_view type) {
  return Convert(type, MetadataType::Equipment);
}
EquipmentSubType ConvertToEnum::ToEquipmentSubType(std::string_view type) {
  return Convert(type, EquipmentSubType::None);
}

framework::ObjectType ConvertToEnum::ActorTypeToObjectType(int32_t actorType) {
  // Only 1 is a character; every other number, 0 included, becomes a monster.
  return actorType == 1 ? framework::ObjectType::Character : framework::ObjectType::Monster;
}

}  // namespace net
