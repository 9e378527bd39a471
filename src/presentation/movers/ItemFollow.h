#pragma once

#include "engine/core/Component.h"

namespace presentation {

// Turns its object towards the main camera, for labels and icons in the world.
class ItemFollow : public engine::Component {
 public:
  void OnUpdate() override;
};

}  // namespace presentation
