/*
 * Registers the two short identity records and defines how each takes over the data of a
 * UserDetail.
 */
#include "net/protocol/player/UserDetail.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserDetail);
REGISTER_RECORD(UserLiteData);

void UserDetail::Copy(const UserDetail& target) {
  // Kept aside because the whole-record assignment would replace it.
  const uint8_t state = UserState;
  *this = target;
  UserState = state;
}

void UserLiteData::Copy(const UserDetail& target) {
  // Guild, rank, MMR and friendship are left as they were.
  UserId = target.UserId;
  UserName = target.UserName;
  AvatarUrl = target.AvatarUrl;
  Gender = target.GenderId;
  Level = target.Level;
}

}  // namespace net
