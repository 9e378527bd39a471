#pragma once

#include <cstdint>
#include <string>

#include "framework/cache/ZarnBaseLocalCache.h"

namespace data {

// The battle server of a match that the player has not finished: the way back into it.
class VornSessionLocalCache : public framework::ZarnLocalCacheOf<VornSessionLocalCache> {
 public:
  static constexpr const char* Key = "SESSION_ACCOUNT";
  struct SerializableData {
    std::string SessionIp;  // empty: there is no such match
    uint16_t SessionPort = 0;
    FIELDS(SessionIp, SessionPort)
  };
  SerializableData Data;
};

}  // namespace data
