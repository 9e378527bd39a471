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
// every handler of exactly that type, in order of registration, before it returns.
class ZarnDomainEventSystem {
 public:
  template <class T>
  static void RegisterDomainEventHandler(ZarnIDomainEventHandler<T>* handler) {
    HandlersOf<T>().push_back(handler);
  }
  template <class T>
  static void UnregisterDomainEventHandler(ZarnIDomainEventHandler<T>* handler) {
    auto& handlers = HandlersOf<T>();
    const auto found = std::find(handlers.begin(), handlers.end(), handler);
    if (found != handlers.end()) handlers.erase(found);
  }
  // For all the types that the handler lists.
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

  // A handler that is removed while the event is being raised is passed over.
  template <class T>
  static void Raise(const T& evt) {
    const std::vector<ZarnIDomainEventHandler<T>*> snapshot = HandlersOf<T>();
    for (ZarnIDomainEventHandler<T>* handler : snapshot) {
      const auto& handlers = HandlersOf<T>();
      if (std::find(handlers.begin(), handlers.end(), handler) == handlers.end()) continue;
      engine::Guard([&] { handler->Handle(evt); });
    }
  }

  static void RemoveAllHandlers();

 private:
  template <class T>
  struct Handlers {
    Handlers() {
      Emptied().push_back([this] { All.clear(); });
    }
    std::vector<ZarnIDomainEventHandler<T>*> All;
  };
  template <class T>
  static std::vector<ZarnIDomainEventHandler<T>*>& HandlersOf() {
    return engine::Local<Handlers<T>>().All;
  }
  // One call for each type that has been heard of.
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
