#include "boot/login/VornSessionLocalCache.h"

#include "engine/reflect/Describe.h"

namespace boot {

REGISTER_CLASS(VornSessionLocalCache::SerializableData, "Zarn.Vorn.Cache.SessionData");
REGISTER_CLASS(VornSessionLocalCache, "Zarn.Vorn.Cache.VornSessionLocalCache");

void VornSessionLocalCache::Save() {
  SavePref("SESSION_ACCOUNT", Data);
}
bool VornSessionLocalCache::Load() {
  return LoadPref("SESSION_ACCOUNT", Data);
}

}  // namespace boot
