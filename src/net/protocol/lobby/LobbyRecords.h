#pragma once

#include <string>

#include "engine/text/DateTime.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/lobby/ChannelRecords.h"
#include "net/protocol/lobby/GameMode.h"
#include "net/protocol/player/UserData.h"
#include "net/protocol/player/UserDetail.h"
#include "net/protocol/player/UserFullData.h"
#include "net/protocol/progression/AchievementRecords.h"

namespace net {

struct JoinLobbyRequest : ZarnIUdpRakNetMessage {
  std::string Name;
  FIELDS(Name)

  JoinLobbyRequest() = default;
  explicit JoinLobbyRequest(std::string name) : Name(std::move(name)) {}
};

// The joining player, the other players in the hall, the quests, and the hall channel.
struct JoinLobbyResponse : EmptyResponse {
  Shared<UserFullData> FullData;
  List<Shared<UserFullData>> AnotherFullData;
  List<Shared<UserAchievement>> UserAchievements;
  engine::DateTime DailyAchievementResetTime;
  int32_t ChangeQuestAmount = 0;
  Shared<net::ChannelInfo> ChannelInfo;
  FIELDS(BASE(EmptyResponse), FullData, AnotherFullData, UserAchievements,
         AS(Wire::Seconds, DailyAchievementResetTime), ChangeQuestAmount, ChannelInfo)
};

struct JoinLobbyBroadcast : ZarnIUdpRakNetMessage {
  Shared<UserFullData> FullData;
  FIELDS(FullData)
};

struct LeaveLobbyBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)

  LeaveLobbyBroadcast() = default;
  explicit LeaveLobbyBroadcast(int32_t userId) : UserId(userId) {}
};

// The server will close the connection. The message is a text key.
struct DisconnectRequest : ZarnIUdpRakNetMessage {
  std::string DisconnectMessage;
  FIELDS(DisconnectMessage)
};

struct GetUserProfileRequest : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  FIELDS(UserId)
};

// An invitation to a party: who invites, the mode, and the size of the party.
struct UserInviteBroadcast : ZarnIUdpRakNetMessage {
  Shared<UserLiteData> Data;
  Shared<GameMode> Mode;
  uint8_t NumberPartyMember = 0;
  FIELDS(Data, Mode, NumberPartyMember)

  UserInviteBroadcast() = default;
  UserInviteBroadcast(int32_t, Shared<UserLiteData> detail) : Data(std::move(detail)) {}
};

// The score of the mini-game.
struct MiniGameReportRequest : ZarnIUdpRakNetMessage {
  std::string Token;
  int32_t Score = 0;
  FIELDS(AS(Wire::Secret, Token), Score)
};

// The misspelt name is used throughout the protocol.
struct MiniGameReportReponse : ZarnIUdpRakNetMessage {
  FIELDS()
};

struct CreateRoomResponse : EmptyResponse {
  Shared<UserData> Data;
  int32_t RoomId = 0;
  Shared<net::GameMode> GameMode;
  FIELDS(BASE(EmptyResponse), Data, RoomId, GameMode)

  CreateRoomResponse() = default;
  CreateRoomResponse(Shared<UserData> userDetailData, int32_t roomId,
                     Shared<net::GameMode> gameMode, bool success, Shared<Error> errorData)
      : EmptyResponse(success, std::move(errorData)),
        Data(std::move(userDetailData)),
        RoomId(roomId),
        GameMode(std::move(gameMode)) {}
};

}  // namespace net
