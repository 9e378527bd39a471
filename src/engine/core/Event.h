#pragma once

#include <algorithm>
#include <cstring>
#include <functional>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/core/Guard.h"
#include "engine/core/Ref.h"

namespace engine {

// Many handlers, called in order of adding. A call walks a snapshot: a handler that is removed
// while the event is being raised still runs in that call, one that is added does not. Handlers
// whose owner is gone are skipped, and one that fails is logged and stops none of the others.
// The same handler may be added twice; one removal takes one copy.
template <class... Args>
class Event {
 public:
  // Add(this, &Hall::OnLeave)
  template <class Owner, class Base>
  void Add(Owner* owner, void (Base::*operation)(Args...)) {
    Handler handler = Name(owner, operation);
    handler.Call = [owner, operation](Args... args) { (owner->*operation)(args...); };
    Append(std::move(handler));
  }
  // Add(this, [this](int value) { ... }); goes only with RemoveAll of its owner.
  template <class Owner, class Function>
  requires std::is_invocable_v<Function&, Args...>
  void Add(Owner* owner, Function function) {
    Handler handler = Name(owner);
    handler.Call = std::move(function);
    Append(std::move(handler));
  }
  template <class Owner, class Base>
  void Remove(Owner* owner, void (Base::*operation)(Args...)) {
    if (!m_Handlers) return;
    const Handler wanted = Name(owner, operation);
    auto found = std::find_if(m_Handlers->begin(), m_Handlers->end(),
                              [&](const Handler& handler) { return handler.SameAs(wanted); });
    if (found == m_Handlers->end()) return;
    const auto index = found - m_Handlers->begin();
    auto& handlers = Edit();
    handlers.erase(handlers.begin() + index);
  }
  // Every handler of one owner.
  void RemoveAll(const void* owner) {
    if (m_Handlers) std::erase_if(Edit(), [&](const Handler& h) { return h.Owner == owner; });
  }
  void Clear() { m_Handlers.reset(); }
  bool IsEmpty() const { return !m_Handlers || m_Handlers->empty(); }
  std::size_t Count() const { return m_Handlers ? m_Handlers->size() : 0; }

  void operator()(Args... args) const {
    if (IsEmpty()) return;
    const auto snapshot = m_Handlers;
    for (const Handler& handler : *snapshot) {
      if (handler.IsDead()) continue;
      Guard([&] { handler.Call(args...); });
    }
  }

 private:
  struct Handler {
    const void* Owner = nullptr;
    Ref<Tracked> Alive;
    bool Follows = false;
    unsigned char Operation[2 * sizeof(void*)] = {};
    std::function<void(Args...)> Call;

    bool IsDead() const { return Follows && !Alive; }
    // The owner may stand where one that is gone has stood.
    bool SameAs(const Handler& other) const {
      return Owner == other.Owner && Alive == other.Alive &&
             std::memcmp(Operation, other.Operation, sizeof(Operation)) == 0;
    }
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
  void Append(Handler handler) {
    std::vector<Handler>& handlers = Edit();
    // Instead of growing for ever with what nobody has removed.
    if (handlers.size() == handlers.capacity()) {
      std::erase_if(handlers, [](const Handler& known) { return known.IsDead(); });
    }
    handlers.push_back(std::move(handler));
  }
  // The list to change: a copy of its own while a call walks the present one.
  std::vector<Handler>& Edit() {
    if (!m_Handlers) {
      m_Handlers = std::make_shared<std::vector<Handler>>();
    } else if (m_Handlers.use_count() > 1) {
      m_Handlers = std::make_shared<std::vector<Handler>>(*m_Handlers);
    }
    return *m_Handlers;
  }

  std::shared_ptr<std::vector<Handler>> m_Handlers;
};

}  // namespace engine
