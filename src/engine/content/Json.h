#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/reflect/ValueType.h"

namespace engine {

struct JsonOptions {
  // Null, 0, 0.0 and false leave what the record's constructor gave the member.
  bool KeepsDefaults = false;
  // For members whose list gives them a form: takes the text of a number, truth or text. False: the
  // member is read as any other.
  std::function<bool(const Field& member, void* value, std::string_view text)> Convert;
};

// Reads a record, list or map by the keys of its listed members. Unknown keys are skipped, absent
// ones keep their defaults, and a value that does not fit reads as zero and costs nothing else:
// numbers may stand as texts, truths as 0 and 1, enumerations as a number or their exact name.
// False, and logged, where the text is no JSON; the value is then half read.
bool ReadJson(std::string_view text, const ValueType& type, void* value,
              const JsonOptions& options = {});
// Members in the order of their list, none as null, no blanks.
std::string WriteJson(const ValueType& type, const void* value);

// With the type told by the value; the calling .cpp includes "engine/reflect/Describe.h".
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
