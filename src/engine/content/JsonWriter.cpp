/*
 * Appends a value to one string while walking down its type description. Write picks the form by
 * kind and calls itself for elements, while WriteRecord and WriteMap come back to it for members,
 * keys and entries. It tests for none before it looks at the kind, so the case of a shared object
 * can count on there being one.
 */
#include <cmath>

#include "engine/content/Json.h"
#include "engine/reflect/Class.h"
#include "engine/reflect/Integers.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

void WriteText(std::string& json, std::string_view text) {
  static constexpr char Digits[] = "0123456789abcdef";
  json += '"';
  // JSON must be valid UTF-8, so broken bytes are repaired first instead of spoiling the whole
  // output.
  for (const char c : IsValidUtf8(text) ? std::string(text) : RepairUtf8(text)) {
    if (c == '"' || c == '\\') {
      json += '\\';
      json += c;
    } else if (c == '\n') {
      json += "\\n";
    } else if (static_cast<unsigned char>(c) < 0x20) {
      json += "\\u00";
      json += Digits[c >> 4];
      json += Digits[c & 15];
    } else {
      json += c;
    }
  }
  json += '"';
}

template <class Number>
void WriteNumber(std::string& json, Number number) {
  // JSON has no notation for infinity or NaN.
  json += std::isfinite(number) ? ToText(number) : "null";
}

// References and other values that only exist at run time are not written.
bool IsWritten(const ValueType& type) {
  // Relies on the order of ValueKind: a kind declared behind Map is left out of records.
  return type.Kind <= ValueKind::Map;
}

void Write(std::string& json, const ValueType& type, void* value);

void WriteRecord(std::string& json, const Class& record, void* value) {
  json += '{';
  const std::size_t start = json.size();
  for (const Field& field : record.Fields().Fields) {
    if (!IsWritten(*field.Type)) continue;
    // Members can be skipped, so their index would not tell where a comma belongs. Text behind the
    // opening brace shows that a member came before.
    if (json.size() > start) json += ',';
    WriteText(json, field.Key);
    json += ':';
    Write(json, *field.Type, field.In(value));
  }
  json += '}';
}

void WriteMap(std::string& json, const ValueType& type, void* value) {
  json += '{';
  for (std::size_t i = 0; i < type.Count(value); ++i) {
    if (i > 0) json += ',';
    std::string key;
    Write(key, type.Key(), const_cast<void*>(type.KeyAt(value, i)));
    // JSON keys must be strings, so the number 7 becomes "7", while a text or date already has its
    // quotes.
    json += key.starts_with('"') ? key : '"' + key + '"';
    json += ':';
    Write(json, type.Element(), type.At(value, i));
  }
  json += '}';
}

void Write(std::string& json, const ValueType& type, void* value) {
  if (type.IsNone != nullptr && type.IsNone(value)) {
    json += "null";
    return;
  }
  switch (type.Kind) {
    case ValueKind::Bool:
      json += *static_cast<const bool*>(value) ? "true" : "false";
      return;
    case ValueKind::Float:
      return WriteNumber(json, *static_cast<const float*>(value));
    case ValueKind::Double:
      return WriteNumber(json, *static_cast<const double*>(value));
    case ValueKind::UInt64:
      // Printed from its own unsigned type, so values beyond the signed range stay positive.
      json += std::to_string(*static_cast<const uint64_t*>(value));
      return;
    case ValueKind::Text:
      return WriteText(json, *static_cast<const std::string*>(value));
    case ValueKind::Date:
      return WriteText(json,
                       static_cast<const DateTime*>(value)->ToText("yyyy-MM-dd'T'HH:mm:ss.fff"));
    case ValueKind::Floats:
      for (std::size_t i = 0; i < type.Size / sizeof(float); ++i) {
        // The first number brings the opening bracket and the others a comma. A Size of 12 gives
        // three numbers, as in [1,2,3].
        json += i == 0 ? '[' : ',';
        WriteNumber(json, static_cast<const float*>(value)[i]);
      }
      json += ']';
      return;
    case ValueKind::Record:
      return WriteRecord(json, *type.GetClass(), value);
    case ValueKind::Shared:
      return Write(json, type.Element(), type.At(value, 0));
    case ValueKind::List:
      json += '[';
      for (std::size_t i = 0; i < type.Count(value); ++i) {
        if (i > 0) json += ',';
        Write(json, type.Element(), type.At(value, i));
      }
      json += ']';
      return;
    case ValueKind::Map:
      return WriteMap(json, type, value);
    default:
      // Elements of a list or map are not filtered by IsWritten, so a kind that cannot be written
      // ends up here as null and the JSON stays valid.
      json += HoldsInteger(type) ? std::to_string(GetInteger(type, value)) : "null";
  }
}

}  // namespace

std::string WriteJson(const ValueType& type, const void* value) {
  std::string json;
  // The functions for elements are the same for reading and writing, so they need a non-const
  // pointer.
  Write(json, type, const_cast<void*>(value));
  return json;
}

}  // namespace engine
