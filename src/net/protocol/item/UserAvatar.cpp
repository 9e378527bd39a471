/*
 * Registers the avatar selection and the avatar item record.
 */
#include "net/protocol/item/UserAvatar.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserAvatar);
REGISTER_RECORD(UserAvatarItem);

}  // namespace net
