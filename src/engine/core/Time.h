#pragma once

#include <cstdint>

namespace engine {

// The application's clock. Time is handed in with each frame, never read: an hour of match can run
// in seconds. Inside a fixed step, Delta() is the fixed step.
class Time {
 public:
  static constexpr double FixedSeconds = 0.02;

  static float Delta() { return float(Current().m_Delta); }
  static float UnscaledDelta() { return float(Current().m_UnscaledDelta); }
  static float FixedDelta() { return float(FixedSeconds); }
  static double Now() { return Current().m_Now; }  // scaled seconds since start
  static double UnscaledNow() { return Current().m_UnscaledNow; }
  static int64_t Frame() { return Current().m_Frame; }
  static float Scale() { return float(Current().m_Scale); }
  static void SetScale(float scale) { Current().m_Scale = scale > 0 ? scale : 0; }
  // The wall clock in milliseconds since 1970, moving with the frames.
  static int64_t UnixMilliseconds();
  static int64_t UnixSeconds() { return UnixMilliseconds() / 1000; }
  // Minutes that local time is ahead of UTC.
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
