/*
 * Registers the messages that mark a place on the map.
 */
#include "net/protocol/map/PingRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(PingRequest);
REGISTER_RECORD(PingBroadcast);
REGISTER_RECORD(PingResponse);

}  // namespace net
