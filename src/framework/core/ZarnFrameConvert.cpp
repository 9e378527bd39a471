/*
 * Packs dates into decimal digits and unpacks them, and formats durations and sizes for display.
 * The Sec_ number conversions go through the MSec_ ones, dropping or adding three digits for the
 * milliseconds.
 */
#include "framework/core/ZarnFrameConvert.h"

#include "engine/core/Log.h"
#include "engine/text/Format.h"

namespace framework {

using engine::DateTime;
using engine::Format;

uint64_t ZarnFrameConvert::Sec_DateToInt(const DateTime& date) {
  return MSec_DateToInt(date) / 1000;
}

std::string ZarnFrameConvert::Sec_DateToString(const DateTime& date) {
  return date.ToText("yyyyMMddHHmmss");
}

DateTime ZarnFrameConvert::Sec_IntToDate(uint64_t digits) {
  return MSec_IntToDate(digits * 1000);
}

uint64_t ZarnFrameConvert::MSec_DateToInt(const DateTime& date) {
  uint64_t digits = uint64_t(date.Year());
  // Each part takes two digits: 2024 becomes 202401 with January and 20240131 with day 31. The
  // milliseconds then take three.
  for (int part : {date.Month(), date.Day(), date.Hour(), date.Minute(), date.Second()}) {
    digits = digits * 100 + uint64_t(part);
  }
  return digits * 1000 + uint64_t(date.Millisecond());
}

std::string ZarnFrameConvert::MSec_DateToString(const DateTime& date) {
  return date.ToText("yyyyMMddHHmmssfff");
}

DateTime ZarnFrameConvert::MSec_IntToDate(uint64_t digits) {
  // Takes the lowest digits off the number, so the calls below must run from the milliseconds up
  // to the month. What remains is the year.
  const auto take = [&](uint64_t size) {
    const int part = int(digits % size);
    digits /= size;
    return part;
  };
  const int millisecond = take(1000), second = take(100), minute = take(100), hour = take(100),
            day = take(100), month = take(100);
  const int year = digits > 9999 ? 0 : int(digits);
  const auto date = DateTime::FromCalendar(year, month, day, hour, minute, second, millisecond);
  if (!date) engine::LogWarning("Exception : the digits are no date");
  // Digits that form no date give a default DateTime and a warning, not an exception.
  return date.value_or(DateTime());
}

std::string ZarnFrameConvert::Sec_FloatToString(float seconds) {
  // Fractions are cut off: 3725.9 counts as 3725, which is 1 hour, 2 minutes and 5 seconds. Less
  // than one second gives an empty text.
  const int all = int(seconds);
  const int hours = all / 3600, minutes = all / 60 % 60, rest = all % 60;
  if (hours != 0) return Format("{0}시 {1:00}분 {2:00}초", hours, minutes, rest);
  if (minutes != 0) return Format("{0}분 {1:00}초", minutes, rest);
  return rest != 0 ? Format("{0}초", rest) : std::string();
}

std::string ZarnSize::ByteToString(double byteCount) {
  // The largest unit comes first because the loop takes the first that fits: 1536 skips GB and MB
  // and is shown as 1.5 KB.
  const std::pair<double, const char*> units[] = {
      {1 << 30, "{0:##.##} GB"}, {1 << 20, "{0:##.##} MB"}, {1 << 10, "{0:##.##} KB"}};
  for (const auto& [size, format] : units) {
    if (byteCount >= size) return Format(format, byteCount / size);
  }
  return byteCount > 0 ? Format("{0} BT", byteCount) : "0 BT";
}

}  // namespace framework
