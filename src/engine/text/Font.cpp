/*
 * Turns letters into measured pictures in a shared glyph atlas, using SDL_ttf. Font::Face hands
 * out one FontFace for each combination of size, weight and outline, and a face adds installed
 * fonts as substitutes when its own font lacks a character. FontFace::Find draws a letter on first
 * use, crops it, places it in the atlas and keeps the Glyph until the atlas version changes.
 * Without an open font, as in headless mode, sizes are estimated and nothing is drawn.
 */
#include "engine/text/Font.h"

#include <SDL2/SDL_ttf.h>

#include <algorithm>
#include <cmath>
#include <map>
#include <unordered_map>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/InstalledFonts.h"
#include "engine/text/Utf8.h"

namespace engine {

REGISTER_CLASS(Font, "Engine.Font");

namespace {

// Initialised as long as any face is open.
struct FontLibrary {
  FontLibrary() { TTF_Init(); }
  ~FontLibrary() { TTF_Quit(); }
};

// Each file is read once and kept, because the faces read from it while they draw.
struct FontFiles {
  std::map<std::string, std::shared_ptr<const std::string>> Files;

  // A file that cannot be read is remembered too, so its error is logged once and not for every
  // face.
  std::shared_ptr<const std::string> Read(const std::string& file) {
    const auto known = Files.find(file);
    if (known != Files.end()) return known->second;
    auto bytes = std::make_shared<std::string>();
    if (!Assets::Current().ReadFile(file, *bytes)) LogError("there is no font file " + file);
    return Files[file] = bytes;
  }
};

// Together with std::equal_to<>, is_transparent lets find take a string_view without building a
// std::string for each lookup.
struct TextHash {
  using is_transparent = void;
  std::size_t operator()(std::string_view text) const {
    return std::hash<std::string_view>()(text);
  }
};
template <class T>
using TextMap = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

// The position of marks above each other is only right if the script of the text is set.
void ChooseScript(TTF_Font* font, std::string_view text) {
  // In UTF-8, the characters U+0E00 to U+0E7F start with one of these two byte pairs. A single one
  // makes the whole text count as Thai.
  const bool isThai = text.find("\xE0\xB8") != text.npos || text.find("\xE0\xB9") != text.npos;
  TTF_SetFontScriptName(font, isThai ? "Thai" : "Latn");
}

// The pixels of a letter as 0xAARRGGBB, in rows from top to bottom.
struct Drawing {
  int Width = 0;
  int Height = 0;
  std::vector<uint32_t> Pixels;

  uint32_t At(int x, int y) const { return Pixels[std::size_t(y * Width + x)]; }
};

Drawing DrawLetter(TTF_Font* font, std::string_view letter) {
  ChooseScript(font, letter);
  SDL_Surface* drawn =
      TTF_RenderUTF8_Blended(font, std::string(letter).c_str(), SDL_Color{255, 255, 255, 255});
  if (drawn == nullptr) return {};
  Drawing drawing{drawn->w, drawn->h, {}};
  // Copied row by row, since the pitch is in bytes and may include padding after the pixels.
  for (int y = 0; y < drawn->h; ++y) {
    const auto* row = reinterpret_cast<const uint32_t*>(static_cast<const char*>(drawn->pixels) +
                                                        y * drawn->pitch);
    drawing.Pixels.insert(drawing.Pixels.end(), row, row + drawn->w);
  }
  SDL_FreeSurface(drawn);
  return drawing;
}

// Each new pixel is the average of those that it replaces.
Drawing Resize(const Drawing& from, float scale) {
  Drawing to{std::max(1, int(float(from.Width) * scale)),
             std::max(1, int(float(from.Height) * scale)),
             {}};
  const auto averageOf = [&](int left, int right, int top, int bottom) {
    uint32_t sums[3] = {}, opacity = 0;
    for (int y = top; y < bottom; ++y) {
      for (int x = left; x < right; ++x) {
        const uint32_t pixel = from.At(x, y);
        opacity += pixel >> 24;
        // Colours are weighted by opacity, so that transparent pixels do not tint the edges. An
        // opaque red pixel beside a transparent one gives half the opacity but still full red.
        for (int i = 0; i < 3; ++i) sums[i] += (pixel >> (8 * i) & 0xff) * (pixel >> 24);
      }
    }
    uint32_t average = opacity / uint32_t((right - left) * (bottom - top)) << 24;
    for (int i = 0; opacity > 0 && i < 3; ++i) average |= sums[i] / opacity << (8 * i);
    return average;
  };
  for (int y = 0; y < to.Height; ++y) {
    const int top = y * from.Height / to.Height;
    for (int x = 0; x < to.Width; ++x) {
      const int left = x * from.Width / to.Width;
      // When enlarging, a new pixel can cover less than an old one. Adding 1 to left and top keeps
      // at least one pixel in the area, so averageOf does not divide by 0. From 2 to 3 columns,
      // the new ones read the old columns 0, 0 and 1.
      to.Pixels.push_back(averageOf(left, std::max(left + 1, (x + 1) * from.Width / to.Width), top,
                                    std::max(top + 1, (y + 1) * from.Height / to.Height)));
    }
  }
  return to;
}

// Letters are measured between two of these, so that their own edges do not affect the result.
constexpr const char* Post = "H";

// One font file, opened at the size of a face.
class OpenFont {
 public:
  // Takes ownership of the font. Ascent and descent are read before the outline is set, so that it
  // cannot affect them; SDL_ttf gives the descent as a negative number. The posts are measured
  // last, with the settings that later texts are measured with.
  OpenFont(TTF_Font* font, int outline)
      : m_Font(font), m_Ascent(TTF_FontAscent(font)), m_Descent(-TTF_FontDescent(font)) {
    TTF_SetFontHinting(font, TTF_HINTING_LIGHT);
    if (outline > 0) TTF_SetFontOutline(font, outline);
    m_PostsWidth = WidthWithPosts("");
  }
  // A font of coloured pictures, which are resized to fit next to letters of this size.
  static OpenFont WithColors(TTF_Font* font, int pixels) {
    constexpr float HeightOfEmoji = 1.15f;  // in relation to the size of the font
    OpenFont open(font, 0);
    open.m_Scale = HeightOfEmoji * float(pixels) / float(TTF_FontHeight(font));
    open.m_Ascent = int(std::round(float(open.m_Ascent) * open.m_Scale));
    open.m_IsColored = true;
    return open;
  }

  TTF_Font* Get() const { return m_Font.get(); }
  bool IsColored() const { return m_IsColored; }
  Drawing Draw(std::string_view letter) const {
    const Drawing drawing = DrawLetter(Get(), letter);
    // Resize makes at least one pixel and would read outside an empty drawing, so a failed one is
    // returned as it is.
    return m_IsColored && !drawing.Pixels.empty() ? Resize(drawing, m_Scale) : drawing;
  }
  // Both without the outline.
  int Ascent() const { return m_Ascent; }
  int Descent() const { return m_Descent; }
  bool Has(char32_t character) const { return TTF_GlyphIsProvided32(Get(), character) != 0; }
  float Width(std::string_view text) const {
    // If "HAH" is 50 wide and "HH" is 36, the A is 14 wide before scaling.
    return (WidthWithPosts(text) - m_PostsWidth) * m_Scale;
  }

 private:
  struct Closer {
    void operator()(TTF_Font* font) const { TTF_CloseFont(font); }
  };

  float WidthWithPosts(std::string_view text) const {
    int width = 0;
    ChooseScript(Get(), text);
    TTF_SizeUTF8(Get(), (Post + std::string(text) + Post).c_str(), &width, nullptr);
    return float(width);
  }

  std::unique_ptr<TTF_Font, Closer> m_Font;
  int m_Ascent;
  int m_Descent;
  float m_PostsWidth = 0;
  float m_Scale = 1;
  bool m_IsColored = false;
};

}  // namespace

// The order of the members matters. They are destroyed from last to first, so the fonts close
// before their bytes are released and before TTF_Quit runs.
struct FontFace::Data {
  FontLibrary Library;
  std::shared_ptr<const std::string> Bytes;
  std::vector<OpenFont> Fonts;  // the font itself, followed by substitutes for missing characters
  uint32_t AtlasVersion = 0;
  TextMap<Glyph> Glyphs;
  TextMap<float> Kernings;

  // If no font has the character, the font itself draws a box.
  const OpenFont& FontOf(char32_t character, int pixels, int outline) {
    for (const OpenFont& font : Fonts) {
      if (font.Has(character)) return font;
    }
    const auto installed = FindInstalledFont(character);
    TTF_Font* font =
        installed ? TTF_OpenFontIndex(installed->File.c_str(), pixels, installed->Index) : nullptr;
    if (font == nullptr) return Fonts.front();
    // The substitute stays in the list and serves later characters too. Adding it can move the
    // other fonts, so a reference from an earlier call must not be used after this.
    return Fonts.emplace_back(installed->IsColored ? OpenFont::WithColors(font, pixels)
                                                   : OpenFont(font, outline));
  }
};

// Ascent and descent start as estimates, 22 and 8 for 20 pixels, and stay so if no font is opened.
FontFace::FontFace(const std::string& file, int pixels, int outline)
    : m_Data(std::make_unique<Data>()),
      m_Pixels(pixels),
      m_Outline(outline),
      m_Ascent(float(pixels) * 1.1f),
      m_Descent(float(pixels) * 0.4f) {
  if (Application::Current().IsHeadless()) return;
  m_Data->Bytes = Local<FontFiles>().Read(file);
  if (m_Data->Bytes->empty()) return;
  // SDL_RWFromConstMem does not copy the bytes, so m_Data has to hold them as long as the font is
  // open. The 1 makes SDL_ttf close the stream.
  TTF_Font* font = TTF_OpenFontRW(
      SDL_RWFromConstMem(m_Data->Bytes->data(), int(m_Data->Bytes->size())), 1, pixels);
  if (font == nullptr) {
    LogError("cannot read the font " + file + ": " + TTF_GetError());
    return;
  }
  const OpenFont& own = m_Data->Fonts.emplace_back(font, outline);
  m_Ascent = float(own.Ascent());
  m_Descent = float(own.Descent());
}

FontFace::~FontFace() = default;

// The reference stays valid while more letters are added, until a later call finds a new atlas
// version and clears the glyphs.
const Glyph& FontFace::Find(std::string_view letter) {
  DropIfOutdated();
  const auto known = m_Data->Glyphs.find(letter);
  if (known != m_Data->Glyphs.end()) return known->second;
  return m_Data->Glyphs.emplace(letter, Draw(letter)).first->second;
}

float FontFace::Kerning(std::string_view pair, const Glyph& first, const Glyph& second) {
  if (m_Data->Fonts.empty()) return 0;
  const auto known = m_Data->Kernings.find(pair);
  if (known != m_Data->Kernings.end()) return known->second;
  // For a pair 25 wide with advances of 14 and 13, the kerning is -2.
  float kerning = Width(pair) - first.Advance - second.Advance;
  for (std::string_view rest = pair; !rest.empty();) {
    // Width measures with the face's own font, while the advance of a missing character comes from
    // a substitute, so their difference would mean nothing.
    if (!m_Data->Fonts.front().Has(TakeCharacter(rest))) kerning = 0;
  }
  return m_Data->Kernings.emplace(pair, kerning).first->second;
}

Glyph FontFace::Draw(std::string_view letter) {
  Glyph glyph;
  if (m_Data->Fonts.empty()) {
    glyph.Advance = float(m_Pixels) * 0.55f;
    return glyph;
  }
  std::string_view rest = letter;
  const char32_t first = TakeCharacter(rest);
  // The first character chooses the font for the whole letter, so marks that follow it are drawn
  // with the same font.
  const OpenFont& open = m_Data->FontOf(first, m_Pixels, m_Outline);
  glyph.Advance = open.Width(letter);
  // Coloured pictures have no outline, so an outlined face returns just their advance.
  if (open.IsColored() && m_Outline > 0) return glyph;
  const Drawing drawing = open.Draw(letter);
  // The bounds start inside out, so a drawing without visible pixels, such as a space, leaves left
  // >= right and takes no place in the atlas. right and bottom lie one past the last visible
  // pixel.
  int left = drawing.Width, right = 0, top = drawing.Height, bottom = 0;
  for (int y = 0; y < drawing.Height; ++y) {
    for (int x = 0; x < drawing.Width; ++x) {
      if (drawing.At(x, y) >> 24 == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, y);
      bottom = std::max(bottom, y + 1);
    }
  }
  if (left >= right) return glyph;
  std::vector<uint32_t> rows;
  rows.reserve(std::size_t((right - left) * (bottom - top)));
  for (int y = top; y < bottom; ++y) {
    for (int x = left; x < right; ++x) rows.push_back(drawing.At(x, y));
  }
  const GlyphAtlas::Place place =
      GlyphAtlas::Current().Add(rows.data(), right - left, bottom - top, open.IsColored());
  glyph.Page = place.Page;
  glyph.Uv = place.Uv;
  int leftmost = 0;
  TTF_GlyphMetrics32(open.Get(), first, &leftmost, nullptr, nullptr, nullptr, nullptr);
  // A letter that reaches left of the pen shifts the pen to the right within the drawing, and so
  // does the outline: an outline of 2 and a leftmost of -1 put it at column 3.
  const int pen = m_Outline - std::min(leftmost, 0);
  const int baseline = open.Ascent() + m_Outline;
  // Rows count downwards, but the box counts upwards from the baseline. With the baseline at row
  // 20, a letter whose bottom is 24 starts at -4.
  glyph.Box = {float(left - pen), float(baseline - bottom), float(right - left),
               float(bottom - top)};
  return glyph;
}

float FontFace::Width(std::string_view text) {
  return m_Data->Fonts.front().Width(text);
}

void FontFace::DropIfOutdated() {
  const uint32_t version = GlyphAtlas::Current().Version();
  if (m_Data->AtlasVersion == version) return;
  m_Data->AtlasVersion = version;
  // Glyphs hold places in the atlas, which a new version makes useless. The kernings are only
  // widths and stay.
  m_Data->Glyphs.clear();
}

FontFace& Font::Face(int pixels, bool isBold, int outline) {
  // Limited before the search, so that sizes 1 and 4 share one face.
  pixels = std::clamp(pixels, 4, 400);
  outline = std::clamp(outline, 0, 40);
  for (SizedFace& face : m_Faces) {
    if (face.Pixels == pixels && face.IsBold == isBold && face.Outline == outline) {
      return *face.Face;
    }
  }
  const std::string& file = isBold && !Bold.empty() ? Bold : Regular;
  // Each face is allocated on its own, so references handed out earlier stay valid when m_Faces
  // grows.
  m_Faces.push_back({pixels, outline, isBold, std::make_unique<FontFace>(file, pixels, outline)});
  return *m_Faces.back().Face;
}

}  // namespace engine
