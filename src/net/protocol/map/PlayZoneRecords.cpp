/*
 * Registers the messages for the shrinking play zone: its countdown, its circles and players
 * outside it.
 */
#include "net/protocol/map/PlayZoneRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(CountdownBroadcast);
REGISTER_RECORD(SpawnNextCircleBroadcast);
REGISTER_RECORD(ShrinkBroadcast);
REGISTER_RECORD(ActorOutsidePlayzoneResponse);
REGISTER_RECORD(UpdateCurrentTimePlayzoneBroadcast);
REGISTER_RECORD(SpawnFirstCircleBroadcast);

}  // namespace net
