#pragma once

#include "engine/graphics/Texture.h"

namespace data {

// The picture of a topic of achievements, or of a chapter of a story.
class AchievementTopicObject : public engine::Asset {
 public:
  engine::Shared<engine::Sprite> EnableIcon;
  engine::Shared<engine::Sprite> DisableIcon;  // while the topic is locked
  FIELDS(EnableIcon, DisableIcon)
};

}  // namespace data
