#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector3.h"

namespace presentation {

// Moves a part of an effect along the camera's line of sight. It keeps its place in the picture,
// but the body that it is shown on no longer hides it.
class InFrontOfBody : public engine::Component {
 public:
  float Distance = 0.8f;  // metres
  FIELDS(Distance)

  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  engine::Vector3 m_LocalPosition;
};

}  // namespace presentation
