#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A number as decimal digits, which can be rounded and formatted.
class NumberText {
 public:
  explicit NumberText(int64_t number);
  explicit NumberText(uint64_t number);
  // Uses the shortest digits that identify the number.
  explicit NumberText(double number);
  explicit NumberText(float number);

  // Appends the number in a format such as "N2", "D3" or "#,##0.##". An empty format gives all
  // digits. False if the format does not suit the number. Nothing is appended then.
  bool AppendTo(std::string& text, std::string_view format) const;

 private:
  template <class Number>
  void ReadFloat(Number number);
  void DropZeros();
  // Rounds halves away from zero.
  NumberText RoundedTo(int decimals) const;
  NumberText TimesPowerOfTen(int power) const;
  // Power 0 is the digit of the ones, 1 that of the tens, and -1 that of the tenths.
  char DigitAt(int power) const;

  void AppendGeneral(std::string& text, int maxDigits) const;
  void AppendFixed(std::string& text, int minPlaces, int decimals, bool isGrouped) const;
  void AppendHex(std::string& text, int minDigits, bool isSmall) const;
  void AppendPattern(std::string& text, std::string_view pattern) const;

  // The value is 0.123... * 10^m_Point. The digits have no zeros at either end.
  std::array<char, 24> m_Digits;
  int m_Count = 0;
  int m_Point = 0;
  bool m_IsNegative = false;
  // The number for the hexadecimal format. Only set for integers.
  std::optional<uint64_t> m_Bits;
  // Used instead of digits, for example "NaN".
  std::string_view m_Word;
};

}  // namespace engine
