/*
 * Stores a moment as milliseconds since the start of the year 1 and derives calendar fields, text
 * and Unix time from that one number. Calendar input passes the range checks of FromCalendar and
 * becomes a day count in DaysBefore; ToCalendar reverses this for output. The private constructor
 * clamps its argument, and the Add methods also clamp the amount first, so that sums neither
 * overflow nor leave the years 1 to 9999. Parsing consumes the text from its front through Reader,
 * while exact parsing and output take the same patterns apart, part by part.
 */
#include "engine/text/DateTime.h"

#include <algorithm>
#include <array>
#include <ctime>

#include "engine/text/PatternPart.h"
#include "engine/text/Strings.h"

namespace engine {

namespace {

constexpr int64_t SecondMs = 1000;
constexpr int64_t DayMs = 86400 * SecondMs;
// 719162 days lie between 1 January of the year 1 and 1 January 1970, and 3652059 days fill the
// years 1 to 9999, so EndMs is the first millisecond out of range.
constexpr int64_t UnixEpochMs = 719162 * DayMs;
constexpr int64_t EndMs = 3652059 * DayMs;

constexpr std::array<std::string_view, 12> MonthNames{
    "January", "February", "March",     "April",   "May",      "June",
    "July",    "August",   "September", "October", "November", "December"};
constexpr std::array<std::string_view, 7> DayNames{"Sunday",   "Monday", "Tuesday", "Wednesday",
                                                   "Thursday", "Friday", "Saturday"};

bool IsLeapYear(int year) {
  return year % 4 == 0 && (year % 100 != 0 || year % 400 == 0);
}

int DaysInMonth(int year, int month) {
  constexpr std::array<int, 12> Days{31, 28, 31, 30, 31, 30, 31, 31, 30, 31, 30, 31};
  return month == 2 && IsLeapYear(year) ? 29 : Days[month - 1];
}

// Here, years start in March, so that the leap day is the last one.
int64_t DaysBefore(int year, int month, int day) {
  const int years = month > 2 ? year : year - 1;
  const int months = month > 2 ? month - 3 : month + 9;
  // (months * 153 + 2) / 5 counts the days before a month when March is month 0: 31 for April, 61
  // for May. Subtracting 307 makes 1 January of the year 1 day 0, as it is month 10 of the year 0:
  // 306 + 1 - 307.
  return years * 365 + years / 4 - years / 100 + years / 400 + (months * 153 + 2) / 5 + day - 307;
}

struct Calendar {
  int year;
  int month;
  int day;
};

Calendar ToCalendar(int64_t milliseconds) {
  // Adding 306 counts from 1 March of the year 0 instead. The calendar repeats every 146097 days,
  // which are 400 years.
  const int days = static_cast<int>(milliseconds / DayMs) + 306;
  const int era = days / 146097;
  const int dayOfEra = days % 146097;
  // Takes out the leap days passed so far, so that the rest can be divided by 365. The last day of
  // an era, 146096, becomes 145999 and so stays in year 399 instead of starting year 400.
  const int yearOfEra = (dayOfEra - dayOfEra / 1460 + dayOfEra / 36524 - dayOfEra / 146096) / 365;
  const int dayOfYear = dayOfEra - (yearOfEra * 365 + yearOfEra / 4 - yearOfEra / 100);
  const int months = (dayOfYear * 5 + 2) / 153;
  const int month = months < 10 ? months + 3 : months - 9;
  // January and February end a year that began in March, so their calendar year is one higher.
  return {era * 400 + yearOfEra + (month <= 2), month, dayOfYear - (months * 153 + 2) / 5 + 1};
}

// Reads parts from the start of a text.
class Reader {
 public:
  explicit Reader(std::string_view text) : m_Rest(text) {}

  bool IsAtEnd() const { return m_Rest.empty(); }

  bool Take(std::string_view text) {
    if (!m_Rest.starts_with(text)) return false;
    m_Rest.remove_prefix(text.size());
    return true;
  }

  // The digits are gone from the text even if there are too few and the result is false, so a
  // caller has to give up after a failure.
  bool TakeNumber(int& number, size_t minDigits, size_t maxDigits) {
    size_t digits = 0;
    number = 0;
    while (digits < m_Rest.size() && digits < maxDigits && IsDigit(m_Rest[digits])) {
      number = number * 10 + (m_Rest[digits++] - '0');
    }
    m_Rest.remove_prefix(digits);
    return digits >= minDigits;
  }

  // Reads the digits after a point as milliseconds. Digits after the third are ignored.
  bool TakeFraction(int& milliseconds, size_t minDigits, size_t maxDigits) {
    size_t digits = 0;
    milliseconds = 0;
    // The digits are worth 100, 10, 1 and then 0, so "5" gives 500 and "1234" gives 123.
    int worth = 100;
    while (digits < m_Rest.size() && digits < maxDigits && IsDigit(m_Rest[digits])) {
      milliseconds += (m_Rest[digits++] - '0') * worth;
      worth /= 10;
    }
    m_Rest.remove_prefix(digits);
    return digits >= minDigits;
  }

 private:
  static bool IsDigit(char c) { return c >= '0' && c <= '9'; }

  std::string_view m_Rest;
};

constexpr std::string_view PatternSymbols = "dMyHhmsft";

std::string_view ExpandPattern(std::string_view pattern) {
  return pattern == "d" ? "dd/MM/yyyy" : pattern;
}

void AppendNumber(std::string& text, int number, size_t minDigits) {
  const std::string digits = std::to_string(number);
  if (digits.size() < minDigits) text.append(minDigits - digits.size(), '0');
  text += digits;
}

void AppendName(std::string& text, std::string_view name, bool isWhole) {
  text += isWhole ? name : name.substr(0, 3);
}

}  // namespace

DateTime::DateTime(int64_t milliseconds)
    : m_Milliseconds(std::clamp<int64_t>(milliseconds, 0, EndMs - 1)) {}

std::optional<DateTime> DateTime::FromCalendar(int year, int month, int day, int hour, int minute,
                                               int second, int millisecond) {
  const auto isWithin = [](int value, int min, int max) { return value >= min && value <= max; };
  // The month is checked before the day, because DaysInMonth uses it as an index into its table.
  if (!isWithin(year, 1, 9999) || !isWithin(month, 1, 12) ||
      !isWithin(day, 1, DaysInMonth(year, month)) || !isWithin(hour, 0, 23) ||
      !isWithin(minute, 0, 59) || !isWithin(second, 0, 59) || !isWithin(millisecond, 0, 999)) {
    return std::nullopt;
  }
  const int64_t seconds = (hour * 60 + minute) * 60 + second;
  return DateTime{DaysBefore(year, month, day) * DayMs + seconds * SecondMs + millisecond};
}

DateTime DateTime::FromUnixSeconds(int64_t seconds) {
  return DateTime{UnixEpochMs}.AddSeconds(seconds);
}

DateTime DateTime::FromUnixMilliseconds(int64_t milliseconds) {
  return DateTime{UnixEpochMs}.AddMilliseconds(milliseconds);
}

std::optional<DateTime> DateTime::TryParse(std::string_view text) {
  Reader reader{Trim(text)};
  int year = 0, month = 0, day = 0, hour = 0, minute = 0, second = 0, millisecond = 0;
  const auto takeSeparator = [&] { return reader.Take("-") || reader.Take("/"); };
  if (!reader.TakeNumber(year, 4, 4) || !takeSeparator() || !reader.TakeNumber(month, 1, 2) ||
      !takeSeparator() || !reader.TakeNumber(day, 1, 2)) {
    return std::nullopt;
  }
  int offsetMinutes = 0;
  if (reader.Take("T") || reader.Take(" ")) {
    if (!reader.TakeNumber(hour, 1, 2) || !reader.Take(":") || !reader.TakeNumber(minute, 2, 2)) {
      return std::nullopt;
    }
    if (reader.Take(":") && !reader.TakeNumber(second, 2, 2)) return std::nullopt;
    if (reader.Take(".") && !reader.TakeFraction(millisecond, 1, 9)) return std::nullopt;
    const bool isWest = reader.Take("-");
    if (isWest || reader.Take("+")) {
      int hours = 0, minutes = 0;
      if (!reader.TakeNumber(hours, 2, 2)) return std::nullopt;
      // The colon is optional, so +07:00, +0700 and +07 all mean seven hours.
      reader.Take(":");
      if (!reader.IsAtEnd() && !reader.TakeNumber(minutes, 2, 2)) return std::nullopt;
      offsetMinutes = (hours * 60 + minutes) * (isWest ? -1 : 1);
    } else {
      reader.Take("Z");
    }
  }
  const auto date = FromCalendar(year, month, day, hour, minute, second, millisecond);
  if (!date || !reader.IsAtEnd()) return std::nullopt;
  // Time zones with a positive offset are ahead of UTC, so the offset is subtracted: 05:00+07:00
  // becomes 22:00 of the day before.
  return date->AddSeconds(-60 * offsetMinutes);
}

std::optional<DateTime> DateTime::TryParseExact(std::string_view text, std::string_view pattern) {
  Reader reader{text};
  // Parts that the pattern lacks keep these values, so "HH:mm" yields a time on 1 January of the
  // year 1.
  int year = 1, month = 1, day = 1, hour = 0, minute = 0, second = 0, millisecond = 0;
  bool isAfternoon = false;
  bool isHalfDay = false;
  pattern = ExpandPattern(pattern);
  while (!pattern.empty()) {
    const auto [letter, part] = PatternPart::Take(pattern, PatternSymbols);
    const size_t digits = part.size();
    // One letter accepts one or two digits, and two letters need exactly two. Longer parts fail,
    // so the names of months and days can be written by ToText but not read back.
    const auto takeTwo = [&](int& number) {
      return digits <= 2 && reader.TakeNumber(number, digits, 2);
    };
    bool isRead = false;
    switch (letter) {
      case 'y':
        isRead = reader.TakeNumber(year, digits, digits);
        // Short years count from 2000, so "24" is 2024 and "99" is 2099.
        if (digits <= 2) year += 2000;
        break;
      case 'M':
        isRead = takeTwo(month);
        break;
      case 'd':
        isRead = takeTwo(day);
        break;
      case 'H':
        isRead = takeTwo(hour);
        break;
      case 'h':
        isRead = isHalfDay = takeTwo(hour);
        break;
      case 'm':
        isRead = takeTwo(minute);
        break;
      case 's':
        isRead = takeTwo(second);
        break;
      case 'f':
        isRead = reader.TakeFraction(millisecond, digits, digits);
        break;
      case 't':
        isAfternoon = reader.Take("PM");
        isRead = isAfternoon || reader.Take("AM");
        break;
      default:
        isRead = reader.Take(part);
    }
    if (!isRead) return std::nullopt;
  }
  if (!reader.IsAtEnd()) return std::nullopt;
  // This waits for the end of the loop because tt may stand before or after the hour. 12 counts as
  // 0 before the afternoon is added: 12 AM is 0, 12 PM is 12 and 3 PM is 15. Without tt, the hour
  // counts as morning.
  if (isHalfDay) {
    if (hour < 1 || hour > 12) return std::nullopt;
    hour = hour % 12 + (isAfternoon ? 12 : 0);
  }
  return FromCalendar(year, month, day, hour, minute, second, millisecond);
}

std::string DateTime::ToText(std::string_view pattern) const {
  const auto [year, month, day] = ToCalendar(m_Milliseconds);
  std::string text;
  pattern = ExpandPattern(pattern);
  while (!pattern.empty()) {
    const auto [letter, part] = PatternPart::Take(pattern, PatternSymbols);
    const size_t length = part.size();
    switch (letter) {
      case 'y':
        AppendNumber(text, length <= 2 ? year % 100 : year, length);
        break;
      case 'M':
        if (length <= 2) {
          AppendNumber(text, month, length);
        } else {
          AppendName(text, MonthNames[month - 1], length > 3);
        }
        break;
      case 'd':
        if (length <= 2) {
          AppendNumber(text, day, length);
        } else {
          AppendName(text, DayNames[DayOfWeek()], length > 3);
        }
        break;
      case 'H':
        AppendNumber(text, Hour(), length);
        break;
      case 'h':
        // A clock with 12 hours has no 0: hour 0 becomes 12, 12 stays and 13 becomes 1.
        AppendNumber(text, (Hour() + 11) % 12 + 1, length);
        break;
      case 'm':
        AppendNumber(text, Minute(), length);
        break;
      case 's':
        AppendNumber(text, Second(), length);
        break;
      case 'f': {
        std::string fraction;
        // The milliseconds need their leading zeros before they are cut: 45 becomes "045", of
        // which "ff" keeps "04".
        AppendNumber(fraction, Millisecond(), 3);
        fraction.resize(length, '0');
        text += fraction;
        break;
      }
      case 't':
        text += std::string_view{Hour() < 12 ? "AM" : "PM"}.substr(0, length);
        break;
      default:
        text += part;
    }
  }
  return text;
}

int64_t DateTime::ToUnixSeconds() const {
  // Both sides are divided before subtracting, so that times before 1970 round down as well: half
  // a second before 1970 gives -1, not 0.
  return m_Milliseconds / SecondMs - UnixEpochMs / SecondMs;
}

DateTime DateTime::ToLocal() const {
  const auto seconds = static_cast<std::time_t>(ToUnixSeconds());
  std::tm local{};
  if (!localtime_r(&seconds, &local)) return *this;
  // std::tm counts years from 1900 and months from 0, and has no milliseconds, so those are passed
  // on from this time. If FromCalendar refuses the result, such as a leap second of 60, the time
  // stays unconverted.
  const auto time = FromCalendar(local.tm_year + 1900, local.tm_mon + 1, local.tm_mday,
                                 local.tm_hour, local.tm_min, local.tm_sec, Millisecond());
  return time.value_or(*this);
}

DateTime DateTime::ToUtc() const {
  const auto [year, month, day] = ToCalendar(m_Milliseconds);
  std::tm local{};
  local.tm_year = year - 1900;
  local.tm_mon = month - 1;
  local.tm_mday = day;
  local.tm_hour = Hour();
  local.tm_min = Minute();
  local.tm_sec = Second();
  // A negative value lets mktime find out whether daylight saving time applies at that date.
  local.tm_isdst = -1;
  return FromUnixSeconds(std::mktime(&local)).AddMilliseconds(Millisecond());
}

int DateTime::Year() const {
  return ToCalendar(m_Milliseconds).year;
}
int DateTime::Month() const {
  return ToCalendar(m_Milliseconds).month;
}
int DateTime::Day() const {
  return ToCalendar(m_Milliseconds).day;
}
int DateTime::DayOfWeek() const {
  // Day 0 is a Monday, hence the added 1. For 1 January 1970, 719163 % 7 is 4, a Thursday.
  return static_cast<int>((m_Milliseconds / DayMs + 1) % 7);
}
int DateTime::Hour() const {
  return static_cast<int>(m_Milliseconds / (3600 * SecondMs) % 24);
}
int DateTime::Minute() const {
  return static_cast<int>(m_Milliseconds / (60 * SecondMs) % 60);
}
int DateTime::Second() const {
  return static_cast<int>(m_Milliseconds / SecondMs % 60);
}
int DateTime::Millisecond() const {
  return static_cast<int>(m_Milliseconds % SecondMs);
}
DateTime DateTime::AddDays(int64_t days) const {
  // The clamp has to come before the multiplication, which could overflow otherwise. It loses
  // nothing, as a step of EndMs already crosses the whole range.
  return AddMilliseconds(std::clamp(days, -EndMs / DayMs, EndMs / DayMs) * DayMs);
}

DateTime DateTime::AddSeconds(int64_t seconds) const {
  return AddMilliseconds(std::clamp(seconds, -EndMs / SecondMs, EndMs / SecondMs) * SecondMs);
}

DateTime DateTime::AddMilliseconds(int64_t milliseconds) const {
  // Two amounts of at most EndMs fit easily into 64 bits. The constructor then limits the sum, so
  // a step past either end stops at that end.
  return DateTime{m_Milliseconds + std::clamp(milliseconds, -EndMs, EndMs)};
}

// Negative if `earlier` is in fact the later one.
int64_t DateTime::MillisecondsSince(const DateTime& earlier) const {
  return m_Milliseconds - earlier.m_Milliseconds;
}

double DateTime::SecondsSince(const DateTime& earlier) const {
  // The conversion comes before the division to keep the fraction: 1500 ms are 1.5 s.
  return static_cast<double>(MillisecondsSince(earlier)) / SecondMs;
}

}  // namespace engine
