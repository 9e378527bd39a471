#pragma once

#include <memory>
#include <string_view>

namespace engine {

struct ValueType;

// Creates a value from text. The type is known only at run time: a number, an enumeration, an
// asset. None if the text does not fit the type.
std::shared_ptr<void> MakeValue(const ValueType& type, std::string_view text);

}  // namespace engine
