#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/content/Asset.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Fields.h"

namespace engine {

// A letter, including its marks, as drawn by a font at one size. Positions are in pixels, with y
// upwards from the baseline.
struct Glyph {
  int Page = -1;  // page in the GlyphAtlas; -1 if nothing is drawn
  Rect Uv;
  Rect Box;  // relative to the pen
  float Advance = 0;
};

// A font at one size in pixels. Without a display it draws nothing, and its measurements are
// estimates.
class FontFace {
 public:
  FontFace(const std::string& file, int pixels, int outline);
  ~FontFace();

  float Ascent() const { return m_Ascent; }
  float Descent() const { return m_Descent; }  // below the baseline, positive
  // Finds a letter with its marks, given as UTF-8.
  const Glyph& Find(std::string_view letter);
  // By how much to change the distance between two neighbouring letters.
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

// A font for texts, in normal and bold. The font files are part of the content.
class Font : public Asset {
 public:
  std::string Regular;  // for example "fonts/Prompt-Regular.ttf"
  std::string Bold;

  // With an outline, each letter is larger by that many pixels on all sides. 0 is the letter
  // itself.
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
