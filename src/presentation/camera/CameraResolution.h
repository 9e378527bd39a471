#pragma once

#include "engine/core/Component.h"

namespace presentation {

// Lets the camera beside it draw at the share of the screen's resolution that the game's
// configuration gives for the chosen quality.
class CameraResolution : public engine::Component {
 public:
  // Follows a change of the settings at once.
  void OnUpdate() override;
};

}  // namespace presentation
