/*
 * Registers the game mode, which other records hold by shared handle.
 */
#include "net/protocol/lobby/GameMode.h"

#include "engine/reflect/Describe.h"

namespace net {

REGISTER_RECORD(GameMode);

}  // namespace net
