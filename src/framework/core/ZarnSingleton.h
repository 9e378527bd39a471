#pragma once

#include <string>
#include <typeinfo>

#include "engine/core/Application.h"
#include "engine/core/Component.h"
#include "engine/core/Scene.h"

namespace framework {

// A class's full name as configuration writes it: "Zarn.Vorn.Sound.SoundManager".
std::string FullNameOf(const std::type_info& type);

// Base of the managers that exist once in an application and are reached from everywhere:
// SoundManager::I().Play(...). Reading I() finds the instance in the loaded scenes or makes it.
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
  // The registered instance, or none; makes nothing.
  static engine::Ref<T> Existing() { return Instance(); }

  // Start-up of the subclass, once, when its instance is registered.
  virtual void Init() {}

  // A subclass that overrides these calls them first.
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
