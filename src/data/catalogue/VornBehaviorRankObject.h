#pragma once

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"

namespace data {

// The badge for one rank of the behaviour rating.
class VornBehaviorRankObject : public engine::Asset {
 public:
  engine::Shared<engine::Sprite> SmallSprite;
  engine::Shared<engine::Sprite> MediumSprite;
  FIELDS(SmallSprite, MediumSprite)
};

}  // namespace data
