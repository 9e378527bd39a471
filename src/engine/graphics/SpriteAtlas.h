#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Texture.h"

namespace engine {

// Many sprites in one picture. Their paths are those of files below the atlas: the part "Sword" of
// "Ui/Icons" is "Ui/Icons/Sword".
//   <SpriteAtlas Picture="Ui/IconsPicture">
//     <Parts><item Name="Sword" Region="0,64,64,64" Border="8,8,8,8"/></Parts>
//   </SpriteAtlas>
class SpriteAtlas : public Asset {
 public:
  struct Part {
    std::string Name;
    Rect Region;
    Vector4 Border;
    Vector2 Pivot{0.5f, 0.5f};
    FIELDS(Name, Region, Border, Pivot)
  };

  Shared<Texture> Picture;
  std::vector<Part> Parts;

  // Ignores letter case. None if there is no such part.
  Shared<Sprite> GetSprite(std::string_view name) const;
  void OnLoaded() override;

  FIELDS(Picture, Parts)

 private:
  std::vector<Shared<Sprite>> m_Sprites;
};

}  // namespace engine
