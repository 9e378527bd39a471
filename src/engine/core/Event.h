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

// The part of an Event that does not depend on its arguments. Keeping it out of the template
// matters: a class with twenty events would otherwise add seconds to every file that includes it.
class HandlerList {
 public:
  // Removes every handler of one owner.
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
  // Takes the addresses of the arguments.
  void Raise(void* const* arguments) const;

 private:
  // Returns the list to change, which is a copy while a call walks the present one.
  std::vector<Handler>& Edit();

  std::shared_ptr<std::vector<Handler>> m_Handlers;
};

// Many handlers, called in order of adding. A call walks a snapshot: a handler that is removed
// while the event is being raised still runs in that call, one that is added does not. Handlers
// whose owner is gone are skipped, and one that fails is logged and stops none of the others.
// The same handler may be added twice; one removal takes one copy.
template <class... Args>
class Event : public HandlerList {
 public:
  // Add(this, &Hall::OnLeave)
  template <class Owner, class Base>
  void Add(Owner* owner, void (Base::*operation)(Args...)) {
    Bind(Name(owner, operation),
         [owner, operation](Args... args) { (owner->*operation)(args...); });
  }
  // Add(this, [this](int value) { ... }); only RemoveAll of its owner removes it.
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
