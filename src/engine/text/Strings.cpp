/*
 * Compares, converts, cuts and parses UTF-8 text with fixed rules instead of a locale. The
 * comparisons rest on SkipCommonStart, which shortens two views until their first difference is in
 * front, so that callers judge by what remains. Case conversion looks up single characters in
 * CaseRanges, and the comparisons use the same table. Trim and Split return views, so the text
 * must outlive their results.
 */
#include "engine/text/Strings.h"

#include <algorithm>
#include <charconv>
#include <cmath>

namespace engine {

namespace {

// A range of capital letters: the first and the last one, the step between them, and the difference
// to the small letters.
struct CaseRange {
  char32_t first;
  char32_t last;
  // With step 2, capital and small letters alternate, such as 0x0100 and 0x0101.
  int step;
  int toSmall;
};

// Only letters whose length in UTF-8 is the same in both cases.
constexpr CaseRange CaseRanges[] = {
    // Latin
    {0x0041, 0x005A, 1, 32},
    {0x00C0, 0x00D6, 1, 32},
    {0x00D8, 0x00DE, 1, 32},
    {0x0100, 0x012E, 2, 1},
    {0x0132, 0x0136, 2, 1},
    {0x0139, 0x0147, 2, 1},
    {0x014A, 0x0176, 2, 1},
    {0x0178, 0x0178, 1, -121},
    {0x0179, 0x017D, 2, 1},
    {0x01A0, 0x01A0, 1, 1},
    {0x01AF, 0x01AF, 1, 1},
    {0x1E00, 0x1E94, 2, 1},
    {0x1EA0, 0x1EFE, 2, 1},
    // Greek
    {0x0386, 0x0386, 1, 38},
    {0x0388, 0x038A, 1, 37},
    {0x038C, 0x038C, 1, 64},
    {0x038E, 0x038F, 1, 63},
    {0x0391, 0x03A1, 1, 32},
    {0x03A3, 0x03AB, 1, 32},
    // Cyrillic
    {0x0400, 0x040F, 1, 80},
    {0x0410, 0x042F, 1, 32},
    {0x0460, 0x0480, 2, 1},
    {0x048A, 0x04BE, 2, 1},
    {0x04C0, 0x04C0, 1, 15},
    {0x04C1, 0x04CD, 2, 1},
    {0x04D0, 0x052E, 2, 1},
};

// The order of the tests matters: the difference is unsigned and would wrap around for a letter
// before the first one.
bool IsInRange(char32_t letter, char32_t first, char32_t last, int step) {
  return letter >= first && letter <= last && (letter - first) % step == 0;
}

char32_t ToLower(char32_t letter) {
  for (const auto& [first, last, step, toSmall] : CaseRanges) {
    // A negative difference works too, because unsigned addition wraps around: 0x0178 with -121
    // gives 0x00FF.
    if (IsInRange(letter, first, last, step)) return letter + toSmall;
  }
  return letter;
}

char32_t ToUpper(char32_t letter) {
  for (const auto& [first, last, step, toSmall] : CaseRanges) {
    // Shifting the range lets one table serve both directions: 0x00E9 lies between 0x00E0 and
    // 0x00F6 and becomes 0x00C9.
    if (IsInRange(letter, first + toSmall, last + toSmall, step)) return letter - toSmall;
  }
  return letter;
}

char ToLowerAscii(char letter) {
  return letter >= 'A' && letter <= 'Z' ? static_cast<char>(letter + 32) : letter;
}

bool IsAscii(char letter) {
  // Where char is signed, bytes from 0x80 on are negative and would pass the test without the
  // cast.
  return static_cast<unsigned char>(letter) < 0x80;
}

// Removes the first character from the text and returns it as a small letter.
char32_t TakeLower(std::string_view& text) {
  if (!IsAscii(text[0])) return ToLower(TakeCharacter(text));
  const char letter = ToLowerAscii(text[0]);
  text.remove_prefix(1);
  return letter;
}

// Removes the common start from both texts, ignoring the letter case.
void SkipCommonStart(std::string_view& text, std::string_view& start) {
  // Each round skips equal ASCII letters byte by byte, and then at most one pair of longer
  // characters, which need decoding and the table.
  for (;;) {
    size_t length = 0;
    const size_t end = std::min(text.size(), start.size());
    while (length < end && IsAscii(text[length]) &&
           ToLowerAscii(text[length]) == ToLowerAscii(start[length])) {
      ++length;
    }
    text.remove_prefix(length);
    start.remove_prefix(length);
    // The length is tested first, because one of the texts is empty then and has no first byte. An
    // ASCII letter here is a real difference, as no case range links ASCII to longer characters.
    if (length == end || IsAscii(text[0]) || IsAscii(start[0])) return;

    // Works on copies, so that characters that differ stay in front of both texts for
    // CompareIgnoreCase.
    std::string_view textRest = text;
    std::string_view startRest = start;
    if (TakeLower(textRest) != TakeLower(startRest)) return;
    text = textRest;
    start = startRest;
  }
}

template <class Map>
std::string MapCharacters(std::string_view text, Map map) {
  std::string mapped;
  mapped.reserve(text.size());
  while (!text.empty()) AppendCharacter(mapped, map(TakeCharacter(text)));
  return mapped;
}

// Compares instead of subtracting, since differences of unsigned sizes and characters would wrap
// around.
int Order(auto a, auto b) {
  return a < b ? -1 : a > b ? 1 : 0;
}

template <class Number>
std::optional<Number> TryParse(std::string_view text) {
  text = Trim(text);
  // from_chars does not accept a plus sign. In "+-5" the sign is kept, so that parsing fails.
  if (text.starts_with('+') && !text.starts_with("+-")) text.remove_prefix(1);
  Number number{};
  const char* end = text.data() + text.size();
  const auto [rest, error] = std::from_chars(text.data(), end, number);
  // Text after the number, as in "12px", leaves rest before the end.
  if (error != std::errc{} || rest != end) return std::nullopt;
  if constexpr (std::floating_point<Number>) {
    // from_chars also reads "inf" and "nan".
    if (!std::isfinite(number)) return std::nullopt;
  }
  return number;
}

}  // namespace

std::string ToLower(std::string_view text) {
  return MapCharacters(text, [](char32_t letter) { return ToLower(letter); });
}

std::string ToUpper(std::string_view text) {
  return MapCharacters(text, [](char32_t letter) { return ToUpper(letter); });
}

bool EqualsIgnoreCase(std::string_view a, std::string_view b) {
  // The sizes can be compared first, because the letters in CaseRanges have the same length in
  // both cases.
  return a.size() == b.size() && CompareIgnoreCase(a, b) == 0;
}

bool StartsWithIgnoreCase(std::string_view text, std::string_view start) {
  SkipCommonStart(text, start);
  return start.empty();
}

bool EndsWithIgnoreCase(std::string_view text, std::string_view end) {
  return text.size() >= end.size() && EqualsIgnoreCase(text.substr(text.size() - end.size()), end);
}

int CompareIgnoreCase(std::string_view a, std::string_view b) {
  SkipCommonStart(a, b);
  // If one text is the start of the other, the shorter one comes first. Otherwise the first
  // difference decides, as small letters: "_" comes before "Z", which counts as "z".
  if (a.empty() || b.empty()) return Order(a.size(), b.size());
  return Order(TakeLower(a), TakeLower(b));
}

int CompareNames(std::string_view a, std::string_view b) {
  const int order = CompareIgnoreCase(a, b);
  // Names that differ only in case are ordered by their bytes, so "Bob" comes before "bob" and
  // sorting gives the same result each time.
  return order != 0 ? order : Order(a, b);
}

std::string_view Trim(std::string_view text) {
  constexpr std::string_view Blanks = " \t\r\n\f\v";
  const size_t first = text.find_first_not_of(Blanks);
  if (first == std::string_view::npos) return {};
  return text.substr(first, text.find_last_not_of(Blanks) - first + 1);
}

std::vector<std::string_view> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string_view> parts;
  // An empty separator would be found at 0 forever, so the text stays whole. There is at least one
  // part: "a,,b" gives three, and an empty text gives one empty part.
  size_t end = separator.empty() ? std::string_view::npos : text.find(separator);
  while (end != std::string_view::npos) {
    parts.push_back(text.substr(0, end));
    text.remove_prefix(end + separator.size());
    end = text.find(separator);
  }
  parts.push_back(text);
  return parts;
}

// Joins the parts between the matches, so inserted text is not searched again. If there is nothing
// to look for, the text is returned unchanged.
std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
  std::string replaced;
  const std::vector<std::string_view> parts = Split(text, what);
  for (size_t i = 0; i < parts.size(); ++i) {
    if (i > 0) replaced += with;
    replaced += parts[i];
  }
  return replaced;
}

std::optional<int64_t> TryParseInt64(std::string_view text) {
  return TryParse<int64_t>(text);
}
std::optional<int32_t> TryParseInt(std::string_view text) {
  return TryParse<int32_t>(text);
}
std::optional<double> TryParseDouble(std::string_view text) {
  return TryParse<double>(text);
}
std::optional<float> TryParseFloat(std::string_view text) {
  return TryParse<float>(text);
}

}  // namespace engine
