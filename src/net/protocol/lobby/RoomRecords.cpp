/*
 * Registers the messages of a party, from invitation and membership to the search for a match and
 * its start. MemberInformation has no entry, because it neither derives from the message type nor
 * has a field list. InviteBoardPlayer has one, although it is an element of the lists in
 * InviteBoardResponse.
 */
#include "net/protocol/lobby/RoomRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(JoinRoomRequest);
REGISTER_RECORD(JoinRoomResponse);
REGISTER_RECORD(JoinRoomBroadcast);
REGISTER_RECORD(LeaveRoomResponse);
REGISTER_RECORD(LeaveRoomBroadcast);
REGISTER_RECORD(KickRequest);
REGISTER_RECORD(KickBroadcast);
REGISTER_RECORD(UserInviteRequest);
REGISTER_RECORD(UserInviteResponse);
REGISTER_RECORD(InviteBoardPlayer);
REGISTER_RECORD(InviteBoardResponse);
REGISTER_RECORD(UpdatePartyGameModeRequest);
REGISTER_RECORD(UpdatePartyGameModeBroadcast);
REGISTER_RECORD(CreateRoomRequest);
REGISTER_RECORD(FindMatchRequest);
REGISTER_RECORD(MatchFoundResponse);
REGISTER_RECORD(MatchFoundBroadcast);
REGISTER_RECORD(CancelFindMatchRequest);
REGISTER_RECORD(CancelFindMatchResponse);
REGISTER_RECORD(CancelFindMatchBroadcast);
REGISTER_RECORD(StartGameBroadcast);

}  // namespace net
