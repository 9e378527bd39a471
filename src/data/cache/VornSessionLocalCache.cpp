/*
 * Registers the unfinished match's cache and its stored data with the reflection system.
 */
#include "data/cache/VornSessionLocalCache.h"

#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornSessionLocalCache::SerializableData, "Zarn.Vorn.Cache.SessionData");
REGISTER_CLASS(VornSessionLocalCache, "Zarn.Vorn.Cache.VornSessionLocalCache");

}  // namespace data
