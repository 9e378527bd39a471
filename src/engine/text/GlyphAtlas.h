#pragma once

#include <cstdint>
#include <vector>

#include "engine/graphics/Texture.h"

namespace engine {

// The pictures of letters, packed into textures that all of the interface shares. Every page keeps
// a white spot at the same place, so that plain shapes can be drawn together with text.
class GlyphAtlas {
 public:
  static constexpr int PageSize = 512;
  static constexpr Vector2 White{1.5f / PageSize, 1.5f / PageSize};

  struct Place {
    int Page = -1;
    Rect Uv;
  };

  static GlyphAtlas& Current();

  // Opacities, row by row from the top.
  Place Add(const uint8_t* rows, int width, int height);
  const Shared<Texture>& Page(int index) { return m_Pages.at(std::size_t(index)).Picture; }
  const Shared<Texture>& FirstPage();
  bool IsPage(const Texture* picture) const;

  // Differs after Trim has thrown everything away: letters have to be drawn again.
  uint32_t Version() const { return m_Version; }
  // Call between frames: starts anew when letters fill too much memory.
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
  };
  Shelf* FindShelf(AtlasPage& page, int width, int height);
  void AddPage();

  std::vector<AtlasPage> m_Pages;
  uint32_t m_Version = 1;
};

}  // namespace engine
