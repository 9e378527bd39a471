#pragma once

#include "engine/graphics/Camera.h"

namespace presentation {

// Keeps a label in the world turned like the camera that was the main one when it first looked.
class WorldSpaceBillboardUI : public engine::Component {
 public:
  void OnFixedStep() override;

 protected:
  engine::Ref<engine::Camera> m_Camera;
};

// The same with whichever camera is the main one now.
class UICharacterStatus : public WorldSpaceBillboardUI {
 public:
  void OnFixedStep() override;
};

}  // namespace presentation
