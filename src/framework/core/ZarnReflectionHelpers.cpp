/*
 * Looks up registered classes by name or base, and supplies the full names that singletons and
 * configuration use.
 */
#include "framework/core/ZarnReflectionHelpers.h"

#include <algorithm>

#include "engine/core/Demangle.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnSingleton.h"

namespace framework {

using engine::Class;

const Class* ZarnReflectionHelpers::GetTypeFromAssembly(std::string_view typeName,
                                                        std::string_view) {
  const Class* found = Class::Find(typeName);
  // Compares the full name again, so that a class found under any other name is rejected.
  return found != nullptr && found->FullName() == typeName ? found : nullptr;
}

std::vector<const Class*> ZarnReflectionHelpers::GetAllDerivedTypes(const std::type_info& base) {
  const std::vector<const Class*> all = Class::Below(base);
  std::vector<const Class*> leaves;
  std::copy_if(all.begin(), all.end(), std::back_inserter(leaves), [&](const Class* candidate) {
    // A class is dropped if another one in the list derives from it. The candidate itself is left
    // out of the comparison.
    return std::none_of(all.begin(), all.end(), [&](const Class* other) {
      return other != candidate && other->IsA(candidate->Type());
    });
  });
  return leaves;
}

std::string FullNameOf(const std::type_info& type) {
  if (const Class* known = Class::Of(type)) return std::string(known->FullName());
  // A class that is not registered gets its C++ name with dots, such as framework.Name.
  return engine::Replace(engine::Demangle(type), "::", ".");
}

}  // namespace framework
