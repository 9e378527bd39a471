/*
 * Checks the way from marked-up text to placed letters. RichText removes the tags and leaves plain
 * text with runs of equal style; TextLayout breaks that text into lines of letters that fit a box;
 * FontFace supplies the glyph of each letter. Positions in the text are byte offsets into the
 * plain text, and they connect the parts: letters, links and carets all refer to them. The layout
 * tests use a real font, so the expected line breaks depend on its widths.
 */
#include "engine/text/TextLayout.h"

#include <gtest/gtest.h>

#include <cstring>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/text/GlyphAtlas.h"

namespace engine {
namespace {

struct TextLayoutTest : testing::Test {
  // Members are initialised in this order, so the application and its scope exist before Style
  // loads its font through Assets::Current().
  Application Game{{.IsHeadless = false, .ContentFolders = {"content"}}};
  Application::Scope Scope{Game};
  TextStyle Style{.Font = Assets::Current().Load<Font>("Ui/Font"), .Size = 20};
  TextLayout Layout;

  // Returns the text of each line in reading order.
  std::string Lines(std::string_view text, Vector2 box) {
    Layout.Arrange(Style, text, box, 1);
    std::string lines;
    for (const TextLayout::Line& line : Layout.Lines()) {
      // A line is a range of letters, and End is not part of it.
      for (uint32_t i = line.First; i < line.End; ++i) {
        const TextLayout::Letter& letter = Layout.Letters()[i];
        const std::string_view rest = std::string_view(Layout.Text().Plain).substr(letter.Begin);
        // The ellipsis is not in the source text and has to be written out. Any other letter may
        // take several bytes, as a Thai letter does together with its marks.
        lines += letter.IsEllipsis ? "…" : rest.substr(0, LetterLength(rest));
      }
      lines += "|";
    }
    return lines;
  }
};

TEST_F(TextLayoutTest, BreaksLinesWhereWordsEnd) {
  // The space at a break stays at the end of its line, so that no byte of the text is lost between
  // lines.
  EXPECT_EQ(Lines("Some words to read", {100, 100}), "Some |words to |read|");
  EXPECT_EQ(Lines("Two\nlines", {100, 100}), "Two\n|lines|");
  // A word wider than the box is broken between letters, as there is no better place.
  EXPECT_EQ(Lines("Unbreakableword", {80, 100}), "Unbreak|ablewor|d|");
  // Thai has no spaces between words. A mark must stay with its letter.
  EXPECT_EQ(Lines("ผู้เล่นที่ดีที่สุด", {80, 100}), "ผู้เล่นที่ดี|ที่สุด|");
  Style.Wraps = false;
  EXPECT_EQ(Lines("Some words to read", {100, 100}), "Some words to read|");
}

TEST_F(TextLayoutTest, CutsOrShrinksWhatDoesNotFit) {
  Style.Overflow = TextOverflow::Ellipsis;
  // The box has the height for one line. With wrapping, the cut keeps to the end of a word;
  // without it, below, letters are added while the ellipsis still fits.
  EXPECT_EQ(Lines("Some words to read", {100, 35}), "Some…|");
  Style.Wraps = false;
  EXPECT_EQ(Lines("Some words to read", {100, 35}), "Some w…|");
  // If a smaller size is allowed, shrinking comes before cutting. The width must then fit into 100
  // but stay above 80, so the text is not made much smaller than necessary.
  Style.MinSize = 5;
  EXPECT_EQ(Lines("Some words to read", {100, 35}), "Some words to read|");
  EXPECT_LE(Layout.Size().x, 100);
  EXPECT_GT(Layout.Size().x, 80);
}

TEST_F(TextLayoutTest, LettersThatTheFontLacksComeFromTheSystem) {
  FontFace& face = Style.Font->Face(30);
  // This is the box of the sign for missing characters. A letter with another width was really
  // found.
  const Rect box = face.Find("\U000F0000").Box;  // a character that no font contains
  for (const char* letter : {"Ж", "😀", "🎉", "👍🏽", "👩‍🚀", "🇹🇭"}) {
    // The letter is doubled to see that only the first one is measured. A flag is two characters,
    // so two flags in a row must be split in the middle.
    EXPECT_EQ(LetterLength(std::string(letter) + letter), std::strlen(letter)) << letter;
    const Glyph& glyph = face.Find(letter);
    EXPECT_NE(glyph.Box.width, box.width) << letter;
    EXPECT_GT(glyph.Box.height, 15) << letter;
    EXPECT_LT(glyph.Box.height, 45) << letter;
    EXPECT_LT(glyph.Advance, 45) << letter;
    // Only the Cyrillic letter is drawn in the text colour. The std::string makes this compare the
    // texts and not the pointers.
    EXPECT_EQ(GlyphAtlas::Current().HasColors(glyph.Page), letter != std::string("Ж")) << letter;
  }
}

TEST_F(TextLayoutTest, AMarkAboveAMarkIsMovedUp) {
  FontFace& face = Style.Font->Face(30);
  // The second text has a tone mark above the vowel sign. Both would overlap if the mark stayed at
  // its usual height.
  const float vowel = face.Find("กี").Box.Max().y, both = face.Find("กี่").Box.Max().y;
  EXPECT_GT(both, vowel + 3);
  // Marks add no width, or the following letters would move away.
  EXPECT_EQ(face.Find("กี่").Advance, face.Find("ก").Advance);
}

TEST_F(TextLayoutTest, FindsLinksAndPlaces) {
  Lines("Read <link=terms>the terms</link> now", {300, 30});
  // Byte 7 of the plain text is the "e" of "the", since tags don't count. The caret is on the left
  // edge and the baseline, so the small offset leads into the letter.
  const Vector2 inLink = Layout.CaretAt(7) + Vector2(1, 2);
  EXPECT_EQ(Layout.LinkAt(inLink), 0);
  EXPECT_EQ(Layout.Text().Links[0], "terms");
  EXPECT_EQ(Layout.ByteAt(inLink), 7u);
  EXPECT_EQ(Layout.LinkAt(Layout.CaretAt(1)), -1);
  EXPECT_EQ(Layout.LinkAt(inLink - Vector2(0, 100)), -1);
}

TEST_F(TextLayoutTest, ThePlaceRightOfALineIsStillOnIt) {
  ASSERT_EQ(Lines("Some words to read\nhere", {100, 200}), "Some |words to |read\n|here|");
  for (const TextLayout::Line& line : Layout.Lines()) {
    // The end of a wrapped line and the start of the next can be the same byte. A point far to the
    // right must give a place before the break, or the caret would jump down a line.
    EXPECT_EQ(Layout.CaretAt(Layout.ByteAt({1000, line.Baseline})).y, line.Baseline);
  }
}

struct TagCase {
  const char* Text;
  const char* Expected;  // each part with its style in front
};

TEST(RichTextTest, SplitsTextAtItsTags) {
  // Tags may overlap, and closing one colour brings back the one around it. Unknown or unfinished
  // tags stay as text, and closing tags without a start vanish. Empty text still has one run.
  const TagCase cases[] = {
      {"plain", "[]plain"},
      {"a<b>b<i>c</b>d</i>e", "[]a[b]b[bi]c[i]d[]e"},
      {"<color=red>r<color=#00ff00>g</color>r</color>n", "[#ff0000]r[#00ff00]g[#ff0000]r[]n"},
      {"<color=\"#fef500\">q</color><#0000FF80>o", "[#fef500]q[#0000ff]o"},
      {"<size=150%>x</size><size=40>y", "[150%]x[40]y"},
      {"one<br>two", "[]one\ntwo"},
      {"1 < 2 <unknown> <b =", "[]1 < 2 <unknown> <b ="},
      {"</b>late</color>", "[]late"},
      {"<s>old</s><link=7>here</link>", "[s]old[link 7]here"},
      {"", "[]"},
  };
  for (const TagCase& test : cases) {
    RichText text;
    text.Read(test.Text, true);
    std::string seen;
    uint32_t begin = 0;
    // Runs store only their end, so each one begins where the last one ended.
    for (const TextRun& run : text.Runs) {
      char look[60] = "";
      if (run.HasColor) {
        // Adding a half rounds to the nearest byte. Alpha is not written, which is why #0000FF80
        // is expected as #0000ff.
        std::snprintf(look, sizeof(look), "#%02x%02x%02x", int(run.Color.r * 255 + 0.5f),
                      int(run.Color.g * 255 + 0.5f), int(run.Color.b * 255 + 0.5f));
      }
      seen += std::string("[") + (run.IsBold ? "b" : "") + (run.IsItalic ? "i" : "") +
              (run.IsStruck ? "s" : "") + look;
      if (run.Scale != 1) seen += std::to_string(int(run.Scale * 100)) + "%";
      if (run.Size > 0) seen += std::to_string(int(run.Size));
      if (run.Link >= 0) seen += "link " + text.Links[std::size_t(run.Link)];
      seen += "]" + text.Plain.substr(begin, run.End - begin);
      begin = run.End;
    }
    EXPECT_EQ(seen, test.Expected) << test.Text;
  }
}

TEST(RichTextTest, ShowsTheTextOfOthersAsItIs) {
  RichText text;
  text.Read("<b>" + EscapeMarkup("<i>Bob</b>") + "</b>!", true);
  EXPECT_EQ(text.Plain, "<i>Bob</b>!");
  ASSERT_EQ(text.Runs.size(), 2u);
  EXPECT_TRUE(text.Runs[0].IsBold && !text.Runs[0].IsItalic);
  // Reading again replaces the earlier content. The escapes are undone with false as well, so none
  // of them remains visible.
  text.Read(EscapeMarkup("<b>"), false);
  EXPECT_EQ(text.Plain, "<b>");
}

}  // namespace
}  // namespace engine
