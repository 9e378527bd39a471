#pragma once

#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Guard.h"
#include "engine/core/Ref.h"

namespace engine {

// The part of Event that does not depend on the argument types. Keeping it out of the template
// saves much compile time in classes with many events.
class HandlerList {
 public:
  // Removes all handlers of one owner.
  void RemoveAll(const void* owner);
  void Clear() { m_Handlers.reset(); }
  bool IsEmpty() const { return !m_Handlers || m_Handlers->empty(); }
  std::size_t Count() const { return m_Handlers ? m_Handlers->size() : 0; }

 protected:
  struct Handler {
    const void* Owner = nullptr;
    Ref<Tracked> Alive;
    bool Follows = false;
    unsigned char Operation[2 * sizeof(void*)] = {};
    std::function<void(void* const* arguments)> Call;

    bool IsDead() const { return Follows && !Alive; }
  };

  template <class Owner>
  static Handler Name(Owner* owner) {
    Handler handler;
    handler.Owner = owner;
    if constexpr (std::is_base_of_v<Tracked, Owner>) {
      handler.Alive = static_cast<Tracked*>(owner);
      handler.Follows = owner != nullptr;
    }
    return handler;
  }
  template <class Owner, class Operation>
  static Handler Name(Owner* owner, Operation operation) {
    static_assert(sizeof(operation) <= sizeof(Handler::Operation));
    Handler handler = Name(owner);
    std::memcpy(handler.Operation, &operation, sizeof(operation));
    return handler;
  }

  void Append(Handler handler);
  void RemoveOne(const Handler& wanted);
  // Expects the addresses of the arguments.
  void Raise(void* const* arguments) const;

 private:
  // Returns the list for changes. While the event is being raised, that is a copy.
  std::vector<Handler>& Edit();

  std::shared_ptr<std::vector<Handler>> m_Handlers;
};

// A list of handlers that are called in the order in which they were added. Changes during a call
// take effect with the next call: removed handlers still run, new ones do not. Handlers whose owner
// is gone are skipped. An exception in a handler is logged, and the others still run. If a handler
// was added twice, Remove removes it once.
template <class... Args>
class Event : public HandlerList {
 public:
  // For example Add(this, &Hall::OnLeave).
  template <class Owner, class Base>
  void Add(Owner* owner, void (Base::*operation)(Args...)) {
    Bind(Name(owner, operation),
         [owner, operation](Args... args) { (owner->*operation)(args...); });
  }
  // For example Add(this, [this](int value) { ... }). Such a handler can only be removed with
  // RemoveAll.
  template <class Owner, class Function>
  requires std::is_invocable_v<Function&, Args...>
  void Add(Owner* owner, Function function) { Bind(Name(owner), std::move(function)); }
  template <class Owner, class Base>
  void Remove(Owner* owner, void (Base::*operation)(Args...)) {
    RemoveOne(Name(owner, operation));
  }

  void operator()(Args... args) const {
    if (IsEmpty()) return;
    void* const arguments[] = {const_cast<void*>(static_cast<const void*>(std::addressof(args)))...,
                               nullptr};
    Raise(arguments);
  }

 private:
  template <class Function, std::size_t... Index>
  static void Call(Function& function, void* const* arguments, std::index_sequence<Index...>) {
    function(static_cast<Args>(*static_cast<std::remove_reference_t<Args>*>(arguments[Index]))...);
  }
  template <class Function>
  void Bind(Handler handler, Function function) {
    handler.Call = [function = std::move(function)](void* const* arguments) mutable {
      Call(function, arguments, std::index_sequence_for<Args...>());
    };
    Append(std::move(handler));
  }
};

}  // namespace engine
