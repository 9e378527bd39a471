/*
 * Packs pictures of letters into square texture pages, arranged in horizontal shelves. Add takes
 * the latest page of the right colour kind, lets FindShelf choose or open a shelf, and starts a
 * new page if neither is possible. It then copies the pixels and returns the page number with the
 * texture coordinates. These stay valid until Trim drops the pages and raises the version.
 */
#include "engine/text/GlyphAtlas.h"

#include <algorithm>

#include "engine/core/Application.h"
#include "engine/graphics/TextureOnDevice.h"

namespace engine {
namespace {

constexpr std::size_t MaxPages = 16;
constexpr int Gap = 1;  // interpolation must not include the neighbour

}  // namespace

GlyphAtlas& GlyphAtlas::Current() {
  return Local<GlyphAtlas>();
}

GlyphAtlas::Place GlyphAtlas::Add(const uint32_t* rows, int width, int height, bool hasColors) {
  width = std::min(width, PageSize - 2 * Gap);
  height = std::min(height, PageSize - 8);
  const auto latest = std::find_if(m_Pages.rbegin(), m_Pages.rend(), [&](const AtlasPage& page) {
    return page.HasColors == hasColors;
  });
  // If no page matches, this wraps around, but then shelf is null and the number is replaced
  // below.
  auto page = std::size_t(m_Pages.rend() - latest) - 1;
  Shelf* shelf = latest == m_Pages.rend() ? nullptr : FindShelf(*latest, width, height);
  if (shelf == nullptr) {
    AddPage(hasColors);
    page = m_Pages.size() - 1;
    // A new page always has room: its shelves start at 4, and 4 + 504 + 2 is 510 of 512 rows. The
    // shelf is looked up after AddPage, which may move the pages in memory.
    shelf = FindShelf(m_Pages.back(), width, height);
  }
  const int x = shelf->Used + Gap;
  const int y = shelf->Y + Gap;
  shelf->Used += width + Gap;

  Texture& picture = *m_Pages[page].Picture;
  for (int row = 0; row < height; ++row) {
    const uint32_t* from = rows + row * width;
    // The first input row goes to the highest row of the place, which turns the picture upside
    // down.
    uint8_t* to = &picture.Pixels()[std::size_t(((y + height - 1 - row) * PageSize + x) * 4)];
    for (int column = 0; column < width; ++column) {
      // Turns 0xAARRGGBB into the bytes red, green, blue, alpha.
      for (const int shift : {16, 8, 0, 24}) *to++ = uint8_t(from[column] >> shift);
    }
  }
  RowsChanged(picture, y, y + height);
  constexpr float Pixel = 1.0f / PageSize;
  return {int(page),
          {float(x) * Pixel, float(y) * Pixel, float(width) * Pixel, float(height) * Pixel}};
}

const Shared<Texture>& GlyphAtlas::FirstPage() {
  if (m_Pages.empty()) AddPage(false);
  return m_Pages.front().Picture;
}

bool GlyphAtlas::IsPage(const Texture* picture) const {
  return std::any_of(m_Pages.begin(), m_Pages.end(),
                     [&](const AtlasPage& page) { return page.Picture.Get() == picture; });
}

void GlyphAtlas::Trim() {
  if (m_Pages.size() <= MaxPages) return;
  m_Pages.clear();
  ++m_Version;
}

GlyphAtlas::Shelf* GlyphAtlas::FindShelf(AtlasPage& page, int width, int height) {
  for (Shelf& shelf : page.Shelves) {
    // A letter 12 pixels high accepts shelves from 12 to 18, so that low letters do not waste high
    // shelves.
    const bool isSnug = shelf.Height >= height && shelf.Height <= height + height / 3 + 2;
    if (isSnug && shelf.Used + width + 2 * Gap <= PageSize) return &shelf;
  }
  if (page.Used + height + 2 * Gap > PageSize) return nullptr;
  page.Shelves.push_back({page.Used, height, 0});
  page.Used += height + Gap;
  return &page.Shelves.back();
}

void GlyphAtlas::AddPage(bool hasColors) {
  Shared<Texture> picture = New<Texture>(PageSize, PageSize);
  std::vector<uint8_t>& pixels = picture->Pixels();
  // Every pixel is white, and outside the 3 by 3 spot only the alpha is 0. White points to the
  // middle of that spot, so interpolation there meets only opaque white.
  std::fill(pixels.begin(), pixels.end(), uint8_t(255));
  constexpr int Spot = 3;
  for (int y = 0; y < PageSize; ++y) {
    for (int x = 0; x < PageSize; ++x) {
      if (x >= Spot || y >= Spot) pixels[std::size_t((y * PageSize + x) * 4 + 3)] = 0;
    }
  }
  m_Pages.push_back({picture, {}, Spot + Gap, hasColors});
}

}  // namespace engine
