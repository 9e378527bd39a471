#pragma once

#include "engine/core/Component.h"

namespace presentation {

// Sets the resolution of the camera on the same object. The game's configuration has a share of the
// screen's resolution for each quality.
class CameraResolution : public engine::Component {
 public:
  // Applies changes of the settings at once.
  void OnUpdate() override;
};

}  // namespace presentation
