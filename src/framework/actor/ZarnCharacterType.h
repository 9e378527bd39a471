#pragma once

#include "engine/reflect/Enum.h"

namespace framework {

// The relation of an actor to the local player.
ENUM(ZarnCharacterType, int32_t, Self, Ally, Enemy, None);

}  // namespace framework
