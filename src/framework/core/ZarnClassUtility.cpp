/*
 * Reads simple configuration text and converts names and numbers held as text.
 * DeserializeConfigFile first lets RemoveComments drop the comments, which relies on QuotedLength
 * to step over literals, and then splits what remains into lines and keys. The number conversions
 * fall back to 0 instead of throwing.
 */
#include "framework/core/ZarnClassUtility.h"

#include <vector>

#include "engine/device/HostAddress.h"
#include "engine/text/Strings.h"
#include "framework/log/ZarnLogStackFrame.h"

namespace framework {
namespace {

// Returns the length of the string literal that starts the text, with its quotes; 0 without one.
std::size_t QuotedLength(std::string_view text) {
  if (text.starts_with('"')) {
    for (std::size_t i = 1; i < text.size() && text[i] != '\n'; ++i) {
      if (text[i] == '\\') {
        ++i;
      } else if (text[i] == '"') {
        return i + 1;
      }
    }
    // A quote that is not closed on its line is no literal, so the caller copies it as a plain
    // character and goes on looking for comments behind it.
    return 0;
  }
  // A verbatim string, @"...", may span lines and writes a quote as "".
  if (!text.starts_with("@\"")) return 0;
  // Each round jumps from an opening quote past the next one, and a doubled quote starts another
  // round. For @"a""b" the end moves from 1 to 4 and then to 7, the whole length.
  std::size_t end = 1;
  while (end < text.size() && text[end] == '"') {
    const std::size_t close = text.find('"', end + 1);
    if (close == std::string_view::npos) return end > 1 ? end : 0;
    end = close + 1;
  }
  return end;
}

std::string RemoveComments(std::string_view text) {
  std::string result;
  while (!text.empty()) {
    std::size_t length = 1;
    if (text.starts_with("/*") && text.find("*/", 2) != std::string_view::npos) {
      text.remove_prefix(text.find("*/", 2) + 2);
      continue;
    }
    if (text.starts_with("//")) {
      result += '\n';
      // Without a newline, find returns npos and the minimum becomes size - 1, so the rest of the
      // text is removed.
      text.remove_prefix(std::min(text.find('\n'), text.size() - 1) + 1);
      continue;
    }
    if (const std::size_t quoted = QuotedLength(text)) length = quoted;
    result += text.substr(0, length);
    text.remove_prefix(length);
  }
  return result;
}

}  // namespace

engine::OrderedMap<std::string, std::string> ZarnClassUtility::DeserializeConfigFile(
    std::string_view text) {
  engine::OrderedMap<std::string, std::string> values;
  // Turning \r into \n leaves empty lines after Windows line ends. They contain no '=' and are
  // skipped below.
  const std::string plain = engine::Replace(RemoveComments(std::string(text) + "\r\n"), "\r", "\n");
  for (std::string_view line : engine::Split(plain, "\n")) {
    const std::vector<std::string_view> parts = engine::Split(line, "=");
    // Only the second part is kept, so a=b=c stores b under a.
    if (parts.size() >= 2) values.Set(std::string(parts[0]), std::string(parts[1]));
  }
  return values;
}

std::string ZarnClassUtility::DNSLookup(const std::string& domain) {
  const std::string address = engine::FindHostAddress(domain);
  return address.empty() ? domain : address;
}

std::string ZarnClassUtility::SplitCamelCase(std::string_view input) {
  constexpr std::string_view whole = "AGI";
  if (input.find("OCDC") != input.npos) return std::string(input);
  if (input.ends_with(whole)) {
    // The recursion splits what is left without the suffix: PlayerDataAGI gives "Player Data" and
    // then "AGI", with no space between them.
    return SplitCamelCase(engine::Replace(std::string(input), whole, "")) + std::string(whole);
  }
  std::string text;
  for (const char letter : input) {
    if (letter >= 'A' && letter <= 'Z') text += ' ';
    text += letter;
  }
  return std::string(engine::Trim(text));
}

std::string ZarnClassUtility::GetCurrentMethod(std::size_t index) {
  const std::vector<ZarnLogStackFrame> stack = ZarnLogStackFrame::GetCallstack();
  return ++index < stack.size() ? stack[index].MethodName : "";  // the first is this function
}

int32_t ZarnDatabaseUtility::ConvertIntFromString(std::string_view value) {
  return engine::TryParseInt(value).value_or(0);
}

float ZarnDatabaseUtility::ConvertFloatFromString(std::string_view value) {
  return engine::TryParseFloat(value).value_or(0);
}

int8_t ZarnDatabaseUtility::ConvertSbyteFromString(std::string_view value) {
  const int32_t number = ConvertIntFromString(value);
  // A number outside -128 to 127 gives 0 and does not wrap: "300" becomes 0, not 44.
  return std::in_range<int8_t>(number) ? int8_t(number) : 0;
}

int16_t ZarnDatabaseUtility::ConvertShortFromString(std::string_view value) {
  const int32_t number = ConvertIntFromString(value);
  return std::in_range<int16_t>(number) ? int16_t(number) : 0;
}

}  // namespace framework
