/*
 * Registers the data model class under its Core database name.
 */
#include "boot/tables/ZarnDataModel.h"

#include "engine/reflect/Describe.h"

namespace boot {

REGISTER_CLASS(ZarnDataModel, "Zarn.Core.Database.ZarnDataModel");

}  // namespace boot
