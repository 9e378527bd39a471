/*
 * Reads and writes integers, booleans and enumerations of any size as int64_t. The kind in the
 * description selects the C++ type, and an enumeration is passed on to its underlying type.
 */
#include "engine/reflect/Integers.h"

namespace engine {
namespace {

template <class T>
bool Set(void* value, int64_t number) {
  // Converting there and back shows whether the number fits. For uint8_t, 300 becomes 44 and is
  // refused; for bool, 2 becomes 1 and is refused.
  if (int64_t(T(number)) != number) return false;
  *static_cast<T*>(value) = T(number);
  return true;
}

template <class T>
int64_t Get(const void* value) {
  return int64_t(*static_cast<const T*>(value));
}

}  // namespace

bool HoldsInteger(const ValueType& type) {
  // Relies on the order of ValueKind: Bool and the integers must stand up to UInt64, and other
  // kinds after it.
  return type.Kind == ValueKind::Enum || type.Kind <= ValueKind::UInt64;
}

int64_t GetInteger(const ValueType& type, const void* value) {
  switch (type.Kind) {
    case ValueKind::Enum:
      return GetInteger(type.Element(), value);
    case ValueKind::Bool:
      return Get<bool>(value);
    case ValueKind::Int8:
      return Get<int8_t>(value);
    case ValueKind::UInt8:
      return Get<uint8_t>(value);
    case ValueKind::Int16:
      return Get<int16_t>(value);
    case ValueKind::UInt16:
      return Get<uint16_t>(value);
    case ValueKind::Int32:
      return Get<int32_t>(value);
    case ValueKind::UInt32:
      return Get<uint32_t>(value);
    case ValueKind::Int64:
    // Large unsigned values come out negative, with the same bits; SetInteger reverses this.
    case ValueKind::UInt64:
      return Get<int64_t>(value);
    default:
      // Looks the same as a stored 0, so ask HoldsInteger first if the kind is unknown.
      return 0;
  }
}

bool SetInteger(const ValueType& type, void* value, int64_t number) {
  switch (type.Kind) {
    case ValueKind::Enum:
      return SetInteger(type.Element(), value, number);
    case ValueKind::Bool:
      return Set<bool>(value, number);
    case ValueKind::Int8:
      return Set<int8_t>(value, number);
    case ValueKind::UInt8:
      return Set<uint8_t>(value, number);
    case ValueKind::Int16:
      return Set<int16_t>(value, number);
    case ValueKind::UInt16:
      return Set<uint16_t>(value, number);
    case ValueKind::Int32:
      return Set<int32_t>(value, number);
    case ValueKind::UInt32:
      return Set<uint32_t>(value, number);
    case ValueKind::Int64:
    case ValueKind::UInt64:
      return Set<int64_t>(value, number);
    default:
      return false;
  }
}

}  // namespace engine
