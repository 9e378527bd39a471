#pragma once

#include "engine/graphics/PictureDrawer.h"
#include "engine/graphics/Texture.h"

namespace engine {

struct AmbientOcclusion;
class Camera;
class SceneTarget;

// Applies the effects of the scene's volumes to a picture.
class PostProcessor {
 public:
  PostProcessor();
  // The scene must still have the depth values of the camera's picture.
  void Apply(const Camera& camera, SceneTarget& scene, const Texture& source,
             const Texture& target) const;

 private:
  Shared<Texture> MeasureOpenness(const Camera& camera, SceneTarget& scene,
                                  const AmbientOcclusion& effect) const;

  PictureDrawer m_Occlusion;
  PictureDrawer m_Finish;
};

}  // namespace engine
