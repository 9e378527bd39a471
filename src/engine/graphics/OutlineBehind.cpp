/*
 * Registers the component under its name, "Engine.OutlineBehind".
 */
#include "engine/graphics/OutlineBehind.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(OutlineBehind, "Engine.OutlineBehind");

}  // namespace engine
