#pragma once

#include <array>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// A number as decimal digits, ready to be rounded and written in any format.
class NumberText {
 public:
  explicit NumberText(int64_t number);
  explicit NumberText(uint64_t number);
  // By the fewest digits that tell it from its neighbours.
  explicit NumberText(double number);
  explicit NumberText(float number);

  // Appends the number in a format such as "N2", "D3" or "#,##0.##"; an empty one gives all its
  // digits. False, with nothing appended, when the format suits no such number.
  bool AppendTo(std::string& text, std::string_view format) const;

 private:
  template <class Number>
  void ReadFloat(Number number);
  void DropZeros();
  // Halves away from zero.
  NumberText RoundedTo(int decimals) const;
  NumberText TimesPowerOfTen(int power) const;
  // The digit that counts ones at power 0, tens at 1, tenths at -1.
  char DigitAt(int power) const;

  void AppendGeneral(std::string& text, int maxDigits) const;
  void AppendFixed(std::string& text, int minPlaces, int decimals, bool isGrouped) const;
  void AppendHex(std::string& text, int minDigits, bool isSmall) const;
  void AppendPattern(std::string& text, std::string_view pattern) const;

  // The value is 0.123... times ten to the m_Point-th, without zeros at either end.
  std::array<char, 24> m_Digits;
  int m_Count = 0;
  int m_Point = 0;
  bool m_IsNegative = false;
  // For whole numbers only, as hexadecimal digits show them.
  std::optional<uint64_t> m_Bits;
  // In place of digits, such as "NaN".
  std::string_view m_Word;
};

}  // namespace engine
