/*
 * Turns each part of an atlas into a sprite of its own once the atlas is loaded, and finds these
 * sprites by name.
 */
#include "engine/graphics/SpriteAtlas.h"

#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"

REGISTER_CLASS(engine::SpriteAtlas, "Engine.SpriteAtlas");
REGISTER_RECORD(engine::SpriteAtlas::Part);

namespace engine {

void SpriteAtlas::OnLoaded() {
  for (const Part& part : Parts) {
    Shared<Sprite> sprite = New<Sprite>();
    sprite->Picture = Picture;
    sprite->Region = part.Region;
    sprite->Border = part.Border;
    sprite->Pivot = part.Pivot;
    m_Sprites.push_back(sprite);
  }
}

// Depends on OnLoaded having added the sprites in the order of Parts. With duplicate names, the
// first wins.
Shared<Sprite> SpriteAtlas::GetSprite(std::string_view name) const {
  for (std::size_t i = 0; i < m_Sprites.size(); ++i) {
    if (EqualsIgnoreCase(Parts[i].Name, name)) return m_Sprites[i];
  }
  return {};
}

}  // namespace engine
