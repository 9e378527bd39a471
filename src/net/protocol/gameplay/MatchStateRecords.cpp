/*
 * Registers the messages that take a player through a match: joining, resuming, leaving, changing
 * class, watching others and rescuing a team mate. Each struct that the header declares has its
 * line here.
 */
#include "net/protocol/gameplay/MatchStateRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(RegisterRequest);
REGISTER_RECORD(RegisterResponse);
REGISTER_RECORD(RegisterBroadcast);
REGISTER_RECORD(UserLeaveRequest);
REGISTER_RECORD(UserLeaveResponse);
REGISTER_RECORD(UserLeaveBroadcast);
REGISTER_RECORD(CheckResumeSessionRequest);
REGISTER_RECORD(CheckResumeSessionResponse);
REGISTER_RECORD(UpdateGameStateResponse);
REGISTER_RECORD(MatchTimeBroadcast);
REGISTER_RECORD(SendTotalPlayerBroadcast);
REGISTER_RECORD(PartyInfoBroadcast);
// A part of SendPartyInfoBroadcast, which holds a list of these, and a separate type from
// PartyInfoBroadcast.
REGISTER_RECORD(PartyInfo);
REGISTER_RECORD(SendPartyInfoBroadcast);
REGISTER_RECORD(ChangeClassRequest);
REGISTER_RECORD(ChangeClassResponse);
REGISTER_RECORD(ChangeClassBroadcast);
REGISTER_RECORD(SpectatorRequest);
REGISTER_RECORD(RescueRequest);
REGISTER_RECORD(StartRescueBroadcast);
REGISTER_RECORD(FinishRescueBroadcast);
REGISTER_RECORD(CancelInteractBroadcast);

}  // namespace net
