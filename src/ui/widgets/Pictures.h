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

// None outside the list.
engine::Shared<engine::Sprite> SpriteAt(const Sprites& sprites, int32_t index);
// Hides the image where there is no sprite, for it would be a white square.
void ShowSprite(engine::Image& image, engine::Shared<engine::Sprite> sprite);
// The list begins with gender 1. None for another gender, of which the log gets the complaint.
engine::Shared<engine::Sprite> PortraitOf(const Sprites& portraits, int32_t gender,
                                          std::string_view complaint);

// None for a tier without a row.
engine::Shared<data::RankTier> FindRankTier(int32_t tier);
engine::Shared<engine::Sprite> RankMiniIconOf(int32_t tier);

}  // namespace ui
