#pragma once

#include <string>
#include <string_view>

#include "engine/reflect/Enum.h"
#include "engine/reflect/OrderedMap.h"

namespace framework {

struct ZarnClassUtility {
  // Lines of key=value with "//" and "/* */" comments, markers inside quoted texts left alone.
  // Nothing is trimmed; a later line with the same key wins.
  static engine::OrderedMap<std::string, std::string> DeserializeConfigFile(std::string_view text);
  // The first IPv4 address of a host name; the text itself where it is an address already or cannot
  // be resolved. Blocks.
  static std::string DNSLookup(const std::string& domain);
};

struct ZarnDatabaseUtility {
  // By exact name alone: a number as text gives the default.
  template <class T>
  static T GetEnumFromString(std::string_view value, T defaultEnum) {
    for (const auto& [name, number] : EnumTableOf(T()).Members()) {
      if (name == value) return T(number);
    }
    return defaultEnum;
  }
};

}  // namespace framework
