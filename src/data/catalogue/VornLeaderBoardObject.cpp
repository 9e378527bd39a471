/*
 * Registers the asset class for rank tiers under its full type name.
 */
#include "data/catalogue/VornLeaderBoardObject.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornLeaderBoardObject, "Zarn.Vorn.Actor.VornLeaderBoardObject");

}  // namespace data
