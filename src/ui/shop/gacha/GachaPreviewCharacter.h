#pragma once

#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace ui {

// Moves an object to the position of another. It starts and ends slowly.
class GachaPreviewCharacter : public engine::Component {
 public:
  float speed = 1;

  void StartMove(engine::Ref<engine::Object> moving, engine::Ref<engine::Object> target);
  // Stops at the present position.
  void StopMove() { CameraPosition = nullptr; }

  void OnUpdate() override;

  FIELDS(speed)

 private:
  engine::Ref<engine::Object> CameraPosition;  // none while nothing moves
  engine::Ref<engine::Object> NextargetPosition;
  double startTime = 0;
  float journeyLength = 0;
};

}  // namespace ui
