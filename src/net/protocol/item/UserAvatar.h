/*
 * Describes which avatar, border and title a player has chosen, and single items of those three
 * types.
 */
#pragma once

#include "net/transport/Message.h"

namespace net {

struct UserAvatar : ZarnIUdpRakNetMessage {
  int32_t AvatarId = 0;
  int32_t AvatarBorderId = 0;
  int32_t TitleId = 0;
  FIELDS(AvatarId, AvatarBorderId, TitleId)
};

ENUM(AvatarItemType, int32_t, Avatar, Border, Title);

struct UserAvatarItem : ZarnIUdpRakNetMessage {
  int32_t Id = 0;
  AvatarItemType Type = AvatarItemType::Avatar;
  // Type is listed with Wire::Name, unlike the plain Id.
  FIELDS(Id, AS(Wire::Name, Type))
};

}  // namespace net
