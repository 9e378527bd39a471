#pragma once

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"

namespace data {

// The pictures of one capsule machine.
class VornGachaObject : public engine::Asset {
 public:
  engine::Shared<engine::Sprite> Icon;        // Its entry in the menu of machines.
  engine::Shared<engine::Sprite> ActiveIcon;  // That entry while it is chosen.
  engine::Shared<engine::Sprite> HeadIcon;
  engine::Ref<engine::Object> Template;  // the machine in the hall; none for a pack of the shop
  FIELDS(Icon, ActiveIcon, HeadIcon, Template)
};

}  // namespace data
