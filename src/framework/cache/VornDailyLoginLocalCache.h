#pragma once

#include <string>
#include <vector>

#include "engine/reflect/OrderedMap.h"
#include "framework/cache/ZarnBaseLocalCache.h"

namespace framework {

// Stores the day on which each user of this device last looked at the daily rewards.
class VornDailyLoginLocalCache : public ZarnLocalCacheOf<VornDailyLoginLocalCache> {
 public:
  static constexpr const char* Key = "DAILYLOGIN";
  struct SerializableData {
    std::string CurrentDate;
    engine::OrderedMap<int32_t, std::string> DateTimeDict;
    FIELDS(CurrentDate, DateTimeDict)
  };
  SerializableData Data;

  void SetCurrentDate(int32_t userId, const std::string& date);
  void Clear();
};

// Items that the player has not looked at yet.
class VornNewItemsLocalCache : public ZarnLocalCacheOf<VornNewItemsLocalCache> {
 public:
  static constexpr const char* Key = "NEWITEMS";
  struct SerializableData {
    std::vector<int32_t> NewItems;
    FIELDS(NewItems)
  };
  SerializableData Data;
};

}  // namespace framework
