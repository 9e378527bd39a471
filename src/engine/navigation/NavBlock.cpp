/*
 * Makes the block component known to the reflection by its name.
 */
#include "engine/navigation/NavBlock.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(NavBlock, "Engine.NavBlock");

}  // namespace engine
