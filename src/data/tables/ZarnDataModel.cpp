/*
 * Registers the base class of table rows under its full name.
 */
#include "data/tables/ZarnDataModel.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(ZarnDataModel, "Zarn.Core.Database.ZarnDataModel");

}  // namespace data
