#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"

namespace ui {

// Moves the camera around a capsule before it is opened. The first point is also the camera's
// position for the rest of the animation.
class GachaCameraManager : public engine::Component {
 public:
  void Init(engine::Ref<engine::Object> camera) { m_Camera = camera; }
  // True moves to the capsule and then from point to point around it. False returns to the first
  // point.
  void OnRollCameraPos(bool active);
  // Stops moving the camera.
  void Stop();

  void OnLateUpdate() override;

  FIELDS(CameraPosList, LookAtPos)

 private:
  engine::Routine GoRound();
  void GoTo(engine::Ref<engine::Object> point, float speed);

  std::vector<engine::Ref<engine::Object>> CameraPosList;
  engine::Ref<engine::Object> LookAtPos;
  engine::Ref<engine::Object> m_Camera;
  engine::RoutineHandle m_Round;
  bool m_IsLooking = false;
};

}  // namespace ui
