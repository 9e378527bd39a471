#pragma once

#include "engine/graphics/Renderer.h"

namespace presentation {

// Plays the tiles of a texture as an animation, row by row from the top left. It uses the renderer
// on the same object.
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
