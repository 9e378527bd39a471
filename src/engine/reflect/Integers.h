#pragma once

#include <cstdint>

#include "engine/reflect/ValueType.h"

namespace engine {

// True for integers, booleans and enumerations of any size. An unsigned 64-bit value keeps its
// bits.
bool HoldsInteger(const ValueType& type);
int64_t GetInteger(const ValueType& type, const void* value);
// False if the number is out of range; the value is then unchanged.
bool SetInteger(const ValueType& type, void* value, int64_t number);

}  // namespace engine
