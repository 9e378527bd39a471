#pragma once

#include <cstdint>
#include <memory>
#include <mutex>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

#include "engine/core/Tracked.h"
#include "engine/reflect/ValueType.h"

namespace engine {

namespace describe {
struct FieldLister;
}

// What the program knows about one of its classes at run time.
class Class {
 public:
  std::string_view FullName() const { return m_FullName; }  // "Zarn.Core.Cache.ZarnCacheSystem"
  std::string_view ShortName() const;                       // "ZarnCacheSystem"
  const std::type_info& Type() const { return *m_Type; }
  uint32_t Hooks() const { return m_Hooks; }
  const FieldTable& Fields() const;  // empty for a class without FIELDS
  const OperationTable& Operations() const;
  // Includes the operations of registered base classes. None if there is no such operation.
  const Operation* FindOperation(std::string_view name) const;

  bool IsA(const std::type_info& base) const;
  template <class T>
  bool IsA() const {
    return IsA(typeid(T));
  }
  bool IsAbstract() const { return m_New == nullptr && m_NewRecord == nullptr; }

  // Creates an instance as T. None if the class is abstract or does not derive from T.
  template <class T>
  std::unique_ptr<T> Create() const {
    std::unique_ptr<Tracked> instance(m_New ? m_New() : nullptr);
    T* wanted = dynamic_cast<T*>(instance.get());
    if (wanted) instance.release();
    return std::unique_ptr<T>(wanted);
  }
  // Creates a record or asset as a shared object. None if the class is abstract or does not derive
  // from Tracked.
  std::shared_ptr<Tracked> CreateShared() const;
  // For records that do not derive from Tracked.
  std::shared_ptr<void> CreateRecord() const { return m_NewRecord ? m_NewRecord() : nullptr; }

  // Finds a class by its full name, or by its short name if that is unique. None otherwise.
  static const Class* Find(std::string_view name);
  static const Class* Of(const std::type_info& type);
  template <class T>
  static const Class* Of() {
    static const Class* known = Of(typeid(T));
    return known;
  }
  // All classes that derive from the base, sorted by full name. With withBase, the base is
  // included.
  static std::vector<const Class*> Below(const std::type_info& base, bool withBase = false);

 private:
  friend struct ClassBuilder;

  std::string m_FullName;
  const std::type_info* m_Type = nullptr;
  uint32_t m_Hooks = 0;
  Tracked* (*m_New)() = nullptr;
  std::shared_ptr<void> (*m_NewRecord)() = nullptr;
  void (*m_ListFields)(describe::FieldLister&) = nullptr;
  OperationTable (*m_ListOperations)() = nullptr;
  // The table is built on first use, on any thread.
  mutable std::once_flag m_FieldsOnce;
  mutable std::once_flag m_OperationsOnce;
  mutable FieldTable m_Fields;
  mutable OperationTable m_Operations;
};

// Whether a class is the same as another or derives from it. This uses the compiler's type
// information.
bool DerivesFrom(const std::type_info& type, const std::type_info& base);

}  // namespace engine
