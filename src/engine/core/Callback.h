#pragma once

#include <functional>
#include <type_traits>
#include <utility>

#include "engine/core/Ref.h"

namespace engine {

// A single handler. Assigning a new one replaces it. Calling does nothing if there is no handler,
// or if its owner is gone. To call a handler only once, remove it first: Take()(...).
template <class... Args>
class Callback {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}
  template <class Function>
  requires(!std::is_same_v<std::decay_t<Function>, Callback> &&
           std::is_invocable_v<Function&, Args...>) Callback(Function function)
      : m_Call(std::move(function)) {}
  template <class Owner, class Base>
  Callback(Owner* owner, void (Base::*operation)(Args...))
      : m_Call([owner, operation](Args... args) { (owner->*operation)(args...); }) {
    if constexpr (std::is_base_of_v<Tracked, Owner>) {
      m_Owner = static_cast<Tracked*>(owner);
      m_Follows = true;
    }
  }

  explicit operator bool() const { return m_Call && (!m_Follows || m_Owner); }
  void operator()(Args... args) const {
    if (!*this) return;
    const auto call = m_Call;  // the handler may replace this callback
    call(args...);
  }
  // Removes and returns the handler.
  Callback Take() { return std::exchange(*this, Callback()); }

 private:
  std::function<void(Args...)> m_Call;
  Ref<Tracked> m_Owner;
  bool m_Follows = false;
};

}  // namespace engine
