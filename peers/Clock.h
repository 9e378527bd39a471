#pragma once

#include "engine/core/Application.h"
#include "engine/core/Time.h"
#include "engine/text/DateTime.h"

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
  static engine::DateTime DateOf(int64_t day) {
    return engine::DateTime::FromUnixSeconds(day * SecondsPerDay);
  }
  // Returns the number of the period in which the day lies, if each one has this many days. Weeks
  // begin on Monday.
  static int64_t PeriodOf(int64_t day, int64_t days) { return (day + DaysToMonday) / days; }
  static int64_t FirstDayOf(int64_t period, int64_t days) { return period * days - DaysToMonday; }

  static void MoveOn(int days) { engine::Local<Clock>().m_Days += days; }

 private:
  static constexpr int64_t DaysToMonday = 3;  // 1 January 1970 was a Thursday

  static int64_t LocalOffset() { return 60LL * engine::Time::LocalOffsetMinutes(); }

  int64_t m_Days = 0;
};

}  // namespace peer
