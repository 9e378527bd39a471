#pragma once

#include "engine/core/Component.h"

namespace presentation {

// Turns its object the way the main camera looks, for labels and icons in the world.
class ItemFollow : public engine::Component {
 public:
  void OnUpdate() override;
};

}  // namespace presentation
