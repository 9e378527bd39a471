#pragma once

#include "engine/core/Component.h"
#include "engine/math/Vector3.h"

namespace presentation {

// Moves a part of an effect towards the camera. Its position in the picture stays the same, but the
// body no longer hides it.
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
