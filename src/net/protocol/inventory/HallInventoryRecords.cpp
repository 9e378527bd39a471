/*
 * Hands each hall inventory record to REGISTER_RECORD, one line per type. The fields and their
 * order are declared with the structs in the header, so a new record needs both its struct there
 * and a line here.
 */
#include "net/protocol/inventory/HallInventoryRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(HallEquipItemRequest);
REGISTER_RECORD(HallEquipItemResponse);
REGISTER_RECORD(HallEquipItemBroadcast);
REGISTER_RECORD(HallUnequipItemRequest);
REGISTER_RECORD(HallUnequipItemResponse);
REGISTER_RECORD(HallUnequipItemBroadcast);
REGISTER_RECORD(EquipSkinRequest);
REGISTER_RECORD(EquipSkinResponse);
REGISTER_RECORD(EquipSkinBroadcast);
REGISTER_RECORD(UserSelectLoadoutRequest);
REGISTER_RECORD(UserSelectLoadoutResponse);
REGISTER_RECORD(UserSelectLoadoutBroadcast);
REGISTER_RECORD(ItemExpireBroadcast);
REGISTER_RECORD(SellItemRequest);
REGISTER_RECORD(SellItemResponse);
REGISTER_RECORD(UserConvertRentalItemRequest);
REGISTER_RECORD(UserConvertRentalItemResponse);

}  // namespace net
