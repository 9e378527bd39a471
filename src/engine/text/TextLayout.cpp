/*
 * Turns styled text into placed letters, lines and stripes, and finds links, carets and bytes at
 * positions. Arrange reads the tags, loads the letters, breaks lines, shrinks or cuts them if the
 * style wants it, and finally places them. The steps share m_Letters, m_Lines, m_Size and m_Scale,
 * so their order matters. They calculate in pixels, with y growing upwards and 0 at the top of the
 * box. The position queries need the pens that Place sets.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>
#include <cmath>

#include "engine/text/LineBreaks.h"
#include "engine/text/Utf8.h"

namespace engine {
namespace {

constexpr std::string_view Ellipsis = "…";

// Characters that belong to the letter before them, such as accents, Thai and Lao signs, joiners
// and variation selectors. LetterLength does not end a letter in front of one.
constexpr bool IsMark(char32_t c) {
  return (c >= 0x0300 && c <= 0x036F) || c == 0x0E31 || (c >= 0x0E33 && c <= 0x0E3A) ||
         (c >= 0x0E47 && c <= 0x0E4E) || (c >= 0x0483 && c <= 0x0489) || c == 0x0EB1 ||
         (c >= 0x0EB3 && c <= 0x0EBC) || (c >= 0x0EC8 && c <= 0x0ECD) || c == 0x200D ||
         (c >= 0x20D0 && c <= 0x20FF) || (c >= 0xFE00 && c <= 0xFE0F) ||
         (c >= 0x1F3FB && c <= 0x1F3FF);  // the colours of emoji's skin
}

// Two of these regional indicators together make one flag.
constexpr bool IsHalfOfFlag(char32_t c) {
  return c >= 0x1F1E6 && c <= 0x1F1FF;
}

// No kerning for digits, so that the digits of counters do not move.
constexpr bool WantsKerning(char c) {
  // Looks at the first byte of a letter. The last test accepts everything beyond ASCII.
  return (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z') || (c & 0x80) != 0;
}

}  // namespace

// Returns the bytes of what a reader sees as one letter. It goes on while the next character is a
// mark, follows a joiner or completes a flag.
std::size_t LetterLength(std::string_view text) {
  if (text.empty()) return 0;
  constexpr char32_t Joiner = 0x200D;  // makes one emoji of two
  std::string_view rest = text;
  char32_t last = TakeCharacter(rest);
  bool isFlag = IsHalfOfFlag(last);
  while (!rest.empty()) {
    std::string_view next = rest;
    const char32_t character = TakeCharacter(next);
    // Only the second character can complete a flag, so four halves in a row are two letters and
    // not one.
    const bool endsFlag = std::exchange(isFlag, false) && IsHalfOfFlag(character);
    if (!IsMark(character) && last != Joiner && !endsFlag) break;
    last = character;
    rest = next;
  }
  return text.size() - rest.size();
}

void TextLayout::Arrange(const TextStyle& style, std::string_view text, Vector2 box,
                         float pixelsPerUnit) {
  m_Style = style;
  m_PixelsPerUnit = pixelsPerUnit;
  // Shrink may have left a smaller scale from an earlier text, and LoadLetters picks its faces by
  // it.
  m_Scale = 1;
  m_Text.Read(text, style.HasTags);
  box *= pixelsPerUnit;
  const float width = style.Wraps ? box.x : Unlimited;
  if (style.Wraps) FindLineBreaks(m_Text.Plain, m_MayBegin);
  LoadLetters();
  BreakLines(width, 1);
  // A minimum size of 0 turns shrinking off. Cutting comes afterwards, so letters are lost only if
  // the shrunken text is still too large.
  if (style.MinSize > 0 && style.MinSize < style.Size && !Fits(box)) Shrink(box);
  if (style.Overflow == TextOverflow::Ellipsis) CutToFit(box);
  Place(box);
}

FontFace& TextLayout::FaceOf(const TextRun& run, int outline) const {
  // A run's own size replaces the style's, and m_Scale shrinks both. A style size of 20 with a run
  // at 120% and two pixels per unit gives a face of 48 pixels.
  const float size = run.Size > 0 ? run.Size : m_Style.Size * run.Scale;
  return m_Style.Font->Face(int(std::round(size * m_Scale * m_PixelsPerUnit)),
                            run.IsBold || m_Style.IsBold, outline);
}

bool TextLayout::IsItalic(const Letter& letter) const {
  return m_Style.IsItalic || m_Text.Runs[letter.Run].IsItalic;
}

const Glyph& TextLayout::Outline(const Letter& letter, int pixels) const {
  // An ellipsis keeps the Begin of the letter that it replaced, so its text cannot come from
  // there.
  const std::string_view text =
      letter.IsEllipsis ? Ellipsis : std::string_view(m_Text.Plain).substr(letter.Begin);
  return FaceOf(m_Text.Runs[letter.Run], pixels).Find(text.substr(0, LetterLength(text)));
}

void TextLayout::LoadLetters() {
  m_Letters.clear();
  const std::string_view text = m_Text.Plain;
  std::size_t place = 0;
  for (std::size_t run = 0; run < m_Text.Runs.size(); ++run) {
    FontFace& face = FaceOf(m_Text.Runs[run]);
    const std::size_t end = m_Text.Runs[run].End;
    const std::size_t firstOfRun = m_Letters.size();
    while (place < end) {
      // The letter ends with its run at the latest. A mark with another style than its base
      // becomes a letter of its own.
      const std::size_t length = LetterLength(text.substr(place, end - place));
      const char c = text[place];
      Letter letter;
      letter.Begin = uint32_t(place);
      letter.Run = uint16_t(run);
      letter.IsBlank = c == ' ' || c == '\n' || c == '\t' || c == '\r';
      // The letter keeps the address of the glyph, so the font must keep the glyph in place as
      // long as the letters are used.
      letter.Picture = &face.Find(letter.IsBlank ? " " : text.substr(place, length));
      letter.Advance = c == '\n' || c == '\r' ? 0 : letter.Picture->Advance;
      // Kerning changes the advance of the letter before. Pairs across two runs are left out,
      // because their pictures can come from different faces.
      if (m_Letters.size() > firstOfRun && WantsKerning(c)) {
        Letter& before = m_Letters.back();
        if (WantsKerning(text[before.Begin])) {
          before.Advance += face.Kerning(text.substr(before.Begin, place + length - before.Begin),
                                         *before.Picture, *letter.Picture);
        }
      }
      m_Letters.push_back(letter);
      place += length;
    }
  }
}

// Fills each line as far as possible. The scale is applied to the advances of the loaded letters,
// so Shrink can try sizes without loading glyphs.
void TextLayout::BreakLines(float width, float scale) {
  m_Lines.clear();
  m_Size = {};
  std::size_t first = 0;
  std::size_t mayEnd = 0;  // last letter so far with which a line may begin
  bool isParagraph = true;
  float pen = Indent(0) * scale;
  for (std::size_t i = 0; i < m_Letters.size(); ++i) {
    const Letter& letter = m_Letters[i];
    if (m_Text.Plain[letter.Begin] == '\n') {
      // The line break belongs to the line that it ends. After a final one, the last EndLine call
      // adds an empty line.
      EndLine(first, i + 1, isParagraph, scale);
      first = mayEnd = i + 1;
      isParagraph = true;
      pen = Indent(first) * scale;
      continue;
    }
    if (m_Style.Wraps && i > first && m_MayBegin[letter.Begin]) mayEnd = i;
    pen += letter.Advance * scale;
    // Blanks may stand out beyond the width. A line takes at least one letter, even if that is too
    // wide, or the loop would create empty lines.
    if (pen > width + 0.5f && !letter.IsBlank && i > first) {
      // Without a place to break, the word is split before this letter.
      const std::size_t end = mayEnd > first ? mayEnd : i;
      EndLine(first, end, isParagraph, scale);
      first = mayEnd = end;
      isParagraph = false;
      pen = 0;
      // The letters after the break move to the new line. With a width of 80 and letters of 10,
      // "hello world" overflows at "r"; if a line may begin at "w", the new one starts with a pen
      // of 30 for "wor".
      for (std::size_t k = end; k <= i; ++k) pen += m_Letters[k].Advance * scale;
    }
  }
  EndLine(first, m_Letters.size(), isParagraph, scale);
  m_Size.y = Height();
}

void TextLayout::EndLine(std::size_t first, std::size_t end, bool beginsParagraph, float scale) {
  Line line;
  line.First = uint32_t(first);
  line.End = uint32_t(end);
  line.BeginsParagraph = beginsParagraph;
  float pen = beginsParagraph ? Indent(first) * scale : 0;
  int lastRun = -1;
  for (std::size_t i = first; i < end; ++i) {
    const Letter& letter = m_Letters[i];
    pen += letter.Advance * scale;
    // Blanks at the end do not count, so they do not shift centred or right-aligned lines.
    if (!letter.IsBlank) line.Width = pen;
    // Letters of a run share a face, so its height is looked up once per run.
    if (letter.Run == lastRun) continue;
    lastRun = letter.Run;
    const FontFace& face = FaceOf(m_Text.Runs[letter.Run]);
    line.Ascent = std::max(line.Ascent, face.Ascent() * scale);
    line.Descent = std::max(line.Descent, face.Descent() * scale);
  }
  // Happens for an empty text and after a final line break. The line still needs a height, for
  // example for the caret, and takes it from the last run.
  if (first == end) {
    const std::size_t run =
        first < m_Letters.size() ? m_Letters[first].Run : m_Text.Runs.size() - 1;
    const FontFace& face = FaceOf(m_Text.Runs[run]);
    line.Ascent = face.Ascent() * scale;
    line.Descent = face.Descent() * scale;
  }
  m_Size.x = std::max(m_Size.x, line.Width);
  m_Lines.push_back(line);
}

// Depends on the style's size, not on that of the run. The trial scale of Shrink is not included,
// so BreakLines and EndLine multiply by it. The index may be one past the last letter.
float TextLayout::Indent(std::size_t letter) const {
  if (letter >= m_Letters.size()) return 0;
  const TextRun& run = m_Text.Runs[m_Letters[letter].Run];
  return run.FirstIndent * m_Style.Size * m_Scale * m_PixelsPerUnit;
}

float TextLayout::Height() const {
  float height = 0;
  for (std::size_t i = 0; i < m_Lines.size(); ++i) {
    // There is spacing between lines, but not after the last one.
    const bool isLast = i + 1 == m_Lines.size();
    // Two lines of 20 pixels with a spacing of 1.5 are 50 high.
    height += (m_Lines[i].Ascent + m_Lines[i].Descent) * (isLast ? 1 : m_Style.LineSpacing);
  }
  return height;
}

bool TextLayout::Fits(Vector2 box) const {
  // The tolerance of half a pixel matches the one in BreakLines. Otherwise a line that was
  // accepted there could count as too wide here.
  return m_Size.x <= box.x + 0.5f && m_Size.y <= box.y + 0.5f;
}

void TextLayout::Shrink(Vector2 box) {
  const float width = m_Style.Wraps ? box.x : Unlimited;
  float tooLarge = 1;
  float fitting = m_Style.MinSize / m_Style.Size;
  // Halves the range six times, on scaled advances. From size 40 to a minimum of 20, the scales
  // 0.5 to 1 are narrowed to about 0.008, or a third of a unit. If no trial fits, the minimum
  // remains.
  for (int i = 0; i < 6; ++i) {
    const float middle = (tooLarge + fitting) / 2;
    BreakLines(width, middle);
    (Fits(box) ? fitting : tooLarge) = middle;
  }
  // Real letters of this size can be slightly wider than scaled ones, so smaller sizes are tried
  // too.
  const float step = 1 / (m_Style.Size * m_PixelsPerUnit);
  const float least = m_Style.MinSize / m_Style.Size;
  for (int i = 0; i < 3; ++i) {
    // Each try makes the style's size one pixel smaller, but not less than the minimum. The scale
    // must be set before LoadLetters, which chooses the faces by it. If no try fits, the last one
    // stays.
    m_Scale = std::max(fitting - float(i) * step, least);
    LoadLetters();
    BreakLines(width, 1);
    if (Fits(box)) break;
  }
}

void TextLayout::CutToFit(Vector2 box) {
  if (Fits(box)) return;
  std::size_t kept = m_Lines.size();
  const std::size_t all = kept;
  // Drops whole lines from the bottom first, but keeps one even if it is too high.
  while (kept > 1 && Height() > box.y + 0.5f) {
    m_Lines.pop_back();
    --kept;
  }
  m_Size = {0, Height()};
  std::size_t end = m_Letters.size();
  for (std::size_t i = 0; i < kept; ++i) {
    Line& line = m_Lines[i];
    // A line is cut if it is too wide, and the last one kept also if lines after it were dropped,
    // to show that text is missing.
    const bool isCut = line.Width > box.x + 0.5f || (i + 1 == kept && kept < all);
    if (isCut && line.End > line.First) {
      FontFace& face = FaceOf(m_Text.Runs[m_Letters[line.First].Run]);
      const Glyph& dots = face.Find(Ellipsis);
      float width = line.BeginsParagraph ? Indent(line.First) : 0;
      for (uint32_t k = line.First; k < line.End; ++k) width += m_Letters[k].Advance;
      // Removes letters until the ellipsis fits and does not follow a blank, but keeps the first
      // letter. With a box of 100, an ellipsis of 12 and eleven letters of 10, eight letters
      // remain and the line is 92 wide.
      while (line.End > line.First + 1 &&
             (m_Letters[line.End - 1].IsBlank || width + dots.Advance > box.x)) {
        width -= m_Letters[--line.End].Advance;
      }
      line.Width = width + dots.Advance;
      // The ellipsis replaces the first letter that does not fit.
      Letter& letter = m_Letters[std::min<std::size_t>(line.End, m_Letters.size() - 1)];
      letter.Picture = &dots;
      letter.Advance = dots.Advance;
      letter.IsBlank = false;
      letter.IsEllipsis = true;
      line.End = std::min<uint32_t>(line.End + 1, uint32_t(m_Letters.size()));
    }
    end = line.End;
    m_Size.x = std::max(m_Size.x, line.Width);
  }
  // Letters cut from earlier lines stay in the list, but no line covers them.
  m_Letters.resize(end);
}

void TextLayout::Place(Vector2 box) {
  m_Stripes.clear();
  const bool hasWidth = box.x < Unlimited;
  const bool hasHeight = box.y < Unlimited;
  const Vector2 place = PointOf(m_Style.Alignment);
  // A side without a limit has no edge to align to, so the text starts at 0 there. In a box of
  // 100, a text 40 high with a place.y of 0.5 starts at -30.
  float top = hasHeight ? -std::round((box.y - m_Size.y) * (1 - place.y)) : 0;
  for (Line& line : m_Lines) {
    // Puts the baseline on a whole pixel. The top itself keeps its fraction, so the rounding does
    // not add up over many lines.
    line.Baseline = std::round(top - line.Ascent);
    line.Left = hasWidth ? std::round((box.x - line.Width) * place.x) : 0;
    float pen = line.Left + (line.BeginsParagraph ? Indent(line.First) : 0);
    for (uint32_t i = line.First; i < line.End; ++i) {
      Letter& letter = m_Letters[i];
      letter.Pen = {pen, line.Baseline};
      pen += letter.Advance;
      const TextRun& run = m_Text.Runs[letter.Run];
      if (!run.IsStruck && !run.IsUnderlined) continue;
      const float ascent = FaceOf(run).Ascent();
      const float thickness = std::max(1.0f, std::round(ascent / 14));
      const float y = std::round(line.Baseline + ascent * (run.IsStruck ? 0.28f : -0.12f));
      // A stripe goes on while run and height are the same, so a run that continues on the next
      // line gets a new stripe there. The heights can be compared exactly, because they result
      // from the same rounded calculation.
      const bool goesOn =
          !m_Stripes.empty() && m_Stripes.back().Run == letter.Run && m_Stripes.back().Place.y == y;
      if (goesOn) {
        m_Stripes.back().Place.width = pen - m_Stripes.back().Place.x;
      } else {
        m_Stripes.push_back({{letter.Pen.x, y, letter.Advance, thickness}, letter.Run});
      }
    }
    top -= (line.Ascent + line.Descent) * m_Style.LineSpacing;
  }
}

// Returns the nearest line in reading order: the first one for points above the text, the last one
// for points below it, and the following one for points in the gap between two lines. There must
// be at least one line.
const TextLayout::Line& TextLayout::LineAt(float y) const {
  for (const Line& line : m_Lines) {
    if (y > line.Baseline - line.Descent) return line;
  }
  return m_Lines.back();
}

int TextLayout::LinkAt(Vector2 point) const {
  if (m_Lines.empty()) return -1;
  const Line& line = LineAt(point.y);
  // LineAt also returns a line for points above or below it, which must not hit a link.
  if (point.y > line.Baseline + line.Ascent || point.y < line.Baseline - line.Descent) return -1;
  for (uint32_t i = line.First; i < line.End; ++i) {
    const Letter& letter = m_Letters[i];
    if (point.x >= letter.Pen.x && point.x < letter.Pen.x + letter.Advance) {
      return m_Text.Runs[letter.Run].Link;
    }
  }
  return -1;
}

Vector2 TextLayout::CaretAt(uint32_t byte) const {
  if (m_Lines.empty()) return {};
  for (const Line& line : m_Lines) {
    for (uint32_t i = line.First; i < line.End; ++i) {
      // A byte inside a letter of several bytes gives the place of the next letter.
      if (m_Letters[i].Begin >= byte) return m_Letters[i].Pen;
    }
  }
  const Line& last = m_Lines.back();
  // After a final line break the last line has no letters, and the caret stands at its start.
  if (last.First == last.End) return {last.Left, last.Baseline};
  const Letter& letter = m_Letters[last.End - 1];
  return {letter.Pen.x + letter.Advance, letter.Pen.y};
}

// The reverse of CaretAt. A point in the left half of a letter gives the place before it, and one
// in the right half the place after it.
uint32_t TextLayout::ByteAt(Vector2 point) const {
  if (m_Lines.empty()) return 0;
  const Line& line = LineAt(point.y);
  for (uint32_t i = line.First; i < line.End; ++i) {
    const Letter& letter = m_Letters[i];
    // The place after the blank at which a line ends is already on the next one.
    const bool endsLine = letter.IsBlank && i + 1 == line.End && &line != &m_Lines.back();
    if (endsLine || point.x < letter.Pen.x + letter.Advance / 2) return letter.Begin;
  }
  // The point is behind the line's last letter, so the place is where the next letter begins, or
  // the end of the text.
  return line.End < m_Letters.size() ? m_Letters[line.End].Begin : uint32_t(m_Text.Plain.size());
}

}  // namespace engine
