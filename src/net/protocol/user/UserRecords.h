#pragma once

#include <string>

#include "net/protocol/appearance/UserSkill.h"
#include "net/protocol/base/BaseRecords.h"
#include "net/protocol/item/UserDaily.h"
#include "net/protocol/item/UserInventory.h"
#include "net/protocol/player/Currency.h"

namespace net {

// The look and name chosen for a new character.
struct CreateCharacterRequest : ZarnIUdpRakNetMessage {
  int32_t HairStyleId = 0;
  int32_t HairColorId = 0;
  int32_t GenderId = 0;
  std::string Name;
  FIELDS(HairStyleId, HairColorId, GenderId, Name)
};

struct CreateCharacterResponse : EmptyResponse {
  FIELDS(BASE(EmptyResponse))
};

// Claims a day of a calendar, a bonus, or a missed day.
struct ClaimDailyRewardRequest : ZarnIUdpRakNetMessage {
  int32_t DailyId = 0;
  bool IsBonus = false;
  bool IsRetro = false;
  int32_t ClaimId = 0;
  FIELDS(DailyId, IsBonus, IsRetro, ClaimId)
};

// The changed inventory and the new amounts of money.
struct ClaimDailyRewardResponse : EmptyResponse {
  Shared<net::UserInventory> UserInventory;
  List<Shared<Currency>> Currencys;
  FIELDS(BASE(EmptyResponse), UserInventory, Currencys)
};

struct UserGetDailyLoginResponse : EmptyResponse {
  List<Shared<UserDaily>> DailyList;
  FIELDS(BASE(EmptyResponse), DailyList)
};

// A skill tree with the player's changes. The answer contains the accepted tree.
struct UserLearnSkillRequest : ZarnIUdpRakNetMessage {
  Shared<net::UserSkill> UserSkill;
  FIELDS(UserSkill)
};

struct UserLearnSkillResponse : EmptyResponse {
  Shared<net::UserSkill> UserSkill;
  FIELDS(BASE(EmptyResponse), UserSkill)
};

// Resets the skills of a department. The item is used up.
struct UserResetSkillRequest : ZarnIUdpRakNetMessage {
  uint8_t DepartmentId = 0;
  int32_t UserItemId = 0;
  FIELDS(DepartmentId, UserItemId)
};

struct UserResetSkillResponse : EmptyResponse {
  Shared<net::UserSkill> UserSkill;
  Shared<net::UserInventory> UserInventory;
  FIELDS(BASE(EmptyResponse), UserSkill, UserInventory)
};

// The new state of another player in the hall.
struct GameStateUpdateBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  uint8_t UserState = 0;
  FIELDS(UserId, UserState)
};

// The codes of the buttons to mark: 12 mail, 10 assignment, 9 friend request.
struct NotificationBroadcast : ZarnIUdpRakNetMessage {
  List<uint8_t> NotificationList;
  FIELDS(NotificationList)
};

struct ChangeUserStateBroadcast : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  int16_t RoomId = 0;
  uint8_t Stage = 0;
  FIELDS(UserId, RoomId, Stage)

  ChangeUserStateBroadcast() = default;
  ChangeUserStateBroadcast(int32_t userId, int16_t roomId, uint8_t stage)
      : UserId(userId), RoomId(roomId), Stage(stage) {}
};

struct ChangeUserStateResponse : EmptyResponse {
  uint8_t State = 0;
  FIELDS(BASE(EmptyResponse), State)

  ChangeUserStateResponse() = default;
  ChangeUserStateResponse(uint8_t state, bool success, Shared<Error> errorData)
      : EmptyResponse(success, std::move(errorData)), State(state) {}
};

}  // namespace net
