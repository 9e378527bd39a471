#pragma once

#include <memory>
#include <string_view>

namespace engine {

struct ValueType;

// A value of a type that only the running program knows, from text: a number, an enumeration's
// name, an asset's path. None where the text does not fit.
std::shared_ptr<void> MakeValue(const ValueType& type, std::string_view text);

}  // namespace engine
