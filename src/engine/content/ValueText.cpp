/*
 * Turns a text into a typed value, with the parser chosen by the kind of the type, and words the
 * expected kind for messages. Parsers return an optional, and Store writes only if it holds a
 * value. Whole numbers, truth values and enums share one path through a signed 64-bit number,
 * while unsigned 64-bit numbers have their own because they can exceed that range.
 */
#include "engine/content/ValueText.h"

#include <algorithm>
#include <charconv>
#include <cstring>

#include "engine/math/Color.h"
#include "engine/math/Quaternion.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Integers.h"
#include "engine/text/DateTime.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

template <class T>
bool Store(void* value, const std::optional<T>& read) {
  if (!read) return false;
  *static_cast<T*>(value) = *read;
  return true;
}

std::optional<int64_t> ReadTruth(std::string_view text) {
  if (EqualsIgnoreCase(text, "true") || text == "1") return 1;
  if (EqualsIgnoreCase(text, "false") || text == "0") return 0;
  return std::nullopt;
}

std::optional<uint64_t> ReadUnsigned(std::string_view text) {
  uint64_t number = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  // The whole text must be used up: "12a" stops after 12 and fails. A minus sign, an empty text
  // and an overflow fail too.
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

bool ReadFloats(const ValueType& type, void* value, std::string_view text) {
  if (*type.Own == typeid(Color)) {
    // A text that is no HTML colour may still be a list of numbers, so reading goes on.
    if (Store(value, Color::TryParseHtml(text))) return true;
  }
  float numbers[16];
  std::size_t count = 0;
  for (std::string_view part : Split(text, ",")) {
    const std::optional<float> number = TryParseFloat(part);
    // The count is tested before the write, so a seventeenth number fails instead of running past
    // the array.
    if (!number || count == std::size(numbers)) return false;
    numbers[count++] = *number;
  }
  // Three numbers leave out alpha, which becomes 1.
  if (count == 3 && *type.Own == typeid(Color)) numbers[count++] = 1;
  // Three numbers are Euler angles; four are copied as the quaternion's own components.
  if (count == 3 && *type.Own == typeid(Quaternion)) {
    *static_cast<Quaternion*>(value) = Quaternion::Euler(numbers[0], numbers[1], numbers[2]);
    return true;
  }
  // A single number sets all components of a vector.
  const bool isVector = *type.Own == typeid(Vector2) || *type.Own == typeid(Vector3);
  if (count == 1 && isVector) {
    // For a Vector3 this gives 12 / 4 = 3, so "2" becomes 2, 2, 2.
    count = type.Size / sizeof(float);
    std::fill_n(numbers, count, numbers[0]);
  }
  // Two numbers for a Vector3 make 8 bytes instead of 12 and fail. The copy below relies on this
  // match.
  if (count * sizeof(float) != type.Size) return false;
  std::memcpy(value, numbers, type.Size);
  return true;
}

}  // namespace

bool ReadValueText(const ValueType& type, void* value, std::string_view text) {
  // Texts are stored before the trimming, so their outer spaces stay.
  if (type.Kind == ValueKind::Text) {
    *static_cast<std::string*>(value) = text;
    return true;
  }
  text = Trim(text);
  switch (type.Kind) {
    case ValueKind::Float:
      return Store(value, TryParseFloat(text));
    case ValueKind::Double:
      return Store(value, TryParseDouble(text));
    case ValueKind::UInt64:
      return Store(value, ReadUnsigned(text));
    case ValueKind::Date:
      return Store(value, DateTime::TryParse(text));
    case ValueKind::Floats:
      return ReadFloats(type, value, text);
    default:
      break;
  }
  if (!HoldsInteger(type)) return false;
  const std::optional<int64_t> number = type.Kind == ValueKind::Bool   ? ReadTruth(text)
                                        : type.Kind == ValueKind::Enum ? type.Enum().Parse(text)
                                                                       : TryParseInt64(text);
  // SetInteger is reached only with a parsed number, and its result decides whether the value was
  // taken.
  return number && SetInteger(type, value, *number);
}

std::string_view DescribeKind(const ValueType& type) {
  switch (type.Kind) {
    case ValueKind::Bool:
      return "true or false";
    case ValueKind::Float:
    case ValueKind::Double:
      return "a number";
    case ValueKind::Text:
      return "a text";
    case ValueKind::Enum:
      return type.Enum().Name();
    case ValueKind::Floats:
      return *type.Own == typeid(Color) ? "a colour" : "the right count of numbers";
    case ValueKind::Date:
      return "a date";
    case ValueKind::List:
      return "a list";
    case ValueKind::Record:
    case ValueKind::Shared:
      return "a record";
    default:
      // Uses the same test as ReadValueText, so the wording matches what can be read.
      return HoldsInteger(type) ? "a whole number that fits" : "a value that a text can give";
  }
}

}  // namespace engine
