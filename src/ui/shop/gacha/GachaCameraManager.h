#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Object.h"
#include "engine/core/Routine.h"
#include "engine/reflect/Fields.h"

namespace ui {

// The camera's way round a capsule that waits to be opened. The first of its points is where the
// camera stands during the rest of the show.
class GachaCameraManager : public engine::Component {
 public:
  void Init(engine::Ref<engine::Object> camera) { m_Camera = camera; }
  // True: up to the capsule and round it, from point to point. False: back to the first point.
  void OnRollCameraPos(bool active);
  // Leaves the camera to others.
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
