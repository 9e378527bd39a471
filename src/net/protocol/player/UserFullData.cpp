/*
 * Registers UserFullData, the record of a player in the hall.
 */
#include "net/protocol/player/UserFullData.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(UserFullData);

}  // namespace net
