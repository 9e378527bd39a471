#pragma once

#include "engine/core/Component.h"
#include "engine/math/Quaternion.h"

namespace presentation {

// Keeps the rotation in the world that its object has at the start, even if the parent rotates.
class FixRotation : public engine::Component {
 public:
  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  engine::Quaternion m_Rotation;
};

}  // namespace presentation
