#pragma once

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"

namespace data {

// The art of one rank tier.
class VornLeaderBoardObject : public engine::Asset {
 public:
  engine::Shared<engine::Sprite> RankIcon;
  engine::Shared<engine::Sprite> RankLevel;  // none where the icon serves for it
  engine::Ref<engine::Object> RankEffect;    // a template that goes below the icon
  engine::Shared<engine::Sprite> RankMiniIcon;
  engine::Shared<engine::Sprite> RankFrame;  // around a player's picture
  FIELDS(RankIcon, RankLevel, RankEffect, RankMiniIcon, RankFrame)
};

}  // namespace data
