#pragma once

#include "battle/actors/InterfaceRef.h"
#include "engine/core/Application.h"

namespace battle {

// Base of an interface through which the rules call a higher layer. While no implementation is
// plugged in, Current() is a plain T, whose operations do nothing.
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
