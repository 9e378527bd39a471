#pragma once

#include "data/cache/VornUserCache.h"
#include "engine/core/Time.h"
#include "engine/text/DateTime.h"

namespace data {

// The server's time in Unix seconds. It is calculated from the difference found at login, so it is
// right even if the device's clock is wrong. Use it for everything that the server has dated.
inline int64_t ServerTime() {
  return engine::Time::UnixSeconds() - UserCache()->ServerTimeOffset;
}

// A moment in the time zone of the device. Every date and hour that players read comes from here.
inline engine::DateTime LocalTime(int64_t unixSeconds) {
  return engine::DateTime::FromUnixSeconds(unixSeconds).ToLocal();
}

inline engine::DateTime LocalServerTime() {
  return LocalTime(ServerTime());
}

}  // namespace data
