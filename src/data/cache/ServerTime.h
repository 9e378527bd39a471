#pragma once

#include "data/cache/VornUserCache.h"
#include "engine/core/Time.h"

namespace data {

// The server's time in Unix seconds. It is calculated from the difference found at login, so it is
// right even if the device's clock is wrong.
inline int64_t ServerTime() {
  return engine::Time::UnixSeconds() - UserCache()->ServerTimeOffset;
}

}  // namespace data
