/*
 * Checks that text written by players becomes one short, visible line that can't change the markup
 * around it. CleanLine repairs, joins and cuts the text, and SafeLine makes the result literal for
 * RichText.
 */
#include "engine/text/PlayerText.h"

#include <gtest/gtest.h>

#include "engine/text/RichText.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

TEST(PlayerText, BecomesOneValidLineOfLimitedLength) {
  const std::pair<std::string, std::string> cases[] = {
      {"สวัสดี", "สวัสดี"},
      {"  a \t\r\n b  ", "a b"},
      {std::string("a\0\x1b\x7f"
                   "b",
                   5),
       "a b"},
      {"a\u2028\u202E\u3000b", "a b"},
      {"a\u200Bb", "ab"},
      {"An\u00ADna\uFE0F", "Anna"},
      {"\u00AD\u3164\u2800\U000E0041", ""},
      {"a\xFF\xC3", "a\uFFFD\uFFFD"},
      {"12345678", "12345678"},
      {"12345678 ", "12345678"},
      {"123456789", "12345678…"},
      {"1234567😀", "1234567…"},
      {"a" + std::string(10'000, ' ') + "b", "a…"},
  };
  // The limit counts UTF-16 units and excludes the ellipsis. The emoji needs two, so 7 + 2 exceeds
  // 8 and it is dropped whole.
  for (const auto& [written, shown] : cases) EXPECT_EQ(CleanLine(written, 8), shown);
}

TEST(PlayerText, IsNeverMarkup) {
  // The last text becomes a tag only once its invisible character is gone, so cleaning must come
  // before escaping.
  for (const std::string written : {"</color><color=red>x", "a<br>b", "<size=9000>", "<\u200Bb>"}) {
    RichText text;
    text.Read("<i>" + SafeLine(written) + "</i>", true);
    EXPECT_EQ(text.Plain, CleanLine(written));
    EXPECT_EQ(text.Runs.size(), 1U) << written;
  }
}

}  // namespace
}  // namespace engine
