#pragma once

#include <concepts>
#include <memory>
#include <utility>

#include "engine/core/NoneError.h"

namespace engine {

// A record that is used by reference. Assigning shares it, and Clone() copies it. Using none throws
// NoneError.
template <class T>
class Shared {
 public:
  using Element = T;

  Shared() = default;
  Shared(std::nullptr_t) {}
  Shared(std::shared_ptr<T> record) : m_Record(std::move(record)) {}
  template <class U>
  requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Shared(const Shared<U>& other)
      : m_Record(other.Pointer()) {}

  template <class... Args>
  static Shared New(Args&&... args) {
    return Shared(std::make_shared<T>(std::forward<Args>(args)...));
  }
  // Copies the record, with its own Clone() if it has one. Records that it refers to stay shared.
  Shared Clone() const {
    if (!m_Record) return nullptr;
    if constexpr (requires { m_Record->Clone(); }) {
      return m_Record->Clone();
    } else {
      return New(*m_Record);
    }
  }

  T* Get() const { return m_Record.get(); }
  T* operator->() const { return &**this; }
  T& operator*() const {
    if (!m_Record) ThrowNone(typeid(T));
    return *m_Record;
  }
  explicit operator bool() const { return m_Record != nullptr; }
  const std::shared_ptr<T>& Pointer() const { return m_Record; }
  template <class U>
  Shared<U> As() const {
    return Shared<U>(std::dynamic_pointer_cast<U>(m_Record));
  }

  friend bool operator==(const Shared& a, const Shared& b) { return a.m_Record == b.m_Record; }
  friend bool operator==(const Shared& a, std::nullptr_t) { return !a.m_Record; }

 private:
  std::shared_ptr<T> m_Record;
};

template <class T, class... Args>
Shared<T> New(Args&&... args) {
  return Shared<T>::New(std::forward<Args>(args)...);
}

}  // namespace engine
