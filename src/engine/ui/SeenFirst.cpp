/*
 * Registers the marker component SeenFirst under its name in the engine.
 */
#include "engine/ui/SeenFirst.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(SeenFirst, "Engine.SeenFirst");

}  // namespace engine
