#pragma once

#include <vector>

#include "engine/graphics/Texture.h"

namespace data {

// An icon for each sub type of equipment, in the order of their numbers.
class VornActorEquipmentSubTypeObject : public engine::Asset {
 public:
  std::vector<engine::Shared<engine::Sprite>> SubTypeSpriteArray;
  FIELDS(SubTypeSpriteArray)
};

}  // namespace data
