/*
 * Registers the asset class for capsule machines under its full type name.
 */
#include "data/catalogue/VornGachaObject.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornGachaObject, "Zarn.Vorn.Gacha.VornGachaObject");

}  // namespace data
