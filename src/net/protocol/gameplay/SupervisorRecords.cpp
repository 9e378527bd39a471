/*
 * Registers the messages about a match's players, its start and its end. UserEndMatchData is
 * listed too, as UserEndMatchRequest holds a list of them.
 */
#include "net/protocol/gameplay/SupervisorRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(MatchInformationRequest);
REGISTER_RECORD(MatchInformationBroadcast);
REGISTER_RECORD(MatchStartBroadcast);
REGISTER_RECORD(GameModeHeadlessBroadcast);
REGISTER_RECORD(UserLeaveMatchBroadcast);
REGISTER_RECORD(HeadlessFpsRequest);
REGISTER_RECORD(UserEndMatchData);
REGISTER_RECORD(UserEndMatchRequest);
REGISTER_RECORD(UpdateMatchCompletedRequest);

}  // namespace net
