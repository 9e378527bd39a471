/*
 * Registers the records of past match results, from the innermost outwards.
 */
#include "net/protocol/gameplay/ResultHistory.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserBehaviorPenalty);
REGISTER_RECORD(ResultRecord);
REGISTER_RECORD(ResultHistory);

}  // namespace net
