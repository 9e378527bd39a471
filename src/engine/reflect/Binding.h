#pragma once

#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/reflect/ValueType.h"

namespace engine {

// What a template binds to a widget's event: an operation of a component and one fixed argument.
struct Binding {
  Ref<Tracked> Target;
  const Operation* Call = nullptr;
  std::shared_ptr<void> Argument;  // none where the operation takes nothing or the event's value
};

// The bound operations of one event, whatever the event hands over.
class BindingList {
 public:
  std::vector<Binding> Bindings;

 protected:
  // The value goes to operations that take one of its type and have no fixed argument.
  void Raise(const void* value, const std::type_info* valueType) const;
};

// A widget's event: first what its template binds, then the handlers that code has added. Removing
// the handlers leaves the template's bindings.
template <class... Args>
class BoundEvent : public BindingList, public Event<Args...> {
 public:
  void operator()(Args... args) const {
    Raise(args...);
    Event<Args...>::operator()(args...);
  }

 private:
  void Raise() const { BindingList::Raise(nullptr, nullptr); }
  template <class First, class... Rest>
  void Raise(const First& first, const Rest&...) const {
    BindingList::Raise(&first, &typeid(First));
  }
};

}  // namespace engine
