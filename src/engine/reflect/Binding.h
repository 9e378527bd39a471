#pragma once

#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Ref.h"
#include "engine/reflect/ValueType.h"

namespace engine {

// An operation of a component that a template connects to a widget's event, with an optional fixed
// argument.
struct Binding {
  Ref<Tracked> Target;
  const Operation* Call = nullptr;
  std::shared_ptr<void> Argument;  // none if the operation takes nothing, or the value of the event
};

// The operations connected to one event, whatever its value type is.
class BindingList {
 public:
  std::vector<Binding> Bindings;

 protected:
  // The value is passed to operations that take its type and have no fixed argument.
  void Raise(const void* value, const std::type_info* valueType) const;
};

// A widget's event. It first calls the operations that the template connects, then the handlers
// that were added in code. Removing the handlers keeps the template's operations.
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
