#pragma once

#include <concepts>

#include "engine/core/Ref.h"

namespace battle {

// Refers to an interface that a component or another tracked object implements. Like a Ref, it
// reads as none once that object is gone.
template <class Interface>
class InterfaceRef {
 public:
  InterfaceRef() = default;
  InterfaceRef(std::nullptr_t) {}
  template <std::derived_from<Interface> T>
  InterfaceRef(T* target) : m_Target(target), m_Owner(static_cast<engine::Tracked*>(target)) {}
  template <std::derived_from<Interface> T>
  InterfaceRef(engine::Ref<T> target) : InterfaceRef(target.Get()) {}

  Interface* Get() const { return m_Owner ? m_Target : nullptr; }
  explicit operator bool() const { return Get() != nullptr; }
  Interface* operator->() const { return &**this; }
  Interface& operator*() const {
    if (!m_Owner) engine::ThrowNone(typeid(Interface));
    return *m_Target;
  }

 private:
  Interface* m_Target = nullptr;
  engine::Ref<engine::Tracked> m_Owner;
};

}  // namespace battle
