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
  Data = {};
  Save();
}

void VornDailyLoginLocalCache::Save() {
  SavePref("DAILYLOGIN", Data);
}
bool VornDailyLoginLocalCache::Load() {
  return LoadPref("DAILYLOGIN", Data);
}

void VornNewItemsLocalCache::Save() {
  SavePref("NEWITEMS", Data);
}
bool VornNewItemsLocalCache::Load() {
  return LoadPref("NEWITEMS", Data);
}

}  // namespace framework
