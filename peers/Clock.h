#pragma once

#include "engine/core/Application.h"
#include "engine/core/Time.h"

namespace peer {

// The servers' date: the device's, moved on by as many days as somebody has asked for. Days begin
// at the device's midnight.
class Clock {
 public:
  static constexpr int64_t SecondsPerDay = 24 * 60 * 60;

  static int64_t Now() {  // Unix seconds
    return engine::Time::UnixSeconds() + engine::Local<Clock>().m_Days * SecondsPerDay;
  }
  // Counts the days, so tomorrow is one more.
  static int64_t Today() { return (Now() + LocalOffset()) / SecondsPerDay; }
  static int64_t StartOf(int64_t day) { return day * SecondsPerDay - LocalOffset(); }

  static void MoveOn(int days) { engine::Local<Clock>().m_Days += days; }

 private:
  static int64_t LocalOffset() { return 60LL * engine::Time::LocalOffsetMinutes(); }

  int64_t m_Days = 0;
};

}  // namespace peer
