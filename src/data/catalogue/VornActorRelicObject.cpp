/*
 * Registers the asset class for relics under its full type name.
 */
#include "data/catalogue/VornActorRelicObject.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornActorRelicObject, "Zarn.Vorn.Actor.VornActorRelicObject");

}  // namespace data
