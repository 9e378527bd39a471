#pragma once

#include "engine/core/Application.h"
#include "engine/core/Ref.h"

namespace battle {

// Base of an interface through which the rules reach a higher layer. Until somebody plugs in, and
// after that one has gone, Current() is a plain T, whose operations do nothing.
template <class T>
class Pluggable {
 public:
  virtual ~Pluggable() = default;

  static T& Current() {
    Socket& socket = engine::Local<Socket>();
    return socket.Owner ? *socket.Plugged : socket.Silent;
  }
  // The implementation serves for as long as its owner lives.
  static void Plug(T& implementation, engine::Tracked& owner) {
    Socket& socket = engine::Local<Socket>();
    socket.Plugged = &implementation;
    socket.Owner = &owner;
  }

 private:
  struct Socket {
    T Silent;
    T* Plugged = nullptr;
    engine::Ref<engine::Tracked> Owner;
  };
};

}  // namespace battle
