#pragma once

#include <string>
#include <string_view>

#include "engine/reflect/Enum.h"
#include "engine/reflect/OrderedMap.h"

namespace framework {

struct ZarnClassUtility {
  // Parses key=value lines. Line and block comments are skipped, except inside quotes. Nothing is
  // trimmed, and a later line with the same key wins.
  static engine::OrderedMap<std::string, std::string> DeserializeConfigFile(std::string_view text);
  // Returns the first IPv4 address of a host name, or the text itself if it is an address already
  // or cannot be resolved. This call blocks.
  static std::string DNSLookup(const std::string& domain);
  // Puts a space before every capital letter. "AGI" at the end is not split, and a text with "OCDC"
  // is not changed.
  static std::string SplitCamelCase(std::string_view input);
  // Returns the name of a function in the call stack: 0 is the caller, 1 its caller.
  static std::string GetCurrentMethod(std::size_t index);
};

struct ZarnDatabaseUtility {
  // Only an exact name matches; a number written as text gives the default.
  template <class T>
  static T GetEnumFromString(std::string_view value, T defaultEnum) {
    for (const auto& [name, number] : EnumTableOf(T()).Members()) {
      if (name == value) return T(number);
    }
    return defaultEnum;
  }
  // Returns 0 if the text is no number.
  static int32_t ConvertIntFromString(std::string_view value);
  static float ConvertFloatFromString(std::string_view value);
  static int8_t ConvertSbyteFromString(std::string_view value);
  static int16_t ConvertShortFromString(std::string_view value);
};

}  // namespace framework
