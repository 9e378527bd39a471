/*
 * Builds text from a format string with numbered placeholders. FormatList copies the plain
 * stretches and hands the inside of each brace pair to AppendPlaceholder, which parses it, lets
 * FormatValue append the value and then pads it. A failing step appends nothing and returns false,
 * and FormatList then keeps the braces as ordinary text. ToText uses the same
 * FormatValue::AppendTo for a single value.
 */
#include "engine/text/Format.h"

#include <algorithm>
#include <charconv>

#include "engine/text/NumberText.h"
#include "engine/text/Utf8.h"

namespace engine {

namespace {

// A placeholder such as {0,1001} is over this limit, so it counts as invalid and stays in the
// text.
constexpr int MaxWidth = 1000;

// The parts of a placeholder: index, width and format.
struct Placeholder {
  size_t index = 0;
  int width = 0;
  std::string_view format;

  bool TryRead(std::string_view inside) {
    // The colon is searched first, so that commas behind it belong to the format: "0:#,0" has
    // index 0, no width and the format "#,0".
    const size_t colon = inside.find(':');
    if (colon != std::string_view::npos) format = inside.substr(colon + 1);
    std::string_view head = inside.substr(0, colon);
    const size_t comma = head.find(',');
    if (comma != std::string_view::npos && !TryReadNumber(head.substr(comma + 1), width)) {
      return false;
    }
    return TryReadNumber(head.substr(0, comma), index) && std::abs(width) <= MaxWidth;
  }

 private:
  template <class Number>
  static bool TryReadNumber(std::string_view text, Number& number) {
    while (text.starts_with(' ')) text.remove_prefix(1);
    while (text.ends_with(' ')) text.remove_suffix(1);
    const char* end = text.data() + text.size();
    const auto [rest, error] = std::from_chars(text.data(), end, number);
    // The whole text must be a number. "1x", an empty text and a number too large for the type are
    // all refused.
    return error == std::errc{} && rest == end;
  }
};

void Pad(std::string& text, size_t start, int width) {
  // Only the part from start on is measured, in UTF-16 units. With a width of -8, "abc" gets five
  // blanks behind it. A longer text is not cut.
  const size_t length = Utf16Length(std::string_view{text}.substr(start));
  const auto wanted = static_cast<size_t>(std::abs(width));
  if (length < wanted) text.insert(width < 0 ? text.size() : start, wanted - length, ' ');
}

bool AppendPlaceholder(std::string& text, std::string_view inside,
                       std::span<const FormatValue> values) {
  Placeholder placeholder;
  if (!placeholder.TryRead(inside) || placeholder.index >= values.size()) return false;
  const size_t start = text.size();
  if (!values[placeholder.index].AppendTo(text, placeholder.format)) return false;
  if (placeholder.width != 0) Pad(text, start, placeholder.width);
  return true;
}

// Joins several lambdas into one visitor. The generic number case only gets the types that have no
// case of their own.
template <class... Cases>
struct Overloaded : Cases... {
  using Cases::operator()...;
};
template <class... Cases>
Overloaded(Cases...) -> Overloaded<Cases...>;

}  // namespace

bool FormatValue::AppendTo(std::string& text, std::string_view format) const {
  return std::visit(Overloaded{
                        [&](std::string_view value) { return text += value, true; },
                        [&](char value) { return text += value, true; },
                        [&](bool value) { return text += value ? "True" : "False", true; },
                        [&](const DateTime& value) {
                          text += format.empty() ? value.ToText() : value.ToText(format);
                          return true;
                        },
                        [&](auto number) { return NumberText{number}.AppendTo(text, format); },
                    },
                    m_Value);
}

std::string FormatList(std::string_view format, std::span<const FormatValue> values) {
  std::string text;
  // Short texts such as clocks need no allocation, so the space is only reserved for longer ones.
  if (format.size() > text.capacity()) text.reserve(format.size() + 16);
  while (!format.empty()) {
    const size_t plain = std::min(format.find_first_of("{}"), format.size());
    text += format.substr(0, plain);
    format.remove_prefix(plain);
    if (format.empty()) break;

    size_t length = 1;
    if (format.starts_with("{{") || format.starts_with("}}")) {
      text += format[0];
      length = 2;
    } else {
      // A single closing brace never starts a placeholder. For "{0:n0}", end is 5, the inside is
      // "0:n0" and six characters are consumed.
      const size_t end = format[0] == '{' ? format.find('}') : std::string_view::npos;
      if (end != std::string_view::npos &&
          AppendPlaceholder(text, format.substr(1, end - 1), values)) {
        length = end + 1;
      } else {
        // Only the brace is consumed here, so the text behind it is scanned again and may still
        // contain a valid placeholder.
        text += format[0];
      }
    }
    format.remove_prefix(length);
  }
  return text;
}

std::string ToText(const FormatValue& value, std::string_view format) {
  std::string text;
  // An unsuitable format falls back to the plain form: 1.5 with "D2" gives "1.5". This needs the
  // failed call to have left the text empty.
  if (!value.AppendTo(text, format)) value.AppendTo(text, {});
  return text;
}

}  // namespace engine
