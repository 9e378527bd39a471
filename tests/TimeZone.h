#pragma once

#include <cstdlib>
#include <ctime>
#include <optional>
#include <string>

// The device is in this time zone while the object exists: TimeZone here("ICT-7").
class TimeZone {
 public:
  explicit TimeZone(const char* zone) {
    if (const char* before = std::getenv("TZ")) m_Before = before;
    Set(zone);
  }
  ~TimeZone() { Set(m_Before ? m_Before->c_str() : nullptr); }
  TimeZone(const TimeZone&) = delete;

 private:
  static void Set(const char* zone) {
    zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
    tzset();
  }

  std::optional<std::string> m_Before;
};
