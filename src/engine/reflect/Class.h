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

// What the program knows at run time of one of its classes.
class Class {
 public:
  std::string_view FullName() const { return m_FullName; }  // "Zarn.Core.Cache.ZarnCacheSystem"
  std::string_view ShortName() const;                       // "ZarnCacheSystem"
  const std::type_info& Type() const { return *m_Type; }
  uint32_t Hooks() const { return m_Hooks; }
  const FieldTable& Fields() const;  // empty for a class without a list
  const OperationTable& Operations() const;
  // One of its own or of a registered base; none where there is no such operation.
  const Operation* FindOperation(std::string_view name) const;

  bool IsA(const std::type_info& base) const;
  template <class T>
  bool IsA() const {
    return IsA(typeid(T));
  }
  bool IsAbstract() const { return m_New == nullptr && m_NewRecord == nullptr; }

  // A new instance seen as T; none where the class is abstract or no T.
  template <class T>
  std::unique_ptr<T> Create() const {
    std::unique_ptr<Tracked> instance(m_New ? m_New() : nullptr);
    T* wanted = dynamic_cast<T*>(instance.get());
    if (wanted) instance.release();
    return std::unique_ptr<T>(wanted);
  }
  // A new record or asset to be shared; none where the class is abstract or not tracked.
  std::shared_ptr<Tracked> CreateShared() const;
  // For records that nobody tracks.
  std::shared_ptr<void> CreateRecord() const { return m_NewRecord ? m_NewRecord() : nullptr; }

  // By full name, or by short name where only one class bears it; none otherwise.
  static const Class* Find(std::string_view name);
  static const Class* Of(const std::type_info& type);
  template <class T>
  static const Class* Of() {
    static const Class* known = Of(typeid(T));
    return known;
  }
  // All classes that derive from the base, and the base itself if asked, in order of full name.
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
  // Made at first use, from whatever thread reads first.
  mutable std::once_flag m_FieldsOnce;
  mutable std::once_flag m_OperationsOnce;
  mutable FieldTable m_Fields;
  mutable OperationTable m_Operations;
};

// Whether a class derives from another or is the same, by the compiler's own type information.
bool DerivesFrom(const std::type_info& type, const std::type_info& base);

}  // namespace engine
