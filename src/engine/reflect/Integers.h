#pragma once

#include <cstdint>

#include "engine/reflect/ValueType.h"

namespace engine {

// Whole numbers, truths and enumerations of any size. An unsigned 64-bit one keeps its bits.
bool HoldsInteger(const ValueType& type);
int64_t GetInteger(const ValueType& type, const void* value);
// False, and nothing changed, where the number does not fit.
bool SetInteger(const ValueType& type, void* value, int64_t number);

}  // namespace engine
