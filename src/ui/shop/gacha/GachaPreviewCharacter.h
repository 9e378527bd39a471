#pragma once

#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace ui {

// Moves one thing to where another stands. It starts gently, and slows down towards the end.
class GachaPreviewCharacter : public engine::Component {
 public:
  float speed = 1;

  void StartMove(engine::Ref<engine::Object> moving, engine::Ref<engine::Object> target);
  // Leaves it where it is.
  void StopMove() { CameraPosition = nullptr; }

  void OnUpdate() override;

  FIELDS(speed)

 private:
  engine::Ref<engine::Object> CameraPosition;  // None while nothing is under way.
  engine::Ref<engine::Object> NextargetPosition;
  double startTime = 0;
  float journeyLength = 0;
};

}  // namespace ui
