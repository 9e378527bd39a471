#pragma once

#include "engine/graphics/Renderer.h"

namespace presentation {

// Plays the tiles of the texture beside it from left to right, the top row first.
class UVTextureAnimation : public engine::Component {
 public:
  int32_t uvTileY = 4;
  int32_t uvTileX = 4;
  int32_t fps = 30;
  FIELDS(uvTileY, uvTileX, fps)

  void OnCreate() override;
  void OnUpdate() override;

 private:
  engine::Ref<engine::Renderer> m_Renderer;
};

}  // namespace presentation
