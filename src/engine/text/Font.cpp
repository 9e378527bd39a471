#include "engine/text/Font.h"

#include <SDL2/SDL_ttf.h>

#include <algorithm>
#include <map>
#include <unordered_map>

#include "engine/content/Assets.h"
#include "engine/core/Application.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Utf8.h"

namespace engine {

REGISTER_CLASS(Font, "Engine.Font");

namespace {

// Open as long as any face is.
struct FontLibrary {
  FontLibrary() { TTF_Init(); }
  ~FontLibrary() { TTF_Quit(); }
};

// Each file is read once and stays, as the faces read from it while they draw.
struct FontFiles {
  std::map<std::string, std::shared_ptr<const std::string>> Files;

  std::shared_ptr<const std::string> Read(const std::string& file) {
    const auto known = Files.find(file);
    if (known != Files.end()) return known->second;
    auto bytes = std::make_shared<std::string>();
    if (!Assets::Current().ReadFile(file, *bytes)) LogError("there is no font file " + file);
    return Files[file] = bytes;
  }
};

struct TextHash {
  using is_transparent = void;
  std::size_t operator()(std::string_view text) const {
    return std::hash<std::string_view>()(text);
  }
};
template <class T>
using TextMap = std::unordered_map<std::string, T, TextHash, std::equal_to<>>;

// Marks that stand above each other are only moved apart in the letters' own script.
void ChooseScript(TTF_Font* font, std::string_view text) {
  const bool isThai = text.find("\xE0\xB8") != text.npos || text.find("\xE0\xB9") != text.npos;
  TTF_SetFontScriptName(font, isThai ? "Thai" : "Latn");
}

// Letters are measured between two of these, so that their own edges do not count.
constexpr const char* Post = "H";

}  // namespace

struct FontFace::Data {
  FontLibrary Library;
  std::shared_ptr<const std::string> Bytes;
  TTF_Font* Font = nullptr;
  float PostsWidth = 0;
  uint32_t AtlasVersion = 0;
  TextMap<Glyph> Glyphs;
  TextMap<float> Kernings;

  ~Data() {
    if (Font != nullptr) TTF_CloseFont(Font);
  }
};

FontFace::FontFace(const std::string& file, int pixels, int outline)
    : m_Data(std::make_unique<Data>()),
      m_Pixels(pixels),
      m_Outline(outline),
      m_Ascent(float(pixels) * 1.1f),
      m_Descent(float(pixels) * 0.4f) {
  if (Application::Current().IsHeadless()) return;
  m_Data->Bytes = Local<FontFiles>().Read(file);
  if (m_Data->Bytes->empty()) return;
  m_Data->Font = TTF_OpenFontRW(
      SDL_RWFromConstMem(m_Data->Bytes->data(), int(m_Data->Bytes->size())), 1, pixels);
  if (m_Data->Font == nullptr) {
    LogError("cannot read the font " + file + ": " + TTF_GetError());
    return;
  }
  TTF_SetFontHinting(m_Data->Font, TTF_HINTING_LIGHT);
  m_Ascent = float(TTF_FontAscent(m_Data->Font));
  m_Descent = float(-TTF_FontDescent(m_Data->Font));
  if (outline > 0) TTF_SetFontOutline(m_Data->Font, outline);
  m_Data->PostsWidth = Width("");
}

FontFace::~FontFace() = default;

const Glyph& FontFace::Find(std::string_view letter) {
  DropIfOutdated();
  const auto known = m_Data->Glyphs.find(letter);
  if (known != m_Data->Glyphs.end()) return known->second;
  return m_Data->Glyphs.emplace(letter, Draw(letter)).first->second;
}

float FontFace::Kerning(std::string_view pair, const Glyph& first, const Glyph& second) {
  if (m_Data->Font == nullptr) return 0;
  const auto known = m_Data->Kernings.find(pair);
  if (known != m_Data->Kernings.end()) return known->second;
  const float kerning = Width(pair) - m_Data->PostsWidth - first.Advance - second.Advance;
  return m_Data->Kernings.emplace(pair, kerning).first->second;
}

Glyph FontFace::Draw(std::string_view letter) {
  Glyph glyph;
  if (m_Data->Font == nullptr) {
    glyph.Advance = float(m_Pixels) * 0.55f;
    return glyph;
  }
  glyph.Advance = Width(letter) - m_Data->PostsWidth;
  std::string_view rest = letter;
  const char32_t first = TakeCharacter(rest);
  int leftmost = 0;
  TTF_GlyphMetrics32(m_Data->Font, first, &leftmost, nullptr, nullptr, nullptr, nullptr);
  ChooseScript(m_Data->Font, letter);
  SDL_Surface* drawn = TTF_RenderUTF8_Blended(m_Data->Font, std::string(letter).c_str(),
                                              SDL_Color{255, 255, 255, 255});
  if (drawn == nullptr) return glyph;

  const auto opacity = [&](int x, int y) {
    const char* row = static_cast<const char*>(drawn->pixels) + y * drawn->pitch;
    return uint8_t(reinterpret_cast<const uint32_t*>(row)[x] >> 24);
  };
  int left = drawn->w, right = 0, top = drawn->h, bottom = 0;
  for (int y = 0; y < drawn->h; ++y) {
    for (int x = 0; x < drawn->w; ++x) {
      if (opacity(x, y) == 0) continue;
      left = std::min(left, x);
      right = std::max(right, x + 1);
      top = std::min(top, y);
      bottom = std::max(bottom, y + 1);
    }
  }
  if (left < right) {
    std::vector<uint8_t> rows;
    rows.reserve(std::size_t((right - left) * (bottom - top)));
    for (int y = top; y < bottom; ++y) {
      for (int x = left; x < right; ++x) rows.push_back(opacity(x, y));
    }
    const GlyphAtlas::Place place =
        GlyphAtlas::Current().Add(rows.data(), right - left, bottom - top);
    glyph.Page = place.Page;
    glyph.Uv = place.Uv;
    const int pen = m_Outline - std::min(leftmost, 0);
    const int baseline = int(m_Ascent) + m_Outline;
    glyph.Box = {float(left - pen), float(baseline - bottom), float(right - left),
                 float(bottom - top)};
  }
  SDL_FreeSurface(drawn);
  return glyph;
}

float FontFace::Width(std::string_view text) {
  int width = 0;
  ChooseScript(m_Data->Font, text);
  TTF_SizeUTF8(m_Data->Font, (Post + std::string(text) + Post).c_str(), &width, nullptr);
  return float(width);
}

void FontFace::DropIfOutdated() {
  const uint32_t version = GlyphAtlas::Current().Version();
  if (m_Data->AtlasVersion == version) return;
  m_Data->AtlasVersion = version;
  m_Data->Glyphs.clear();
}

FontFace& Font::Face(int pixels, bool isBold, int outline) {
  pixels = std::clamp(pixels, 4, 400);
  outline = std::clamp(outline, 0, 40);
  for (SizedFace& face : m_Faces) {
    if (face.Pixels == pixels && face.IsBold == isBold && face.Outline == outline) {
      return *face.Face;
    }
  }
  const std::string& file = isBold && !Bold.empty() ? Bold : Regular;
  m_Faces.push_back({pixels, outline, isBold, std::make_unique<FontFace>(file, pixels, outline)});
  return *m_Faces.back().Face;
}

}  // namespace engine
