/*
 * Keeps a date for each user id and saves right after a change, so the stored copy matches the one
 * in memory.
 */
#include "framework/cache/VornDailyLoginLocalCache.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(VornDailyLoginLocalCache::SerializableData, "Zarn.Vorn.Cache.DailyLoginData");
REGISTER_CLASS(VornDailyLoginLocalCache, "Zarn.Vorn.Cache.VornDailyLoginLocalCache");
REGISTER_CLASS(VornNewItemsLocalCache::SerializableData, "Zarn.Vorn.Cache.NewItemsData");
REGISTER_CLASS(VornNewItemsLocalCache, "Zarn.Vorn.Cache.VornNewItemsLocalCache");

void VornDailyLoginLocalCache::SetCurrentDate(int32_t userId, const std::string& date) {
  Data.DateTimeDict.Set(userId, date);
  Save();
}

void VornDailyLoginLocalCache::Clear() {
  SetDefault();
  // Without this, the old dates would remain in the stored copy.
  Save();
}

}  // namespace framework
