#pragma once

#include "engine/graphics/Camera.h"

namespace presentation {

// Turns a label in the world towards a camera. It uses the one that is the main camera at the first
// update.
class WorldSpaceBillboardUI : public engine::Component {
 public:
  void OnFixedStep() override;

 protected:
  engine::Ref<engine::Camera> m_Camera;
};

// The same, but always with the present main camera.
class UICharacterStatus : public WorldSpaceBillboardUI {
 public:
  void OnFixedStep() override;
};

}  // namespace presentation
