#include "framework/cache/ZarnBaseLocalCache.h"

#include "engine/core/Log.h"
#include "engine/device/Preferences.h"
#include "engine/device/ProtectedStore.h"

namespace framework {

using engine::Preferences;
using engine::ProtectedStore;

bool ZarnBaseLocalCache::HasKey(const std::string& key) const {
  return IsSecret() ? ProtectedStore::Current().Has(key) : Preferences::Current().Has(key);
}

std::string ZarnBaseLocalCache::Stored(const std::string& key) const {
  return IsSecret() ? ProtectedStore::Current().Get(key) : Preferences::Current().Get(key);
}

void ZarnBaseLocalCache::Store(const std::string& key, const std::string& text) const {
  if (IsSecret()) {
    ProtectedStore::Current().Set(key, text);
    ProtectedStore::Current().Save();
  } else {
    Preferences::Current().Set(key, text);
    if (!Preferences::Current().Save()) engine::LogWarning("cannot keep " + key + " on this disk");
  }
}

void ZarnBaseLocalCache::ReportDamage(const std::string& key, const std::string& why) {
  engine::LogWarning("the stored " + key + " starts afresh: " + why);
}

}  // namespace framework
