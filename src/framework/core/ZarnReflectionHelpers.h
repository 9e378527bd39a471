#pragma once

#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/reflect/Class.h"

namespace framework {

// Finds classes by the names in the configuration. There is only one registry of classes, so the
// names of registries that callers pass are ignored.
struct ZarnReflectionHelpers {
  // The full name must match exactly. None if there is no such class.
  static const engine::Class* GetTypeFromAssembly(std::string_view typeName,
                                                  std::string_view targetAssemblyName);
  // The classes below a base from which no other class derives, sorted by full name.
  static std::vector<const engine::Class*> GetAllDerivedTypes(const std::type_info& base);
};

}  // namespace framework
