#pragma once

#include <string>

#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {
class Sprite;
}

namespace ui {

class GachaUI;

// A place for a capsule machine in the hall, and the positions of the camera for it. Rotations are
// in degrees.
struct VornGachaPositionData {
  int32_t Position = 0;  // matches the column of GachaponContainer
  engine::Vector3 VornPosition;
  engine::Vector3 CameraUIPosition;  // while the player chooses a roll
  engine::Vector3 CameraUIRotation;
  engine::Vector3 CameraGachaPosition;  // while a capsule comes out
  engine::Vector3 CameraGachaRotation;
  FIELDS(Position, VornPosition, CameraUIPosition, CameraUIRotation, CameraGachaPosition,
         CameraGachaRotation)
};

// A capsule machine in the hall. Without an id, it is empty.
struct VornGachaData {
  int32_t Id = 0;  // row of GachaponContainer
  std::string ContainerName;
  engine::Shared<engine::Sprite> IconSprite;
  engine::Shared<engine::Sprite> ActiveIconSprite;
  engine::Shared<engine::Sprite> HeadIconSprite;
  engine::Ref<GachaUI> VornGachaUI;
  VornGachaPositionData PositionData;
};

}  // namespace ui
