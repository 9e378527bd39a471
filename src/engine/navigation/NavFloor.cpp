/*
 * Makes the floor component known to the reflection by its name.
 */
#include "engine/navigation/NavFloor.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(NavFloor, "Engine.NavFloor");

}  // namespace engine
