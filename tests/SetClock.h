#pragma once

#include <string>

#include "engine/core/Time.h"
#include "engine/text/DateTime.h"

// Sets the date of the current application, in the device's time zone.
inline void SetClock(const std::string& text) {
  const int64_t wanted = engine::DateTime::TryParse(text)->ToUtc().ToUnixSeconds();
  engine::Time::Current().SetStart(int64_t(1000 * (wanted - engine::Time::UnscaledNow())));
}

// Today's noon, so that no day ends in the middle of a test.
inline void SetClockToNoon() {
  SetClock(engine::DateTime::FromUnixSeconds(engine::Time::UnixSeconds())
               .ToLocal()
               .ToText("yyyy-MM-dd 12:00:00"));
}
