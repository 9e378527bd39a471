#pragma once

#include <string_view>

#include "engine/reflect/ValueType.h"

namespace engine {

// Reads a number, boolean, text, enumeration, date, vector or colour as written in XML files. If
// the text does not fit or the type is another one, the result is false and the value is unchanged.
bool ReadValueText(const ValueType& type, void* value, std::string_view text);

// The expected kind of value for error messages, such as "a number".
std::string_view DescribeKind(const ValueType& type);

}  // namespace engine
