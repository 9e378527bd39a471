#pragma once

#include <string>

#include "net/transport/Message.h"

namespace net {

// The identity of a player in a match.
struct UserDetail : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  std::string UserName;
  uint8_t GenderId = 1;
  int32_t MemberOrder = 0;  // position in the party, starting with 1
  std::string AvatarUrl;
  int32_t Level = 0;
  int32_t RankFrame = 0;
  FIELDS(UserId, UserName, GenderId, MemberOrder, AvatarUrl, Level, RankFrame)
  uint8_t UserState = 0;

  // Copies only the members that are sent, and not the state.
  void Copy(const UserDetail& target);
};

// The player who has sent an invitation.
struct UserLiteData : ZarnIUdpRakNetMessage {
  int32_t UserId = 0;
  std::string UserName;
  std::string AvatarUrl;
  uint8_t Gender = 0;
  int32_t Level = 0;
  int32_t GuildId = 0;
  int32_t RankId = 0;
  int32_t MMR = 0;
  bool IsFriend = false;
  FIELDS(UserId, UserName, AvatarUrl, Gender, Level, GuildId, RankId, MMR, IsFriend)

  void Copy(const UserDetail& target);
};

}  // namespace net
