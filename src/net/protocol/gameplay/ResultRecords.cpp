#include "net/protocol/gameplay/ResultRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(ResultPlayer);
REGISTER_RECORD(ResultTeam);
REGISTER_RECORD(ResultBroadcast);
REGISTER_RECORD(UserBehaviorPenalty);
REGISTER_RECORD(ResultRecord);
REGISTER_RECORD(ResultHistory);

}  // namespace net
