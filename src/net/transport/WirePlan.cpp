/*
 * Turns the registered fields of a record class into a list of steps that tell how each member is
 * written and read. WirePlanOf looks up the record's type in a cache of its thread and calls
 * MakePlan on a miss. MakePlan takes the fields in their registered order and asks Choose for the
 * kind of each field or list element. What cannot be sent ends the process in Refuse, so a plan
 * that is returned has a kind for each field.
 */
#include "net/transport/WirePlan.h"

#include <cstdio>
#include <cstdlib>
#include <unordered_map>

#include "engine/core/Demangle.h"
#include "engine/reflect/Class.h"

namespace net {
namespace {

using engine::Field;
using engine::ValueKind;
using engine::ValueType;
using Kind = WireStep::Kind;

// A record that cannot be sent is a bug in the program. The first test that sends it finds it.
[[noreturn]] void Refuse(const std::type_info& type, std::string_view member, const char* why) {
  // The length is passed along, because a string_view need not end in a zero.
  std::fprintf(stderr, "%s.%.*s %s\n", engine::Demangle(type).c_str(), int(member.size()),
               member.data(), why);
  std::abort();
}

// Relies on the order of the enumerators: only integers may stand between Int8 and UInt64.
bool IsInteger(ValueKind kind) {
  return kind >= ValueKind::Int8 && kind <= ValueKind::UInt64;
}

// An explicit form decides first, and the result tells whether the type fits it. kind may be set
// even if the result is false, so use it only after true.
bool Choose(const ValueType& type, Wire form, Kind& kind) {
  const bool isNumber = IsInteger(type.Kind) || type.Kind == ValueKind::Enum;
  switch (form) {
    case Wire::Byte:
      kind = Kind::Byte;
      return isNumber;
    case Wire::Short:
    case Wire::UShort:
      kind = Kind::Short;
      return isNumber;
    case Wire::Int:
      kind = Kind::Int;
      return isNumber;
    case Wire::Name:
    case Wire::NameOrEmpty:
      kind = form == Wire::Name ? Kind::Name : Kind::NameOrEmpty;
      return type.Kind == ValueKind::Enum;
    case Wire::Seconds:
      kind = Kind::Seconds;
      return type.Kind == ValueKind::Date;
    case Wire::Hundredths:
      kind = Kind::Hundredths;
      return type.Kind == ValueKind::Float;
    case Wire::SignedHundredths:
      kind = Kind::SignedHundredths;
      return type.Kind == ValueKind::Float;
    case Wire::Flag:
      kind = Kind::Flag;
      return type.Kind == ValueKind::Bool;
    case Wire::Secret:
      kind = Kind::Secret;
      return type.Kind == ValueKind::Text;
    // Array and NeverNone describe the list itself, so its elements get the kind that follows from
    // their type.
    case Wire::Plain:
    case Wire::Array:
    case Wire::NeverNone:
      break;
  }
  switch (type.Kind) {
    case ValueKind::Bool:
      kind = Kind::Boolean;
      return true;
    case ValueKind::Int8:
    case ValueKind::UInt8:
    case ValueKind::Enum:
      kind = Kind::Byte;
      return true;
    case ValueKind::Int16:
    case ValueKind::UInt16:
      kind = Kind::Short;
      return true;
    case ValueKind::Int32:
    case ValueKind::UInt32:
      kind = Kind::Int;
      return true;
    case ValueKind::Float:
      kind = Kind::Float;
      return true;
    case ValueKind::Text:
      kind = Kind::String;
      return true;
    case ValueKind::Shared:
      kind = Kind::Record;
      return true;
    // UInt64 and Date end here unless the field names a form, such as Int or Seconds. A list
    // within a list is refused with every form.
    default:
      return false;
  }
}

std::vector<WireStep> MakePlan(const std::type_info& type) {
  const engine::Class* recordClass = engine::Class::Of(type);
  if (recordClass == nullptr) Refuse(type, "", "travels but is not registered");
  std::vector<WireStep> plan;
  for (const Field& field : recordClass->Fields().Fields) {
    const Wire form = Wire(field.Form);
    WireStep step;
    step.Member = &field;
    step.Offset = field.Offset;
    if (field.Type->Kind == ValueKind::List) {
      const ValueType& element = field.Type->Element();
      step.What = Kind::List;
      step.IsArray = form == Wire::Array;
      step.IsNeverNone = form == Wire::NeverNone;
      if (!Choose(element, form, step.Element)) Refuse(type, field.Name, "has no wire form");
    } else if (!Choose(*field.Type, form, step.What)) {
      Refuse(type, field.Name, "has no wire form");
    }
    // Neighbouring flags are numbered within groups of eight. Ten in a row get bits 0 to 7, then 0
    // and 1, and IsLastFlag stays set on the eighth and the tenth. A field of another kind in
    // between starts a new group.
    if (step.What == Kind::Flag && !plan.empty() && plan.back().What == Kind::Flag &&
        plan.back().Bit < 7) {
      plan.back().IsLastFlag = false;
      step.Bit = uint8_t(plan.back().Bit + 1);
    }
    step.IsLastFlag = step.What == Kind::Flag;
    plan.push_back(step);
  }
  return plan;
}

}  // namespace

const std::vector<WireStep>& WirePlanOf(const ZarnIUdpRakNetMessage& record) {
  // The key is the address of the type's description, because comparing type names would be slower.
  thread_local std::unordered_map<const std::type_info*, std::vector<WireStep>> plans;
  // A run of records of one class skips the lookup. The pointer stays valid while the map grows,
  // because unordered_map does not move its elements and nothing is erased here.
  thread_local const std::type_info* lastType = nullptr;
  thread_local const std::vector<WireStep>* last = nullptr;
  const std::type_info* type = &typeid(record);
  if (type == lastType) return *last;
  auto found = plans.find(type);
  if (found == plans.end()) found = plans.emplace(type, MakePlan(*type)).first;
  lastType = type;
  last = &found->second;
  return *last;
}

}  // namespace net
