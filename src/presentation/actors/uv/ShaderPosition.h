#pragma once

#include "engine/core/Component.h"

namespace presentation {

// Tells all shaders where its object is, so that plants bend away from it.
class ShaderPosition : public engine::Component {
 public:
  void OnUpdate() override;
};

}  // namespace presentation
