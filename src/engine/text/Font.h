#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A letter with its marks, as a font draws it at one size: pixels, y up from the baseline.
struct Glyph {
  int Page = -1;  // Its page in the GlyphAtlas; -1 if it has nothing to show.
  Rect Uv;
  Rect Box;  // seen from the pen
  float Advance = 0;
};

// A font at one size in pixels. Without a display it draws nothing and measures roughly.
class FontFace {
 public:
  FontFace(const std::string& file, int pixels, int outline);
  ~FontFace();

  float Ascent() const { return m_Ascent; }
  float Descent() const { return m_Descent; }  // below the baseline, positive
  // A letter and the marks that belong to it, as UTF-8.
  const Glyph& Find(std::string_view letter);
  // What two neighbours that stand beside each other in the text want to be moved together.
  float Kerning(std::string_view pair, const Glyph& first, const Glyph& second);

 private:
  struct Data;
  Glyph Draw(std::string_view letter);
  float Width(std::string_view text);
  void DropIfOutdated();

  std::unique_ptr<Data> m_Data;
  int m_Pixels;
  int m_Outline;
  float m_Ascent;
  float m_Descent;
};

// The letters of a text, in two weights. Names the font files, which lie in the content too.
class Font : public Asset {
 public:
  std::string Regular;  // "fonts/Prompt-Regular.ttf"
  std::string Bold;

  // The outline, in pixels, surrounds the letter on all sides; 0 gives the letter itself.
  FontFace& Face(int pixels, bool isBold = false, int outline = 0);

  FIELDS(Regular, Bold)

 private:
  struct SizedFace {
    int Pixels;
    int Outline;
    bool IsBold;
    std::unique_ptr<FontFace> Face;
  };
  std::vector<SizedFace> m_Faces;
};

}  // namespace engine
