#pragma once

#include <cstdint>
#include <string>

#include "engine/text/DateTime.h"

namespace framework {

// Converts dates to and from decimal numbers such as 20240131, and formats durations.
struct ZarnFrameConvert {
  static uint64_t Sec_DateToInt(const engine::DateTime& date);  // 20240131235959
  static std::string Sec_DateToString(const engine::DateTime& date);
  static engine::DateTime Sec_IntToDate(uint64_t digits);
  static uint64_t MSec_DateToInt(const engine::DateTime& date);  // 20240131235959123
  static std::string MSec_DateToString(const engine::DateTime& date);
  static engine::DateTime MSec_IntToDate(uint64_t digits);
  static std::string Sec_FloatToString(float seconds);
};

struct ZarnSize {
  static std::string ByteToString(double byteCount);  // "1.5 KB"
};

}  // namespace framework
