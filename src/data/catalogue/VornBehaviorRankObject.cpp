/*
 * Registers the asset class for rank badges under its full type name.
 */
#include "data/catalogue/VornBehaviorRankObject.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornBehaviorRankObject, "Zarn.Vorn.Layer.BehaviorRating.VornBehaviorRankObject");

}  // namespace data
