/*
 * Checks the basic text functions on UTF-8: repair and cutting, letter case, splitting and
 * replacing, and reading numbers. The cases concentrate on the edges, such as broken bytes, empty
 * texts and the limits of the number types. Functions that read numbers return nothing unless the
 * whole text, apart from outer spaces, is a valid number.
 */
#include "engine/text/Strings.h"

#include <gtest/gtest.h>

#include <unordered_map>

namespace engine {
namespace {

TEST(Utf8, RepairsBrokenText) {
  const struct {
    std::string_view text;
    std::string_view repaired;
  } cases[] = {
      {"a\u0E01\U0001F600", "a\u0E01\U0001F600"},
      {"\xE0\xB8", "\uFFFD\uFFFD"},                      // ends too early
      {"\xC0\xAF!", "\uFFFD\uFFFD!"},                    // more bytes than necessary
      {"\xED\xA0\x80", "\uFFFD\uFFFD\uFFFD"},            // half of a surrogate pair
      {"\xF4\x90\x80\x80", "\uFFFD\uFFFD\uFFFD\uFFFD"},  // above the highest character
      {"\x80"
       "b",
       "\uFFFD"
       "b"},
  };
  for (const auto& [text, repaired] : cases) {
    EXPECT_EQ(RepairUtf8(text), repaired);
    // Text counts as valid exactly when the repair has nothing to change.
    EXPECT_EQ(IsValidUtf8(text), text == repaired);
  }
}

TEST(Utf8, CutsBetweenCharacters) {
  const std::string text = "ก\U0001F600b";
  // The emoji is a surrogate pair: 1 + 2 + 1 = 4.
  EXPECT_EQ(Utf16Length(text), 4u);
  // A limit of 2 would fall inside the pair, so the emoji is left out completely and the result is
  // shorter than the limit.
  EXPECT_EQ(CutToUtf16Length(text, 2), "ก");
  EXPECT_EQ(CutToUtf16Length(text, 3), "ก\U0001F600");
  EXPECT_EQ(CutToUtf16Length(text, 9), text);
}

TEST(Strings, ChangesLetterCase) {
  // The signs ÷ and × lie among the accented letters in Unicode but have no case. A plain shift of
  // the whole range would change them.
  EXPECT_EQ(ToLower("Hall ÉŁŸŽ ΆΩ ЁЖ ẤƯ ÷× ฉ"), "hall éłÿž άω ёж ấư ÷× ฉ");
  EXPECT_EQ(ToUpper("hall éłÿž άω ёж ấư ÷× ฉ"), "HALL ÉŁŸŽ ΆΩ ЁЖ ẤƯ ÷× ฉ");
}

TEST(Strings, ComparesWithoutLetterCase) {
  EXPECT_TRUE(EqualsIgnoreCase("Scene/HALL.É", "scene/hall.é"));
  EXPECT_FALSE(EqualsIgnoreCase("hall", "halls"));
  EXPECT_TRUE(StartsWithIgnoreCase("Ünder", "ÜN"));
  EXPECT_TRUE(EndsWithIgnoreCase("Map.HD", ".hd"));
  // The text is shorter than the ending, which must be checked before the comparison.
  EXPECT_FALSE(EndsWithIgnoreCase("hd", ".hd"));
  // By bytes, "B" comes before "a", so this order and the next one hold only if case is ignored.
  EXPECT_LT(CompareIgnoreCase("apple", "Banana"), 0);
  EXPECT_GT(CompareIgnoreCase("Zoe", "amy"), 0);
  EXPECT_EQ(CompareIgnoreCase("Amy", "aMY"), 0);
  EXPECT_NE(CompareNames("Amy", "amy"), 0);
}

TEST(Strings, SplitsTexts) {
  using Parts = std::vector<std::string_view>;
  EXPECT_EQ(Split("a,,b,", ","), (Parts{"a", "", "b", ""}));
  // An empty text has one empty part, not none.
  EXPECT_EQ(Split("", ","), Parts{""});
  EXPECT_EQ(Split("a||b", "||"), (Parts{"a", "b"}));
  EXPECT_EQ(Trim(" \t a b\r\n"), "a b");
  EXPECT_EQ(Trim(" \n"), "");
  // The search goes on behind each inserted text. Otherwise the new X would be found again without
  // end.
  EXPECT_EQ(Replace("aXXbX", "X", "XX"), "aXXXXbXX");
  EXPECT_EQ(Replace("abc", "", "-"), "abc");
}

TEST(Strings, ReadsNumbers) {
  EXPECT_EQ(TryParseInt(" +12 "), 12);
  EXPECT_EQ(TryParseInt("-2147483648"), INT32_MIN);
  EXPECT_EQ(TryParseInt64("9223372036854775807"), INT64_MAX);
  // 2147483648 is one more than the largest int. Overflow gives nothing instead of a wrapped or
  // limited value.
  for (const char* text : {"", "1.5", "2147483648", "1 2", "0x10", "+-1", "1,000"}) {
    EXPECT_EQ(TryParseInt(text), std::nullopt) << text;
  }
  EXPECT_EQ(TryParseFloat("1.5e3"), 1500.0f);
  EXPECT_EQ(TryParseDouble(" -.25"), -0.25);
  // The decimal sign is a point, and only finite numbers count: 1e999 is too large for a double
  // and fails like "inf".
  for (const char* text : {"", "1,5", "nan", "inf", "1e999", "1.5x"}) {
    EXPECT_EQ(TryParseDouble(text), std::nullopt) << text;
  }
}

}  // namespace
}  // namespace engine
