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
};

}  // namespace framework
