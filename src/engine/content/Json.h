#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/reflect/ValueType.h"

namespace engine {

// A value that its member cannot hold, or a key without a member.
struct JsonMisfit {
  std::size_t Row = 0;    // the position in the outermost list
  std::string Column;     // the way to the member, below the row: "range[2]"
  std::string Value;      // as in the text; empty if there is no such member
  std::string_view Kind;  // what the member holds, such as "a number"

  std::string Describe() const;
};

struct JsonOptions {
  // If set, the values null, 0, 0.0 and false do not overwrite the default of a member.
  bool KeepsDefaults = false;
  // For members with a special format: gets the text of a number, boolean or string. Return false
  // to have the member read as usual.
  std::function<bool(const Field& member, void* value, std::string_view text)> Convert;
  std::function<void(const JsonMisfit&)> OnMisfit;
};

// Reads a record, list or dictionary. The keys are those of the listed members. Unknown keys are
// skipped, and missing ones keep their defaults. A value of the wrong type becomes zero. Numbers
// may be written as strings, booleans as 0 and 1, and enumerations as a number or as their exact
// name. If the text is no JSON, that is logged and the result is false. The value may then have
// been read in part.
bool ReadJson(std::string_view text, const ValueType& type, void* value,
              const JsonOptions& options = {});
// Writes the members in the order of their list, without blanks, and none as null.
std::string WriteJson(const ValueType& type, const void* value);

// The type of a value, for the functions above. The calling .cpp must include
// "engine/reflect/Describe.h".
template <class T>
const ValueType& TypeOf();
template <class T>
bool ReadJson(std::string_view text, T& value, const JsonOptions& options = {}) {
  return ReadJson(text, TypeOf<T>(), &value, options);
}
template <class T>
std::string WriteJson(const T& value) {
  return WriteJson(TypeOf<T>(), &value);
}

}  // namespace engine
