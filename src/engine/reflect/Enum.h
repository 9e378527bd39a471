#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

// The names and values of an enumeration, in the order of the declaration.
class EnumTable {
 public:
  // The members are given as in the declaration: "None, Party = 4, Custom".
  EnumTable(std::string_view name, std::string_view members);

  std::string_view Name() const { return m_Name; }
  const std::vector<std::pair<std::string, int64_t>>& Members() const { return m_Members; }
  // None for a value that has no name.
  const std::string* NameOf(int64_t value) const;
  // Accepts a name, or a number as text.
  std::optional<int64_t> Parse(std::string_view text, bool ignoreCase = true) const;

 private:
  std::string_view m_Name;
  std::vector<std::pair<std::string, int64_t>> m_Members;
};

// Declares an enumeration that can be read and written by name. Values must be literals.
//   ENUM(RoomKind, int32_t, None, Party = 4, Custom);
// Use MEMBER_ENUM inside a class.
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

// The name of the member, or its number if it has none.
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
