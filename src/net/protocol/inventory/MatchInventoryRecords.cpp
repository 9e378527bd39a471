/*
 * Hands the records for using, moving, dropping, equipping and picking up items in a match to
 * REGISTER_RECORD. Each type has one line here, and its fields come from the struct in the header.
 */
#include "net/protocol/inventory/MatchInventoryRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UseItemRequest);
REGISTER_RECORD(StartUseItemBroadcast);
REGISTER_RECORD(FinishUseItemBroadcast);
REGISTER_RECORD(MoveItemRequest);
REGISTER_RECORD(MoveItemResponse);
REGISTER_RECORD(DropItemRequest);
REGISTER_RECORD(DropItemResponse);
REGISTER_RECORD(EquipItemRequest);
REGISTER_RECORD(EquipItemResponse);
REGISTER_RECORD(EquipItemBroadcast);
REGISTER_RECORD(UnequipItemRequest);
REGISTER_RECORD(UnequipItemResponse);
REGISTER_RECORD(PickupItemRequest);
REGISTER_RECORD(PickupItemResponse);
REGISTER_RECORD(PickupCurrencyResponse);
REGISTER_RECORD(SortItemRequest);
REGISTER_RECORD(SortItemResponse);
// Registered like the others, although its declaration says that it is not sent.
REGISTER_RECORD(SwitchItemBackpackRequest);
REGISTER_RECORD(ItemSearchResponse);

}  // namespace net
