#pragma once

#include <concepts>
#include <cstddef>
#include <functional>

#include "engine/core/NoneError.h"
#include "engine/core/Tracked.h"

namespace engine {

// Refers to an object, a component or another Tracked object, and reads as none once that is
// destroyed. Copying is free, and reading costs one additional load. Dereferencing none throws
// NoneError.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) {
    if (target == nullptr) return;
    m_Slot = static_cast<const Tracked*>(target)->Slot();
    m_Generation = m_Slot->Generation;
  }
  template <class U>
  requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other)
      : m_Slot(other.m_Slot), m_Generation(other.m_Generation) {}

  T* Get() const {
    if (m_Slot->Generation != m_Generation) return nullptr;
    return static_cast<T*>(m_Slot->Target);
  }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* target = Get();
    if (target == nullptr) ThrowNone(typeid(T));
    return *target;
  }
  explicit operator bool() const { return m_Slot->Generation == m_Generation && m_Slot->Target; }

  // The same object as another class; none if it does not have that class.
  template <class U>
  Ref<U> As() const {
    return Ref<U>(dynamic_cast<U*>(Get()));
  }

  friend bool operator==(const Ref& a, const Ref& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Ref& a, const T* b) { return a.Get() == b; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

  // Whether both refer to the same object, even if it was destroyed. This and the hash never
  // change, so references can be keys of a map.
  bool IsSameKey(const Ref& other) const {
    return m_Slot == other.m_Slot && m_Generation == other.m_Generation;
  }
  std::size_t Hash() const {
    return std::hash<const void*>()(m_Slot) ^ (std::size_t(m_Generation) << 7);
  }

 private:
  template <class U>
  friend class Ref;

  static constexpr RefSlot s_None{};
  const RefSlot* m_Slot = &s_None;
  uint32_t m_Generation = 0;
};

template <class T>
Ref(T*) -> Ref<T>;

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  std::size_t operator()(const engine::Ref<T>& ref) const { return ref.Hash(); }
};

template <class T>
struct std::equal_to<engine::Ref<T>> {
  bool operator()(const engine::Ref<T>& a, const engine::Ref<T>& b) const { return a.IsSameKey(b); }
};
