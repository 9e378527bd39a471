#pragma once

#include "data/cache/VornUserCache.h"
#include "engine/core/Time.h"

namespace data {

// The time in Unix seconds as the server told it at the login, whatever the device's clock says.
inline int64_t ServerTime() {
  return engine::Time::UnixSeconds() - UserCache()->ServerTimeOffset;
}

}  // namespace data
