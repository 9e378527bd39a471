#pragma once

#include <concepts>
#include <span>
#include <string>
#include <string_view>
#include <variant>

#include "engine/text/DateTime.h"

namespace engine {

// A value for a placeholder: a number, text, boolean or date. It only refers to texts, so do not
// keep it after the call.
class FormatValue {
 public:
  template <std::integral Integer>
  FormatValue(Integer number) {
    if constexpr (std::same_as<Integer, bool> || std::same_as<Integer, char>) {
      m_Value = number;
    } else if constexpr (std::signed_integral<Integer>) {
      m_Value = int64_t{number};
    } else {
      m_Value = uint64_t{number};
    }
  }
  FormatValue(float number) : m_Value(number) {}
  FormatValue(double number) : m_Value(number) {}
  FormatValue(std::string_view text) : m_Value(text) {}
  FormatValue(const std::string& text) : m_Value(std::string_view{text}) {}
  FormatValue(const char* text) : m_Value(text ? std::string_view{text} : std::string_view{}) {}
  FormatValue(const DateTime& date) : m_Value(date) {}

  // False if the format does not suit the value. Nothing is appended then.
  bool AppendTo(std::string& text, std::string_view format) const;

 private:
  std::variant<std::string_view, char, bool, int64_t, uint64_t, float, double, DateTime> m_Value;
};

// Replaces placeholders such as {0}, {0:n0} and {1,-8}, which is left-aligned with a width of at
// least 8. {{ and }} are braces. Invalid placeholders stay in the text.
std::string FormatList(std::string_view format, std::span<const FormatValue> values);

template <class... Values>
std::string Format(std::string_view format, const Values&... values) {
  return FormatList(format, std::initializer_list<FormatValue>{values...});
}

// Formats a single value, with a number format (N0, F1, P, D2, X, "0.##", "+#;-#;0") or a date
// pattern.
std::string ToText(const FormatValue& value, std::string_view format = {});

}  // namespace engine
