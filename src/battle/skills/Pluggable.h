#pragma once

#include "battle/actors/InterfaceRef.h"
#include "engine/core/Application.h"

namespace battle {

// Base of an interface through which the rules reach a higher layer. Until somebody plugs in, and
// after that one has gone, Current() is a plain T, whose operations do nothing.
template <class T>
class Pluggable {
 public:
  virtual ~Pluggable() = default;

  static T& Current() {
    Socket& socket = engine::Local<Socket>();
    return socket.Plugged ? *socket.Plugged : socket.Silent;
  }
  static void Plug(InterfaceRef<T> implementation) {
    engine::Local<Socket>().Plugged = implementation;
  }

 private:
  struct Socket {
    T Silent;
    InterfaceRef<T> Plugged;
  };
};

}  // namespace battle
