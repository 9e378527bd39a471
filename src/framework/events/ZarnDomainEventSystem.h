#pragma once

#include <algorithm>
#include <vector>

#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Ref.h"

namespace framework {

// Handles events of one type. A handler of several types implements it for each and lists them:
//   using DomainEvents = DomainEventList<StartPrologueEvent, StartEpilogueEvent>;
template <class T>
class ZarnIDomainEventHandler {
 public:
  virtual ~ZarnIDomainEventHandler() = default;
  virtual void Handle(const T& evt) = 0;
};

template <class... Events>
struct DomainEventList {};

// Lets scripted flows drive controllers and scenes without knowing them: raising an event calls
// every handler of exactly that type, in order of registration, before it returns. A component that
// is gone is no longer called.
class ZarnDomainEventSystem {
 public:
  template <class T>
  static void RegisterDomainEventHandler(ZarnIDomainEventHandler<T>* handler) {
    HandlersOf<T>().emplace_back(handler);
  }
  template <class T>
  static void UnregisterDomainEventHandler(ZarnIDomainEventHandler<T>* handler) {
    const auto found = Find(handler);
    if (found != HandlersOf<T>().end()) HandlersOf<T>().erase(found);
  }
  // Registers the handler for every type in its DomainEvents list.
  template <class Handler>
  requires requires { typename Handler::DomainEvents; }
  static void RegisterDomainEventHandler(Handler* handler) {
    RegisterAll(handler, typename Handler::DomainEvents());
  }
  template <class Handler>
  requires requires { typename Handler::DomainEvents; }
  static void UnregisterDomainEventHandler(Handler* handler) {
    UnregisterAll(handler, typename Handler::DomainEvents());
  }

  // A handler that is removed while the event is being raised is skipped.
  template <class T>
  static void Raise(const T& evt) {
    const std::vector<Registration<T>> snapshot = HandlersOf<T>();
    for (const Registration<T>& registration : snapshot) {
      ZarnIDomainEventHandler<T>* handler = registration.Get();
      if (handler == nullptr || Find(handler) == HandlersOf<T>().end()) continue;
      engine::Guard([&] { handler->Handle(evt); });
    }
  }

  static void RemoveAllHandlers();

 private:
  template <class T>
  class Registration {
   public:
    explicit Registration(ZarnIDomainEventHandler<T>* handler)
        : m_Handler(handler),
          m_Thing(dynamic_cast<engine::Tracked*>(handler)),
          m_Follows(m_Thing) {}
    // Returns null once the handler is destroyed.
    ZarnIDomainEventHandler<T>* Get() const { return m_Follows && !m_Thing ? nullptr : m_Handler; }

   private:
    ZarnIDomainEventHandler<T>* m_Handler;
    engine::Ref<engine::Tracked> m_Thing;
    bool m_Follows;
  };
  template <class T>
  struct Handlers {
    Handlers() {
      Emptied().push_back([this] { All.clear(); });
    }
    std::vector<Registration<T>> All;
  };
  template <class T>
  static std::vector<Registration<T>>& HandlersOf() {
    return engine::Local<Handlers<T>>().All;
  }
  template <class T>
  static auto Find(ZarnIDomainEventHandler<T>* handler) {
    return std::find_if(HandlersOf<T>().begin(), HandlersOf<T>().end(),
                        [=](const auto& registration) { return registration.Get() == handler; });
  }
  // Holds a function for each event type in use, which clears that type's handlers.
  static std::vector<std::function<void()>>& Emptied();

  template <class Handler, class... Events>
  static void RegisterAll(Handler* handler, DomainEventList<Events...>) {
    (RegisterDomainEventHandler<Events>(static_cast<ZarnIDomainEventHandler<Events>*>(handler)),
     ...);
  }
  template <class Handler, class... Events>
  static void UnregisterAll(Handler* handler, DomainEventList<Events...>) {
    (UnregisterDomainEventHandler<Events>(static_cast<ZarnIDomainEventHandler<Events>*>(handler)),
     ...);
  }
};

}  // namespace framework
