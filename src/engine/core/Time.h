#pragma once

#include <cstdint>

namespace engine {

// The application's clock. The time of each frame is passed in and never read from the system, so a
// test can run an hour of a match in seconds. Within a fixed step, Delta() is the length of that
// step.
class Time {
 public:
  static constexpr double FixedSeconds = 0.02;

  static float Delta() { return float(Current().m_Delta); }
  static float UnscaledDelta() { return float(Current().m_UnscaledDelta); }
  static float FixedDelta() { return float(FixedSeconds); }
  // Seconds since the start, multiplied by the time scale.
  static double Now() { return Current().m_Now; }
  static double UnscaledNow() { return Current().m_UnscaledNow; }
  static int64_t Frame() { return Current().m_Frame; }
  static float Scale() { return float(Current().m_Scale); }
  static void SetScale(float scale) { Current().m_Scale = scale > 0 ? scale : 0; }
  // The date and time in milliseconds since 1970. It changes only from frame to frame, and goes on
  // evenly if somebody sets the device's clock.
  static int64_t UnixMilliseconds();
  static int64_t UnixSeconds() { return UnixMilliseconds() / 1000; }
  // The difference between local time and UTC in minutes; positive in the east.
  static int LocalOffsetMinutes();

  static Time& Current();

  void SetStart(int64_t unixMilliseconds) { m_StartMilliseconds = unixMilliseconds; }

 private:
  friend class Application;

  double m_Delta = 0;
  double m_UnscaledDelta = 0;
  double m_Now = 0;
  double m_UnscaledNow = 0;
  double m_Scale = 1;
  double m_FixedDebt = 0;
  int64_t m_Frame = 0;
  int64_t m_StartMilliseconds = 0;
};

}  // namespace engine
