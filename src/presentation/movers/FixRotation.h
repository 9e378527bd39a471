#pragma once

#include "engine/core/Component.h"
#include "engine/math/Quaternion.h"

namespace presentation {

// Keeps its object's first rotation in the world while the parent turns.
class FixRotation : public engine::Component {
 public:
  void OnCreate() override;
  void OnLateUpdate() override;

 private:
  engine::Quaternion m_Rotation;
};

}  // namespace presentation
