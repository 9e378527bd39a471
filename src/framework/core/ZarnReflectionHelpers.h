#pragma once

#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/reflect/Class.h"

namespace framework {

// How names in configuration become classes. The program has one registry of classes; the registry
// names that callers pass are those of the configuration and choose nothing.
struct ZarnReflectionHelpers {
  // By exact full name; none where there is no such class.
  static const engine::Class* GetTypeFromAssembly(std::string_view typeName,
                                                  std::string_view targetAssemblyName);
  // The most derived classes below a base, in order of full name.
  static std::vector<const engine::Class*> GetAllDerivedTypes(const std::type_info& base);
};

}  // namespace framework
