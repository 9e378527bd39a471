/*
 * Stores a registered record as its class name and JSON, optionally wrapped in Base64, and reads
 * it back. The templates in the header pass the record as an untyped pointer with its type_info,
 * which must match, since the fields are found through it. Read throws on a mismatch or damage,
 * but DeserializeBytes gives it a temporary record, so the caller's record stays unchanged.
 */
#include "framework/core/ZarnSerializer.h"

#include "engine/content/Json.h"
#include "engine/text/Base64.h"

namespace framework {
namespace {

using engine::Class;
using engine::ValueType;

// Describes the whole record as one value, the form in which the JSON functions take it.
ValueType RecordType(const std::type_info& type) {
  ValueType record;
  record.Kind = engine::ValueKind::Record;
  record.Own = record.Type = &type;
  return record;
}

const Class& RegisteredClass(const std::type_info& type) {
  const Class* known = Class::Of(type);
  if (known == nullptr) throw std::runtime_error("a class that is not registered cannot be stored");
  return *known;
}

}  // namespace

// The format is the class name on the first line, followed by the members as JSON.
std::string ZarnSerializer::Write(const void* record, const std::type_info& type) {
  return std::string(RegisteredClass(type).FullName()) + "\n" +
         engine::WriteJson(RecordType(type), record);
}

void ZarnSerializer::Read(std::string_view bytes, void* record, const std::type_info& type) {
  const Class& wanted = RegisteredClass(type);
  const std::size_t end = bytes.find('\n');
  // The name must match exactly, so renaming a registered class makes its stored records
  // unreadable.
  if (end == std::string_view::npos || bytes.substr(0, end) != wanted.FullName()) {
    throw std::runtime_error("what is stored is no " + std::string(wanted.FullName()));
  }
  // Members that are missing from the stored data become zero, whatever their default is.
  for (const engine::Field& field : wanted.Fields().Fields) {
    // A field type that cannot create or assign a value is not reset and keeps what the record's
    // constructor set.
    if (field.Type->New && field.Type->Assign) {
      field.Type->Assign(field.In(record), field.Type->New().get());
    }
  }
  if (!engine::ReadJson(bytes.substr(end + 1), RecordType(type), record)) {
    throw std::runtime_error("a stored " + std::string(wanted.FullName()) + " is damaged");
  }
}

std::string ZarnSerializer::ToBase64(std::string_view bytes) {
  return engine::EncodeBase64(bytes);
}

std::string ZarnSerializer::FromBase64(std::string_view text) {
  std::optional<std::string> bytes = engine::DecodeBase64(text);
  if (!bytes) throw std::runtime_error("a stored record is no Base64");
  return *std::move(bytes);
}

}  // namespace framework
