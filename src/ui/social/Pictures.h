#pragma once

#include <cstdint>
#include <vector>

#include "engine/reflect/Shared.h"

namespace data {
struct RankTier;
}
namespace engine {
class Image;
class Sprite;
}  // namespace engine

namespace ui {

using Sprites = std::vector<engine::Shared<engine::Sprite>>;

// None outside the list.
engine::Shared<engine::Sprite> SpriteAt(const Sprites& sprites, int32_t index);
// Hides the image where there is no sprite, for it would be a white square.
void ShowSprite(engine::Image& image, engine::Shared<engine::Sprite> sprite);

// None for a tier without a row.
engine::Shared<data::RankTier> FindRankTier(int32_t tier);
engine::Shared<engine::Sprite> RankMiniIconOf(int32_t tier);

}  // namespace ui
