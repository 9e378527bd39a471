#pragma once

#include <optional>

#include "engine/core/Component.h"
#include "engine/math/Vector3.h"

namespace presentation {

// Makes its object a viewer in the fog of war.
class FogCharacter : public engine::Component {
 public:
  // Removes the viewer permanently.
  void Die();

  void OnStart() override;
  void OnUpdate() override;

 private:
  float radius = 0;
  std::optional<engine::Vector3> gridPos;
};

}  // namespace presentation
