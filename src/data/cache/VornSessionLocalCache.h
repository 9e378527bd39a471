#pragma once

#include <cstdint>
#include <string>

#include "framework/cache/ZarnBaseLocalCache.h"

namespace data {

// The start of a match that the player has not finished, as the lobby has announced it. The address
// contains the key to the player's place.
class VornSessionLocalCache : public framework::ZarnLocalCacheOf<VornSessionLocalCache> {
 public:
  static constexpr const char* Key = "SESSION_ACCOUNT";
  struct SerializableData {
    std::string SessionIp;  // empty if there is no such match
    uint16_t SessionPort = 0;
    bool IsObserver = false;
    FIELDS(SessionIp, SessionPort, IsObserver)
  };
  SerializableData Data;

 protected:
  bool IsSecret() const override { return true; }
};

}  // namespace data
