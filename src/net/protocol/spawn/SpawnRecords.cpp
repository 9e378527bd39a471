/*
 * Registers the records for monsters, things on the map, spawn notices and traps.
 */
#include "net/protocol/spawn/SpawnRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(MonsterDetail);
REGISTER_RECORD(SpawnData);
REGISTER_RECORD(SpawnResponse);
REGISTER_RECORD(NotificationAirdropBroadcast);
REGISTER_RECORD(NotificationMonsterBroadcast);
REGISTER_RECORD(TrapStepResponse);

}  // namespace net
