#pragma once

#include <compare>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A date and time of day in milliseconds, from the year 1 to 9999. It has no time zone: the code
// that creates it decides whether it is UTC or local time.
class DateTime {
 public:
  // The earliest possible date, which means "no date".
  constexpr DateTime() = default;
  // None if there is no such date or time.
  static std::optional<DateTime> FromCalendar(int year, int month, int day, int hour = 0,
                                              int minute = 0, int second = 0, int millisecond = 0);
  // In UTC.
  static DateTime FromUnixSeconds(int64_t seconds);
  static DateTime FromUnixMilliseconds(int64_t milliseconds);

  // Parses ISO 8601 and "yyyy-MM-dd HH:mm:ss", also without the last parts. A time with an offset
  // is converted to UTC.
  static std::optional<DateTime> TryParse(std::string_view text);
  // The text must match the pattern exactly. See ToText.
  static std::optional<DateTime> TryParseExact(std::string_view text, std::string_view pattern);

  // A pattern contains repeated letters: d, dd, ddd, dddd; M to MMMM; yy, yyyy; H, HH; h, hh with
  // tt; m, mm; s, ss; f to fff. Text in 'quotes' and all other characters are copied. "d" alone is
  // the short date.
  std::string ToText(std::string_view pattern = "yyyy-MM-dd HH:mm:ss") const;

  int64_t ToUnixSeconds() const;
  // Convert from UTC to the time zone of this device, and back.
  DateTime ToLocal() const;
  DateTime ToUtc() const;

  int Year() const;
  int Month() const;
  int Day() const;
  // 0 is Sunday.
  int DayOfWeek() const;
  int Hour() const;
  int Minute() const;
  int Second() const;
  int Millisecond() const;

  DateTime AddDays(int64_t days) const;
  DateTime AddSeconds(int64_t seconds) const;
  DateTime AddMilliseconds(int64_t milliseconds) const;
  int64_t MillisecondsSince(const DateTime& earlier) const;
  double SecondsSince(const DateTime& earlier) const;

  constexpr auto operator<=>(const DateTime&) const = default;

 private:
  explicit DateTime(int64_t milliseconds);

  // Since the beginning of the year 1.
  int64_t m_Milliseconds = 0;
};

}  // namespace engine
