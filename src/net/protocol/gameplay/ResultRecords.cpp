/*
 * Registers the player, the team and the broadcast that encloses them.
 */
#include "net/protocol/gameplay/ResultRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ResultPlayer);
REGISTER_RECORD(ResultTeam);
REGISTER_RECORD(ResultBroadcast);

}  // namespace net
