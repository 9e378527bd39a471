#pragma once

#include <string_view>

#include "engine/reflect/ValueType.h"

namespace engine {

// Reads a number, truth, text, enumeration, date, vector or colour as people write it. False, and
// nothing changed, where the text does not fit or the type is none of these.
bool ReadValueText(const ValueType& type, void* value, std::string_view text);

// "a number", for messages about what does not fit.
std::string_view DescribeKind(const ValueType& type);

}  // namespace engine
