#pragma once

#include "engine/core/Component.h"

namespace presentation {

// Passes the position of its object to all shaders, so that plants bend away from it.
class ShaderPosition : public engine::Component {
 public:
  void OnUpdate() override;
};

}  // namespace presentation
