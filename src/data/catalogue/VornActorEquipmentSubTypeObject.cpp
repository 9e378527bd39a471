/*
 * Registers the asset class with the equipment icons under its full type name.
 */
#include "data/catalogue/VornActorEquipmentSubTypeObject.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornActorEquipmentSubTypeObject, "Zarn.Vorn.Actor.VornActorEquipmentSubTypeObject");

}  // namespace data
