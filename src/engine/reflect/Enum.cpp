/*
 * Builds the table of an enumeration from the text of its declaration and looks up names and
 * numbers in it. The constructor repeats the compiler's numbering, and both lookups search the
 * members in order.
 */
#include "engine/reflect/Enum.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"

namespace engine {

EnumTable::EnumTable(std::string_view name, std::string_view members) : m_Name(name) {
  int64_t value = 0;
  for (std::string_view entry : describe::SplitList(members)) {
    const std::size_t equals = entry.find('=');
    if (equals != std::string_view::npos) {
      // Base 0 also reads 0x and octal literals.
      value = std::strtoll(std::string(Trim(entry.substr(equals + 1))).c_str(), nullptr, 0);
    }
    // Counts on from the last value: "None, Party = 4, Custom" gives 0, 4 and 5.
    m_Members.emplace_back(Trim(entry.substr(0, equals)), value++);
  }
}

// If two members share a value, the first one declared gives the name.
const std::string* EnumTable::NameOf(int64_t value) const {
  for (const auto& [name, memberValue] : m_Members) {
    if (memberValue == value) return &name;
  }
  return nullptr;
}

std::optional<int64_t> EnumTable::Parse(std::string_view text, bool ignoreCase) const {
  text = Trim(text);
  for (const auto& [name, value] : m_Members) {
    if (ignoreCase ? EqualsIgnoreCase(name, text) : name == text) return value;
  }
  // A number is accepted even if no member has it.
  return TryParseInt64(text);
}

}  // namespace engine
