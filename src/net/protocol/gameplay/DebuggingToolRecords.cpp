/*
 * Registers the request, response and broadcast of the testers' console.
 */
#include "net/protocol/gameplay/DebuggingToolRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(DebugingToolRequest);
REGISTER_RECORD(DebugingToolResponse);
REGISTER_RECORD(DebugingToolBroadcast);

}  // namespace net
