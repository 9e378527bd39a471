/*
 * Checks DateTime from calendar dates to text and back. Most results are compared as text in the
 * pattern Full, which shows every part down to the milliseconds, so a wrong part can't go
 * unnoticed. Reading returns an optional, and the tables write a failure as an empty text. Only
 * the last test depends on a time zone, which it sets itself.
 */
#include "engine/text/DateTime.h"

#include <gtest/gtest.h>

#include "../../TimeZone.h"

namespace engine {
namespace {

constexpr const char* Full = "yyyy-MM-dd HH:mm:ss.fff";

TEST(DateTime, AgreesWithTheCalendar) {
  // Tests every day of four centuries, including the leap days.
  DateTime day = *DateTime::FromCalendar(1899, 12, 31);
  // 0 is Sunday, the weekday of 31 December 1899. The loop adds a day before it compares, so it
  // starts with Monday, 1 January 1900.
  int weekday = 0;
  for (int year = 1900; year < 2300; ++year) {
    for (int month = 1; month <= 12; ++month) {
      // FromCalendar also ends the loop: it returns nothing for a date that does not exist, such
      // as 30 February, and the next month begins.
      for (int date = 1; DateTime::FromCalendar(year, month, date); ++date) {
        day = day.AddDays(1);
        weekday = (weekday + 1) % 7;
        ASSERT_EQ(day, DateTime::FromCalendar(year, month, date));
        // Packs the date into one number, so that a single comparison covers all three parts: 9
        // February 2024 is 20240209.
        ASSERT_EQ(day.Year() * 10000 + day.Month() * 100 + day.Day(),
                  year * 10000 + month * 100 + date);
        ASSERT_EQ(day.DayOfWeek(), weekday);
      }
    }
  }
  // The loop ended on 31 December 2299, and this is the midnight at its start.
  EXPECT_EQ(day.ToUnixSeconds(), 10413705600);
  EXPECT_EQ(DateTime().ToText(Full), "0001-01-01 00:00:00.000");
  // A time beyond the last year is limited to the last millisecond that can be written; it does
  // not overflow.
  EXPECT_EQ(DateTime::FromUnixSeconds(INT64_MAX).ToText(Full), "9999-12-31 23:59:59.999");
  // Times before 1970 round down to the earlier second, so -1 ms is .999 of the second before.
  EXPECT_EQ(DateTime::FromUnixMilliseconds(-1).ToText(Full), "1969-12-31 23:59:59.999");
  EXPECT_FALSE(DateTime::FromCalendar(2023, 2, 29));
  EXPECT_FALSE(DateTime::FromCalendar(2023, 13, 1));
}

TEST(DateTime, WritesPatterns) {
  const DateTime date = *DateTime::FromCalendar(2024, 2, 9, 15, 4, 5, 67);
  // A single "d" is a whole format of its own, the short date, while inside a longer pattern it is
  // the day without a leading zero. Quotes and the backslash keep letters as they are.
  const struct {
    const char* pattern;
    const char* text;
  } cases[] = {
      {"dd/MM/yy HH:mm", "09/02/24 15:04"},
      {"d", "09/02/2024"},
      {"dddd, d MMMM yyyy", "Friday, 9 February 2024"},
      {"ddd MMM h:m:s tt", "Fri Feb 3:4:5 PM"},
      {"yyyyMMddHHmmssfff", "20240209150405067"},
      {"'day' dd \\d", "day 09 d"},
  };
  for (const auto& [pattern, text] : cases) EXPECT_EQ(date.ToText(pattern), text);
}

TEST(DateTime, ReadsText) {
  // An offset is subtracted to get UTC: 02:00+07:00 is 19:00 on the day before, and 20:00-0530 is
  // 01:30 on the next day. Digits after the milliseconds are cut off, not rounded.
  const struct {
    const char* text;
    const char* date;
  } cases[] = {
      {"2024-02-29 23:59:58", "2024-02-29 23:59:58.000"},
      {" 2024/2/9 ", "2024-02-09 00:00:00.000"},
      {"2024-02-29T23:59:58.1234567Z", "2024-02-29 23:59:58.123"},
      {"2024-03-01T02:00+07:00", "2024-02-29 19:00:00.000"},
      {"2024-02-29T20:00:00-0530", "2024-03-01 01:30:00.000"},
      {"2023-02-29", ""},
      {"2024-02-29 24:00:00", ""},
      {"2024-02-29 10:00:00 tomorrow", ""},
      {"2024-02", ""},
      {"", ""},
  };
  for (const auto& [text, date] : cases) {
    const auto read = DateTime::TryParse(text);
    EXPECT_EQ(read ? read->ToText(Full) : "", date) << text;
  }
}

TEST(DateTime, ReadsExactPatterns) {
  const auto read = [](const char* text, const char* pattern) {
    const auto date = DateTime::TryParseExact(text, pattern);
    return date ? date->ToText(Full) : "";
  };
  EXPECT_EQ(read("2024-02-29 23:59:58", "yyyy-MM-dd HH:mm:ss"), "2024-02-29 23:59:58.000");
  // 12 AM is the hour 0, and the year 24 is read as 2024.
  EXPECT_EQ(read("9/2/24 12:30 AM", "d/M/yy h:mm tt"), "2024-02-09 00:30:00.000");
  EXPECT_EQ(read("20240209150405067", "yyyyMMddHHmmssfff"), "2024-02-09 15:04:05.067");
  // Here the text must match the pattern completely: a missing digit, missing seconds or a space
  // at the end is enough to fail, although TryParse accepts short months and outer spaces.
  for (const char* text : {"2024-2-29 23:59:58", "2024-02-29 23:59", "2024-02-29 23:59:58 ", ""}) {
    EXPECT_EQ(read(text, "yyyy-MM-dd HH:mm:ss"), "") << text;
  }
}

TEST(DateTime, ConvertsToTheZoneOfTheDevice) {
  // In this notation the sign is reversed: -7 means seven hours ahead of UTC.
  const TimeZone here("ICT-7");
  const DateTime utc = *DateTime::FromCalendar(2024, 2, 29, 20, 0, 0, 5);
  EXPECT_EQ(utc.ToLocal().ToText(Full), "2024-03-01 03:00:00.005");
  EXPECT_EQ(utc.ToLocal().ToUtc(), utc);
  // A local time is a shifted clock reading and not the same moment with a zone attached, so the
  // difference to UTC is the offset.
  EXPECT_EQ(utc.ToLocal().SecondsSince(utc), 7 * 3600);
}

}  // namespace
}  // namespace engine
