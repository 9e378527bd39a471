/*
 * Registers the messages of a custom room, from creating, joining and readying to the start and
 * the end of the room. There is one line for each record in the header, including those with an
 * empty field list, since a message without fields is still a message of its own.
 */
#include "net/protocol/lobby/CustomRoomRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(CreateCustomRoomRequest);
REGISTER_RECORD(CreateCustomRoomResponse);
REGISTER_RECORD(CreateCustomRoomBroadcast);
REGISTER_RECORD(JoinCustomRoomRequest);
REGISTER_RECORD(JoinCustomRoomResponse);
REGISTER_RECORD(JoinCustomRoomBroadcast);
REGISTER_RECORD(UpdatePartyCustomRoomBroadcast);
REGISTER_RECORD(ExitCustomRoomRequest);
REGISTER_RECORD(ExitCustomRoomBroadcast);
REGISTER_RECORD(ReadyCustomRoomRequest);
REGISTER_RECORD(ReadyCustomRoomBroadcast);
REGISTER_RECORD(UnReadyCustomRoomRequest);
REGISTER_RECORD(UnReadyCustomRoomBroadcast);
REGISTER_RECORD(KickCustomRoomRequest);
REGISTER_RECORD(KickCustomRoomBroadcast);
REGISTER_RECORD(StartCustomRoomRequest);
REGISTER_RECORD(FindCustomRoomResponse);
REGISTER_RECORD(FindCustomRoomBroadcast);
REGISTER_RECORD(StartCustomRoomBroadcast);
REGISTER_RECORD(DestroyCustomRoomRequest);
REGISTER_RECORD(DestroyCustomRoomBroadcast);

}  // namespace net
