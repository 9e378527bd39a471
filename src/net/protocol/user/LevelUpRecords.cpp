/*
 * Registers the level-up request, its answer and its broadcast.
 */
#include "net/protocol/user/LevelUpRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(LevelUpAPRequest);
REGISTER_RECORD(LevelUpApResponse);
REGISTER_RECORD(LevelUpAPBroadcast);

}  // namespace net
