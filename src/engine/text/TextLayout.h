#pragma once

#include <cstdint>
#include <string_view>
#include <vector>

#include "engine/math/Alignment.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Shared.h"
#include "engine/text/Font.h"
#include "engine/text/RichText.h"

namespace engine {

// What happens to text that does not fit.
ENUM(TextOverflow, uint8_t, Show, Ellipsis);

struct TextStyle {
  Shared<engine::Font> Font;
  float Size = 24;    // letter height in canvas units
  float MinSize = 0;  // above 0: the text becomes smaller until it fits, but not smaller than this
  float LineSpacing = 1;
  engine::Alignment Alignment = engine::Alignment::Left;
  TextOverflow Overflow = TextOverflow::Show;
  bool Wraps = true;
  bool HasTags = true;
  bool IsBold = false;
  bool IsItalic = false;
};

// Breaks a text into lines and positions its letters in a box. Reuse one object for several texts
// to save allocations. All results are in pixels from the upper left corner of the box, with y
// upwards.
class TextLayout {
 public:
  static constexpr float Unlimited = 1e6f;

  struct Letter {
    const Glyph* Picture = nullptr;
    Vector2 Pen;  // on the baseline
    float Advance = 0;
    uint32_t Begin = 0;  // in the plain text, in bytes
    uint16_t Run = 0;
    bool IsBlank = false;
    bool IsEllipsis = false;
  };
  struct Line {
    uint32_t First = 0;  // index of the first letter
    uint32_t End = 0;
    float Width = 0;
    float Ascent = 0;
    float Descent = 0;
    float Baseline = 0;
    float Left = 0;
    bool BeginsParagraph = false;
  };
  // A line that underlines letters or strikes them through.
  struct Stripe {
    Rect Place;
    uint16_t Run = 0;
  };

  void Arrange(const TextStyle& style, std::string_view text, Vector2 box, float pixelsPerUnit);

  Vector2 Size() const { return m_Size; }
  const RichText& Text() const { return m_Text; }
  const std::vector<Letter>& Letters() const { return m_Letters; }
  const std::vector<Line>& Lines() const { return m_Lines; }
  const std::vector<Stripe>& Stripes() const { return m_Stripes; }
  bool IsItalic(const Letter& letter) const;
  // The outline of a letter.
  const Glyph& Outline(const Letter& letter, int pixels) const;

  // The index in Text().Links of the link at this point, or -1.
  int LinkAt(Vector2 point) const;
  // CaretAt gives the position of the caret before this byte of the plain text, on the baseline.
  // ByteAt is the reverse.
  Vector2 CaretAt(uint32_t byte) const;
  uint32_t ByteAt(Vector2 point) const;

 private:
  FontFace& FaceOf(const TextRun& run, int outline = 0) const;
  void LoadLetters();
  void BreakLines(float width, float scale);
  void EndLine(std::size_t first, std::size_t end, bool beginsParagraph, float scale);
  bool Fits(Vector2 box) const;
  void Shrink(Vector2 box);
  void CutToFit(Vector2 box);
  void Place(Vector2 box);
  float Indent(std::size_t letter) const;
  float Height() const;
  const Line& LineAt(float y) const;

  TextStyle m_Style;
  float m_PixelsPerUnit = 1;
  float m_Scale = 1;  // factor by which the text was made smaller
  RichText m_Text;
  std::vector<uint8_t> m_MayBegin;
  std::vector<Letter> m_Letters;
  std::vector<Line> m_Lines;
  std::vector<Stripe> m_Stripes;
  Vector2 m_Size;
};

// The length in bytes of the first letter with its marks; 0 for an empty text.
std::size_t LetterLength(std::string_view text);

}  // namespace engine
