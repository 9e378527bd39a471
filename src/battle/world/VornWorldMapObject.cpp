/*
 * Registers the map asset class under its dotted, fully qualified name.
 */
#include "battle/world/VornWorldMapObject.h"

#include "engine/reflect/Describe.h"

namespace battle {

REGISTER_CLASS(VornWorldMapObject, "Zarn.Vorn.Map.VornWorldMapObject");

}  // namespace battle
