#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/Texture.h"

namespace engine {

// The pictures of all letters, in textures that the whole interface shares. Every page has a white
// area at the same position, so that plain shapes and text can be drawn together.
class GlyphAtlas {
 public:
  static constexpr int PageSize = 512;
  static constexpr Vector2 White{1.5f / PageSize, 1.5f / PageSize};

  struct Place {
    int Page = -1;
    Rect Uv;
  };

  static GlyphAtlas& Current();

  // The pixels are 0xAARRGGBB, in rows from top to bottom. Letters with colours of their own, such
  // as most emoji, are on separate pages.
  Place Add(const uint32_t* rows, int width, int height, bool hasColors);
  const Shared<Texture>& Page(int index) { return m_Pages.at(std::size_t(index)).Picture; }
  bool HasColors(int page) const { return m_Pages.at(std::size_t(page)).HasColors; }
  const Shared<Texture>& FirstPage();
  bool IsPage(const Texture* picture) const;

  // Changes when Trim has removed all letters. They must then be added again.
  uint32_t Version() const { return m_Version; }
  // Call it between frames. Removes all letters if they use too much memory.
  void Trim();

 private:
  struct Shelf {
    int Y = 0;
    int Height = 0;
    int Used = 0;
  };
  struct AtlasPage {
    Shared<Texture> Picture;
    std::vector<Shelf> Shelves;
    int Used = 0;
    bool HasColors = false;
  };
  Shelf* FindShelf(AtlasPage& page, int width, int height);
  void AddPage(bool hasColors);

  std::vector<AtlasPage> m_Pages;
  uint32_t m_Version = 1;
};

}  // namespace engine
