#pragma once

#include <string>
#include <typeinfo>

#include "engine/core/Application.h"
#include "engine/core/Component.h"
#include "engine/core/Scene.h"

namespace framework {

// The full name of a class, as used in the configuration: "Zarn.Vorn.Sound.SoundManager".
std::string FullNameOf(const std::type_info& type);

// Base of managers that exist once in an application and can be used from everywhere:
// SoundManager::I().Play(...). I() finds the instance in the loaded scenes or creates it.
template <class T>
class ZarnSingleton : public engine::Component {
 public:
  static T& I() {
    engine::Ref<T>& instance = Instance();
    if (T* known = instance.Get()) return *known;
    instance = engine::FindFirst<T>();
    if (!instance) {
      engine::Ref<engine::Object> object =
          engine::Object::Create("Temp Instance of " + FullNameOf(typeid(T)));
      // The creation hook registers the instance and may read I() itself.
      engine::Ref<T> created = object->template AddComponent<T>();
      if (!instance) instance = created;
    }
    return *instance;
  }
  // The instance, or none if it was not created yet.
  static engine::Ref<T> Existing() { return Instance(); }

  // Called once, when the instance is registered.
  virtual void Init() {}

  // Derived classes that override these must call them first.
  void OnCreate() override {
    engine::Ref<T>& instance = Instance();
    if (instance) return;
    instance = static_cast<T*>(this);
    Init();
  }
  void OnQuit() override { Instance() = nullptr; }

 private:
  struct Holder {
    engine::Ref<T> Instance;
  };
  static engine::Ref<T>& Instance() { return engine::Local<Holder>().Instance; }
};

}  // namespace framework
