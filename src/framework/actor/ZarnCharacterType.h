#pragma once

#include "engine/reflect/Enum.h"

namespace framework {

// What an actor is to the local player.
ENUM(ZarnCharacterType, int32_t, Self, Ally, Enemy, None);

}  // namespace framework
