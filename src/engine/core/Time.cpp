/*
 * Adds the unscaled frame time to the start time, so SetScale does not change the date.
 */
#include "engine/core/Time.h"

#include <ctime>

#include "engine/core/Application.h"

namespace engine {

Time& Time::Current() {
  return Application::Current().m_Time;
}

int64_t Time::UnixMilliseconds() {
  const Time& time = Current();
  return time.m_StartMilliseconds + int64_t(time.m_UnscaledNow * 1000.0);
}

int Time::LocalOffsetMinutes() {
  const std::time_t now = std::time_t(UnixSeconds());
  std::tm local{};
  localtime_r(&now, &local);
  // tm_gmtoff is in seconds: 3600 gives 60.
  return int(local.tm_gmtoff / 60);
}

}  // namespace engine
