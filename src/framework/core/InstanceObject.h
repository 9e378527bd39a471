#pragma once

#include "engine/core/Application.h"
#include "engine/core/Object.h"

namespace framework {

// Remembers the first T whose object has this component. Unlike ZarnSingleton, it does not create
// one.
template <class T>
class InstanceObject : public engine::Component {
 public:
  static engine::Ref<T> Instance() { return engine::Local<Holder>()._instance; }

  void OnCreate() override {
    engine::Ref<T>& instance = engine::Local<Holder>()._instance;
    if (!instance) instance = GetObject().template GetComponent<T>();
  }

 private:
  struct Holder {
    engine::Ref<T> _instance;
  };
};

}  // namespace framework
