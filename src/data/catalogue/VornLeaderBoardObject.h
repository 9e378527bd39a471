#pragma once

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"

namespace data {

// The pictures of one rank tier.
class VornLeaderBoardObject : public engine::Asset {
 public:
  engine::Shared<engine::Sprite> RankIcon;
  engine::Shared<engine::Sprite> RankLevel;  // none if the icon is used instead
  engine::Ref<engine::Object> RankEffect;    // template that is shown below the icon
  engine::Shared<engine::Sprite> RankMiniIcon;
  engine::Shared<engine::Sprite> RankFrame;  // around a player's picture
  FIELDS(RankIcon, RankLevel, RankEffect, RankMiniIcon, RankFrame)
};

}  // namespace data
