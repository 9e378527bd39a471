/*
 * Registers the messages for entering and leaving the hall, profiles, invitations and the
 * mini-game. CreateRoomResponse is here as well, while its request is registered with the room
 * records.
 */
#include "net/protocol/lobby/LobbyRecords.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(JoinLobbyRequest);
REGISTER_RECORD(JoinLobbyResponse);
REGISTER_RECORD(JoinLobbyBroadcast);
REGISTER_RECORD(LeaveLobbyBroadcast);
REGISTER_RECORD(DisconnectRequest);
REGISTER_RECORD(GetUserProfileRequest);
REGISTER_RECORD(UserInviteBroadcast);
REGISTER_RECORD(MiniGameReportRequest);
REGISTER_RECORD(MiniGameReportReponse);
REGISTER_RECORD(CreateRoomResponse);

}  // namespace net
