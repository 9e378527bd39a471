/*
 * Turns a record into one line of text for logs. ToText walks the wire plan of the record, finds
 * each member by its offset from the start of the object, and passes its address, type and wire
 * form to Append. Append chooses the cast by the kind of the type. It calls itself for list
 * elements and ToText for nested records, so these appear in place inside the outer text.
 */
#include "engine/core/Demangle.h"
#include "engine/text/DateTime.h"
#include "engine/text/Format.h"
#include "net/transport/WirePlan.h"

namespace net {
namespace {

using engine::ValueKind;
using engine::ValueType;

constexpr std::size_t MaxElements = 20;

// The value must point to an object of exactly the described type, because the casts are
// unchecked. The form matters only for texts, where Secret hides the content.
void Append(std::string& text, const ValueType& type, Wire form, const void* value) {
  switch (type.Kind) {
    case ValueKind::Bool:
      text += *static_cast<const bool*>(value) ? "true" : "false";
      break;
    case ValueKind::Int8:
      text += std::to_string(*static_cast<const int8_t*>(value));
      break;
    case ValueKind::UInt8:
      text += std::to_string(*static_cast<const uint8_t*>(value));
      break;
    case ValueKind::Int16:
      text += std::to_string(*static_cast<const int16_t*>(value));
      break;
    case ValueKind::UInt16:
      text += std::to_string(*static_cast<const uint16_t*>(value));
      break;
    case ValueKind::Int32:
      text += std::to_string(*static_cast<const int32_t*>(value));
      break;
    case ValueKind::UInt32:
      text += std::to_string(*static_cast<const uint32_t*>(value));
      break;
    case ValueKind::Float:
      text += engine::Format("{0}", *static_cast<const float*>(value));
      break;
    case ValueKind::Date:
      text += static_cast<const engine::DateTime*>(value)->ToText();
      break;
    case ValueKind::Enum: {
      // The number is read as signed in the width of the enumeration, so a single byte 0xFF gives
      // -1.
      const int64_t number = type.Size == 1   ? *static_cast<const int8_t*>(value)
                             : type.Size == 2 ? *static_cast<const int16_t*>(value)
                                              : *static_cast<const int32_t*>(value);
      const std::string* name = type.Enum().NameOf(number);
      text += name ? *name : std::to_string(number);
      break;
    }
    case ValueKind::Text:
      text +=
          form == Wire::Secret ? "(secret)" : '"' + *static_cast<const std::string*>(value) + '"';
      break;
    case ValueKind::Shared:
      if (type.IsNone(value)) {
        text += "none";
      } else {
        text += static_cast<const ZarnIUdpRakNetMessage*>(type.At(const_cast<void*>(value), 0))
                    ->ToText();
      }
      break;
    case ValueKind::List: {
      if (type.IsNone(value)) {
        text += "none";
        break;
      }
      const std::size_t count = type.Count(value);
      text += '[';
      for (std::size_t i = 0; i < count && i < MaxElements; ++i) {
        if (i > 0) text += ", ";
        // The form is passed on, so the texts in a list marked Secret are hidden too.
        Append(text, type.Element(), form, type.At(const_cast<void*>(value), i));
      }
      // With 25 elements, the text shows the first 20 and ends with ", ... 25 in all]".
      text += count > MaxElements ? ", ... " + std::to_string(count) + " in all]" : "]";
      break;
    }
    default:
      text += '?';
      break;
  }
}

}  // namespace

std::string ZarnIUdpRakNetMessage::ToText() const {
  std::string text = engine::Demangle(typeid(*this));
  // Removes the namespaces: "net::Foo" becomes "Foo{". Without a colon, rfind returns npos, and
  // npos + 1 is 0, which keeps the whole name.
  text = text.substr(text.rfind(':') + 1) + "{";
  const char* record = static_cast<const char*>(dynamic_cast<const void*>(this));
  bool isFirst = true;
  for (const WireStep& step : WirePlanOf(*this)) {
    if (!std::exchange(isFirst, false)) text += ", ";
    text += std::string(step.Member->Name) + " = ";
    Append(text, *step.Member->Type, Wire(step.Member->Form), record + step.Offset);
  }
  return text + "}";
}

}  // namespace net
