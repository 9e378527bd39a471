/*
 * Registers the records for searching containers, opening boxes and picking up items, including
 * the broadcasts that tell other players about it, with the reflection layer.
 */
#include "net/protocol/spawn/LootRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ItemSearchRequest);
REGISTER_RECORD(PlayerSearchItemRequest);
REGISTER_RECORD(PlayerSearchItemResponse);
REGISTER_RECORD(PlayerOpenBoxRequest);
REGISTER_RECORD(PlayerStartOpenBoxBroadcast);
REGISTER_RECORD(PlayerOpenBagResponse);
REGISTER_RECORD(PlayerFinishOpenBoxBroadcast);
REGISTER_RECORD(PlayerLootItemRequest);
REGISTER_RECORD(PlayerLootItemResponse);
REGISTER_RECORD(PlayerLootItemBroadcast);

}  // namespace net
