/*
 * Checks how single values become text and how Format puts them into placeholders. ToText takes a
 * value and a format, which is a letter with an optional precision, a pattern of digits, or empty
 * for the shortest exact text. Format splits its text into literal parts and placeholders and
 * applies the same formats after the colon. A placeholder that can't be filled stays in the result
 * as it was written.
 */
#include "engine/text/Format.h"

#include <gtest/gtest.h>

#include <limits>

namespace engine {
namespace {

TEST(Format, WritesNumbers) {
  // Halves are rounded away from zero, judged by the decimal digits and not the binary value:
  // 2.675 is stored slightly below that number and still gives 2.68. A result that rounds to zero
  // loses its minus sign.
  const struct {
    // The value keeps its original type, which changes the result: the int -1 has eight
    // hexadecimal digits, and 0.1f is written as 0.1 and not with the digits of a double.
    FormatValue value;
    // Up to three sections stand for positive, negative and zero. The negative section gets no
    // automatic sign, and -0.001 uses the zero section because it rounds to zero. A comma directly
    // before the point divides by a thousand: 1234567 becomes 1234.6.
    const char* format;
    const char* text;
  } cases[] = {
      {1234567, "n0", "1,234,567"},
      {-1234.5, "N2", "-1,234.50"},
      {999.995, "N2", "1,000.00"},
      {2.5, "n0", "3"},
      {-2.5f, "F0", "-3"},
      {2.675, "F2", "2.68"},
      {-0.001, "F2", "0.00"},
      {0.1234f, "P", "12.34%"},
      {12.0, "P0", "1,200%"},
      {-7, "D3", "-007"},
      {255, "X4", "00FF"},
      {-1, "x", "ffffffff"},
      {std::numeric_limits<int64_t>::min(), "", "-9223372036854775808"},
      {std::numeric_limits<uint64_t>::max(), "N0", "18,446,744,073,709,551,615"},
      // Patterns.
      {7, "00", "07"},
      {123, "00", "123"},
      {0.5, "##.##", ".5"},
      {1.0, "##.##", "1"},
      {0, "##.##", ""},
      {12.5, "0.0000", "12.5000"},
      {12.345, "0.##", "12.35"},
      {0.004, "0.##", "0"},
      {0.01, "0.##", "0.01"},
      {1234567.891, "#,##0.##", "1,234,567.89"},
      {0.5, "#,##0.##", "0.5"},
      {1234.0, "#,#.##", "1,234"},
      {5.5, " 0.##", " 5.5"},
      {0.256, "0.0%", "25.6%"},
      {1234567, "0,.0", "1234.6"},
      {3, "+#;-#;0", "+3"},
      {-3, "+#;-#;0", "-3"},
      {0, "+#;-#;0", "0"},
      {-1500.25, "+#,##0.##;#,##0.##;0", "1,500.25"},
      {-0.001, "+#,##0.##;#,##0.##;0", "0"},
      {-4, "0.0", "-4.0"},
      {42, "'No. '0 \\#", "No. 42 #"},
      {1234567, "000-0000", "123-4567"},
      // Without a format, the result is the shortest text that can be read back as the same number.
      {0.1f, "", "0.1"},
      {0.1 + 0.2, "", "0.30000000000000004"},
      {123456792.0f, "", "123456792"},
      {100000.0, "", "100000"},
      {1e-7, "", "1E-07"},
      {-2.5e20, "", "-2.5E+20"},
      {1234.5678, "G3", "1.23E+03"},
      {0.00012345, "G2", "0.00012"},
      {std::numeric_limits<double>::quiet_NaN(), "N2", "NaN"},
      {-std::numeric_limits<float>::infinity(), "0.0", "-Infinity"},
  };
  for (const auto& [value, format, text] : cases) {
    EXPECT_EQ(ToText(value, format), text) << "format " << format;
  }
}

TEST(Format, FillsPlaceholders) {
  const std::string name = "Mali";
  EXPECT_EQ(Format("{1} has {0:n0} of {2}", 1500, name, 2.5f), "Mali has 1,500 of 2.5");
  // Doubled braces are literal ones. The inner pair remains as the placeholder.
  EXPECT_EQ(Format("{{{0}}} {1}", true, 'x'), "{True} x");
  // A positive width aligns to the right and a negative one to the left. Width counts characters
  // and not bytes: the two Thai letters take six bytes but still get one space.
  EXPECT_EQ(Format("[{0,4}|{0,-4:00}|{1,3}]", 7, "กก"), "[   7|07  | กก]");
  EXPECT_EQ(Format("{0:dd/MM/yy HH:mm}", DateTime::FromUnixSeconds(86400)), "02/01/70 00:00");
  EXPECT_EQ(Format("no placeholder"), "no placeholder");
}

TEST(Format, LeavesBadPlaceholdersVisible) {
  // There is one argument, the double 1.5, so index 1 is out of range, and D2 fails because D is
  // for integers. Huge widths and indices must be refused as well, not overflow.
  for (const char* format : {"{1}", "{}", "{x}", "{-1}", "{0", "0}", "{0:q5}", "{0:D2}", "{0,x}",
                             "{0,999999999}", "{99999999999999999999}", "%s %n"}) {
    EXPECT_EQ(Format(format, 1.5), format);
  }
  EXPECT_EQ(Format("{ {0} }", 1), "{ 1 }");
}

}  // namespace
}  // namespace engine
