#pragma once

#include "engine/core/Application.h"
#include "engine/core/Time.h"

namespace peer {

// The date of the servers. It is the device's date, plus the days by which somebody has moved it. A
// day begins at midnight, device time.
class Clock {
 public:
  static constexpr int64_t SecondsPerDay = 24 * 60 * 60;

  static int64_t Now() {  // Unix seconds
    return engine::Time::UnixSeconds() + engine::Local<Clock>().m_Days * SecondsPerDay;
  }
  // Today as the number of a day. Tomorrow's number is one higher.
  static int64_t Today() { return (Now() + LocalOffset()) / SecondsPerDay; }
  static int64_t StartOf(int64_t day) { return day * SecondsPerDay - LocalOffset(); }

  static void MoveOn(int days) { engine::Local<Clock>().m_Days += days; }

 private:
  static int64_t LocalOffset() { return 60LL * engine::Time::LocalOffsetMinutes(); }

  int64_t m_Days = 0;
};

}  // namespace peer
