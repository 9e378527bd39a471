#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// The members of one enumeration, by name and value, in the order of their declaration.
class EnumTable {
 public:
  // From the text of the declaration's members: "None, Party = 4, Custom".
  EnumTable(std::string_view name, std::string_view members);

  std::string_view Name() const { return m_Name; }
  const std::vector<std::pair<std::string, int64_t>>& Members() const { return m_Members; }
  // None for a value that has no name.
  const std::string* NameOf(int64_t value) const;
  // A name, in any letter case when asked, or a number as text.
  std::optional<int64_t> Parse(std::string_view text, bool ignoreCase = true) const;

 private:
  std::string_view m_Name;
  std::vector<std::pair<std::string, int64_t>> m_Members;
};

// Declares an enumeration whose members can be read and written as text. Values are literals.
//   ENUM(RoomKind, int32_t, None, Party = 4, Custom);
// Inside a class, MEMBER_ENUM does the same.
#define ENUM(Type, Underlying, ...)                              \
  enum class Type : Underlying { __VA_ARGS__ };                  \
  inline const ::engine::EnumTable& EnumTableOf(Type) {          \
    static const ::engine::EnumTable table(#Type, #__VA_ARGS__); \
    return table;                                                \
  }                                                              \
  static_assert(true)
#define MEMBER_ENUM(Type, Underlying, ...)                       \
  enum class Type : Underlying { __VA_ARGS__ };                  \
  friend inline const ::engine::EnumTable& EnumTableOf(Type) {   \
    static const ::engine::EnumTable table(#Type, #__VA_ARGS__); \
    return table;                                                \
  }                                                              \
  static_assert(true)

// The member's name, or its number where it has none.
template <class E>
std::string EnumText(E value) {
  const std::string* name = EnumTableOf(value).NameOf(int64_t(value));
  return name ? *name : std::to_string(int64_t(value));
}

template <class E>
std::optional<E> ParseEnum(std::string_view text, bool ignoreCase = true) {
  const auto value = EnumTableOf(E()).Parse(text, ignoreCase);
  return value ? std::optional<E>(E(*value)) : std::nullopt;
}

template <class E>
E ParseEnumOr(std::string_view text, E fallback, bool ignoreCase = true) {
  return ParseEnum<E>(text, ignoreCase).value_or(fallback);
}

}  // namespace engine
