/*
 * Registers the request, response and broadcast for moving a character.
 */
#include "net/protocol/map/MoveRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(MoveCommandRequest);
REGISTER_RECORD(MoveCommandResponse);
REGISTER_RECORD(MoveCommandBroadcast);

}  // namespace net
