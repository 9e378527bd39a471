/*
 * Registers the session cache and its nested data record for reflection by name.
 */
#include "boot/login/VornSessionLocalCache.h"

#include "engine/reflect/Describe.h"

namespace boot {

REGISTER_CLASS(VornSessionLocalCache::SerializableData, "Zarn.Vorn.Cache.SessionData");
REGISTER_CLASS(VornSessionLocalCache, "Zarn.Vorn.Cache.VornSessionLocalCache");

}  // namespace boot
