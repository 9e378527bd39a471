/*
 * Turns numbers into text by working on their decimal digits instead of calculating with floating
 * point. A number is kept as digits without zeros at the end, with m_Point telling how many digits
 * are before the decimal point: 1200 is "12" with 4. The constructors create this form, and
 * RoundedTo and TimesPowerOfTen return changed copies of it. AppendTo picks a standard format or a
 * pattern, and DigitAt supplies the digits for both.
 */
#include "engine/text/NumberText.h"

#include <algorithm>
#include <charconv>
#include <cmath>
#include <limits>

#include "engine/text/PatternPart.h"

namespace engine {

namespace {

// A letter followed by up to two digits.
struct StandardFormat {
  char letter;
  int digits = -1;

  // The format must not be empty. Whatever is refused here, such as "0.0" or "F100", is treated as
  // a pattern by AppendTo.
  static std::optional<StandardFormat> TryRead(std::string_view format) {
    StandardFormat standard{format[0]};
    const bool isLetter = (standard.letter | 0x20) >= 'a' && (standard.letter | 0x20) <= 'z';
    if (!isLetter || format.size() > 3) return std::nullopt;
    if (format.size() == 1) return standard;
    const char* end = format.data() + format.size();
    const auto [rest, error] = std::from_chars(format.data() + 1, end, standard.digits);
    // The sign check refuses "F-1", which from_chars would accept.
    if (error != std::errc{} || rest != end || standard.digits < 0) return std::nullopt;
    return standard;
  }
};

constexpr std::string_view PatternSymbols = "0#.,%";

// The requirements of one section of a pattern.
struct PatternShape {
  int places = 0;
  int minPlaces = 0;
  int decimals = 0;
  int minDecimals = 0;
  int powerOfTen = 0;
  bool isGrouped = false;

  // For "#,##0.0#" this gives 4 places with at least 1, 2 decimals with at least 1, and grouping.
  explicit PatternShape(std::string_view section) {
    bool isBehindPoint = false;
    int commas = 0;
    while (!section.empty()) {
      const auto [symbol, text] = PatternPart::Take(section, PatternSymbols);
      const int count = static_cast<int>(text.size());
      if (symbol == '%') {
        powerOfTen += 2 * count;
      } else if (symbol == '.') {
        isBehindPoint = true;
      } else if (symbol == ',') {
        // A comma first counts as scaling. If a digit place follows before the point, it means
        // grouping instead and the count starts again. So "#,0" groups, while "0,," shows 12000000
        // as 12.
        if (places > 0 && !isBehindPoint) commas += count;
      } else if (symbol != 0 && isBehindPoint) {
        decimals += count;
        if (symbol == '0') minDecimals = decimals;
      } else if (symbol != 0) {
        places += count;
        // After the first 0, each further place is required, even a #: "0##" has at least 3
        // places.
        if (symbol == '0' || minPlaces > 0) minPlaces += count;
        isGrouped |= commas > 0;
        commas = 0;
      }
    }
    // Each comma without a digit after it divides the number by a thousand.
    powerOfTen -= 3 * commas;
  }
};

// The sections for positive numbers, negative numbers and zero.
std::array<std::string_view, 3> SplitSections(std::string_view pattern) {
  std::array<std::string_view, 3> sections;
  size_t index = 0;
  while (!pattern.empty() && index < sections.size()) {
    std::string_view& section = sections[index];
    // Must be read before Take moves pattern forward. A section that has begun keeps its start and
    // only grows at the end.
    const char* begin = section.empty() ? pattern.data() : section.data();
    const auto [symbol, text] = PatternPart::Take(pattern, ";");
    if (symbol == ';') {
      // Several semicolons in a row leave sections empty: "0;;z" has no negative section and "z"
      // for zero. Anything after the third section is ignored.
      index += text.size();
    } else {
      section = {begin, static_cast<size_t>(pattern.data() - begin)};
    }
  }
  return sections;
}

bool HasGroupMarkBehind(int power) {
  // The digits for 1000 and 1000000 have a comma behind them, which gives 1,234,567.
  return power > 0 && power % 3 == 0;
}

}  // namespace

NumberText::NumberText(int64_t number)
    : NumberText(number < 0 ? 0 - static_cast<uint64_t>(number) : static_cast<uint64_t>(number)) {
  // The amount was negated as an unsigned number, because the smallest int64_t has no positive
  // counterpart.
  m_IsNegative = number < 0;
  const bool isShort = number >= std::numeric_limits<int32_t>::min();
  // Hexadecimal formats show these bits. Negative numbers that fit into 32 bits use only 32, so -1
  // becomes FFFFFFFF and not sixteen digits.
  if (m_IsNegative)
    m_Bits = isShort ? static_cast<uint32_t>(number) : static_cast<uint64_t>(number);
}

NumberText::NumberText(uint64_t number) : m_Bits(number) {
  const char* end = std::to_chars(m_Digits.data(), m_Digits.data() + m_Digits.size(), number).ptr;
  m_Count = m_Point = static_cast<int>(end - m_Digits.data());
  DropZeros();
}

NumberText::NumberText(double number) {
  ReadFloat(number);
}

NumberText::NumberText(float number) {
  // A float of this size is an integer, and is shown with all its digits.
  if (std::fabs(number) >= 1e7f) {
    // The shortest text for the float 123456792 is only exact enough to find the float again and
    // would end in 790. As a double, it keeps all digits.
    ReadFloat(double{number});
  } else {
    ReadFloat(number);
  }
}

template <class Number>
void NumberText::ReadFloat(Number number) {
  m_IsNegative = std::signbit(number);
  if (!std::isfinite(number)) {
    m_Word = std::isnan(number) ? "NaN" : m_IsNegative ? "-Infinity" : "Infinity";
    return;
  }
  std::array<char, 32> buffer;
  // Gives the shortest digits that lead back to the same number. 0.00125 becomes "1.25e-03", so
  // the digits are 125.
  const char* end = std::to_chars(buffer.data(), buffer.data() + buffer.size(), std::fabs(number),
                                  std::chars_format::scientific)
                        .ptr;
  const char* c = buffer.data();
  for (; *c != 'e'; ++c) {
    if (*c != '.') m_Digits[m_Count++] = *c;
  }
  // Skips the plus as well, which from_chars does not accept, but keeps a minus.
  c += c[1] == '+' ? 2 : 1;
  std::from_chars(c, end, m_Point);
  // The exponent assumes one digit before the point, while m_Point assumes none: -3 becomes -2, as
  // 0.00125 is 0.125 / 100.
  ++m_Point;
  DropZeros();
}

void NumberText::DropZeros() {
  while (m_Count > 0 && m_Digits[m_Count - 1] == '0') --m_Count;
  // Zero has no digits, no sign and m_Point 0. So -0.004 rounded to two decimals is shown as 0.00
  // without a minus.
  if (m_Count > 0) return;
  m_Point = 0;
  m_IsNegative = false;
}

NumberText NumberText::RoundedTo(int decimals) const {
  NumberText rounded = *this;
  // The number of digits that remain. It is negative if even the first digit is too small to
  // affect the result.
  const int kept = m_Point + decimals;
  if (kept >= m_Count) return rounded;
  // Halves are rounded away from zero, judged by the decimal digits: 1.005 becomes 1.01 with two
  // decimals.
  const bool isUp = kept >= 0 && m_Digits[kept] >= '5';
  int& count = rounded.m_Count = std::max(kept, 0);
  if (isUp) {
    while (count > 0 && m_Digits[count - 1] == '9') --count;
    if (count > 0) {
      ++rounded.m_Digits[count - 1];
    } else {
      // Only nines were left. 9.96 with one decimal loses both nines and becomes "1" with m_Point
      // 2, which is 10.
      rounded.m_Digits[count++] = '1';
      ++rounded.m_Point;
    }
  }
  rounded.DropZeros();
  return rounded;
}

NumberText NumberText::TimesPowerOfTen(int power) const {
  NumberText product = *this;
  // Zero keeps m_Point 0, so that it has only one form.
  if (m_Count > 0) product.m_Point += power;
  return product;
}

char NumberText::DigitAt(int power) const {
  // In 123.45, m_Point is 3, so power -1 leads to index 3, the digit 4. Places outside the stored
  // digits are zeros.
  const int index = m_Point - 1 - power;
  return index >= 0 && index < m_Count ? m_Digits[index] : '0';
}

bool NumberText::AppendTo(std::string& text, std::string_view format) const {
  // Infinity and NaN have no digits and ignore the format.
  if (!m_Word.empty()) {
    text += m_Word;
    return true;
  }
  if (format.empty()) {
    AppendGeneral(text, 0);
    return true;
  }
  const auto standard = StandardFormat::TryRead(format);
  if (!standard) {
    AppendPattern(text, format);
    return true;
  }
  const auto [letter, digits] = *standard;
  const int decimals = digits < 0 ? 2 : digits;
  switch (letter) {
    case 'F':
    case 'f':
      RoundedTo(decimals).AppendFixed(text, 1, decimals, false);
      return true;
    case 'N':
    case 'n':
      RoundedTo(decimals).AppendFixed(text, 1, decimals, true);
      return true;
    case 'P':
    case 'p':
      TimesPowerOfTen(2).RoundedTo(decimals).AppendFixed(text, 1, decimals, true);
      text += '%';
      return true;
    case 'G':
    case 'g':
      AppendGeneral(text, std::max(digits, 0));
      return true;
    case 'D':
    case 'd':
      // Only integers have m_Bits. For other numbers nothing is appended, and the result tells the
      // caller that the format does not suit.
      if (m_Bits) AppendFixed(text, std::max(digits, 1), 0, false);
      return m_Bits.has_value();
    case 'X':
    case 'x':
      if (m_Bits) AppendHex(text, digits, letter == 'x');
      return m_Bits.has_value();
    default:
      return false;
  }
}

void NumberText::AppendGeneral(std::string& text, int maxDigits) const {
  // RoundedTo counts decimals, so subtracting m_Point keeps exactly maxDigits digits in total.
  const NumberText rounded = maxDigits > 0 ? RoundedTo(maxDigits - m_Point) : *this;
  const int exponent = rounded.m_Point - 1;
  // Taken after rounding, which can raise the exponent. 0.0001 is still written out, but 0.00001
  // becomes 1E-05. With "G3", 123456 becomes 1.23E+05.
  const bool isShort = exponent > -5 && exponent < (maxDigits > 0 ? maxDigits : 15);
  if (isShort || rounded.m_Count == 0 || (m_Bits && maxDigits == 0)) {
    rounded.AppendFixed(text, 1, std::max(rounded.m_Count - rounded.m_Point, 0), false);
    return;
  }
  rounded.TimesPowerOfTen(-exponent).AppendFixed(text, 1, rounded.m_Count - 1, false);
  text += exponent < 0 ? "E-" : "E+";
  NumberText(static_cast<int64_t>(std::abs(exponent))).AppendFixed(text, 2, 0, false);
}

void NumberText::AppendFixed(std::string& text, int minPlaces, int decimals, bool isGrouped) const {
  if (m_IsNegative) text += '-';
  // Digits beyond decimals are cut off, so callers round first. With minPlaces 1, 0.5 gets its
  // leading zero, and with 3, -5 becomes -005.
  for (int power = std::max(m_Point, minPlaces) - 1; power >= -decimals; --power) {
    if (power == -1) text += '.';
    text += DigitAt(power);
    if (isGrouped && HasGroupMarkBehind(power)) text += ',';
  }
}

void NumberText::AppendHex(std::string& text, int minDigits, bool isSmall) const {
  // Starts at 1 so that zero has a digit, and stops at 16 because shifting 64 bits by 64 is
  // undefined.
  int digits = 1;
  while (digits < 16 && *m_Bits >> (4 * digits) != 0) ++digits;
  for (int i = std::max(digits, minDigits) - 1; i >= 0; --i) {
    const auto digit = i < 16 ? *m_Bits >> (4 * i) & 0xF : 0;
    text += (isSmall ? "0123456789abcdef" : "0123456789ABCDEF")[digit];
  }
}

void NumberText::AppendPattern(std::string& text, std::string_view pattern) const {
  const std::array<std::string_view, 3> sections = SplitSections(pattern);
  // A negative section brings its own sign, so no minus is added for it.
  bool isOwnSection = m_IsNegative && !sections[1].empty();
  std::string_view section = sections[isOwnSection ? 1 : 0];
  PatternShape shape{section};
  NumberText value = TimesPowerOfTen(shape.powerOfTen).RoundedTo(shape.decimals);
  // The zero section is chosen after rounding: with "+#;-#;0", -0.3 first takes "-#", is rounded
  // to zero and is then shown as 0.
  if (value.m_Count == 0) {
    section = sections[sections[2].empty() ? 0 : 2];
    shape = PatternShape{section};
  }
  if (value.m_IsNegative && !isOwnSection) text += '-';

  // The last decimal shown, either required by a 0 or present in the number. 12.5 with "0.00"
  // gives -2, and 12 with "0.##" gives 0, so no decimals.
  const int lastPower = -std::max(shape.minDecimals, value.m_Count - value.m_Point);
  int power = shape.places - 1;
  const auto appendDigit = [&](int digitPower) {
    text += value.DigitAt(digitPower);
    if (shape.isGrouped && HasGroupMarkBehind(digitPower)) text += ',';
  };
  // If the number has more digits than the pattern, they are placed before its first digit.
  bool isStarted = false;
  const auto start = [&] {
    if (isStarted) return;
    isStarted = true;
    // 1234 with "0" has one place, so 1, 2 and 3 are written here and 4 by the place itself.
    for (int extra = value.m_Point - 1; extra > power; --extra) appendDigit(extra);
  };
  bool hasPoint = false;
  while (!section.empty()) {
    const auto [symbol, part] = PatternPart::Take(section, PatternSymbols);
    if (symbol == 0 || symbol == '%') {
      text += part;
    } else if (symbol == '.') {
      // A pattern such as ".00" has no places before the point, so the whole part of the number
      // must be written now: 12.5 becomes 12.50.
      start();
      if (!hasPoint && lastPower < 0) text += '.';
      hasPoint = true;
    } else if (symbol != ',') {
      start();
      for (size_t i = 0; i < part.size(); ++i, --power) {
        // Before the point, a digit is shown if the number has it or a 0 requires it: 7 becomes
        // 007 with "000", but 7 with "##0".
        const bool isWanted =
            power >= 0 ? power < std::max(shape.minPlaces, value.m_Point) : power >= lastPower;
        if (isWanted) appendDigit(power);
      }
    }
  }
}

}  // namespace engine
