#pragma once

#include <cstdint>
#include <string_view>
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

// None if the index is out of range.
engine::Shared<engine::Sprite> SpriteAt(const Sprites& sprites, int32_t index);
// Hides the image if there is no sprite, because it would be a white rectangle.
void ShowSprite(engine::Image& image, engine::Shared<engine::Sprite> sprite);
// The list starts with gender 1. For another gender, logs the complaint and returns none.
engine::Shared<engine::Sprite> PortraitOf(const Sprites& portraits, int32_t gender,
                                          std::string_view complaint);

// None if the tier has no row.
engine::Shared<data::RankTier> FindRankTier(int32_t tier);
engine::Shared<engine::Sprite> RankMiniIconOf(int32_t tier);

}  // namespace ui
