/*
 * Calls the operations connected to an event in their order, each with its fixed argument or the
 * event's value.
 */
#include "engine/reflect/Binding.h"

#include "engine/core/Guard.h"

namespace engine {

void BindingList::Raise(const void* value, const std::type_info* valueType) const {
  if (Bindings.empty()) return;
  // A called operation may change the list, so the loop uses a copy.
  const std::vector<Binding> snapshot = Bindings;
  for (const Binding& binding : snapshot) {
    if (!binding.Target || binding.Call == nullptr) continue;
    const void* argument = binding.Argument.get();
    if (binding.Call->Argument != nullptr && argument == nullptr) {
      // The types must be identical; otherwise the operation is skipped.
      if (valueType == nullptr || *binding.Call->Argument->Own != *valueType) continue;
      argument = value;
    }
    Guard([&] { binding.Call->Call(*binding.Target, argument); });
  }
}

}  // namespace engine
