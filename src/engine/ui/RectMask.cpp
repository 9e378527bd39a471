/*
 * Registers the mask, whose whole behaviour is in the header.
 */
#include "engine/ui/RectMask.h"

#include "engine/reflect/Describe.h"

namespace engine {

REGISTER_CLASS(RectMask, "Engine.RectMask");

}  // namespace engine
