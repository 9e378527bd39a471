#pragma once

#include "engine/graphics/PictureDrawer.h"
#include "engine/graphics/Texture.h"

namespace engine {

struct AmbientOcclusion;
struct Bloom;
class Camera;
class SceneTarget;

// Puts the effects of the scene's volumes on a picture.
class PostProcessor {
 public:
  PostProcessor();
  // The scene still holds the depth of what the camera has drawn.
  void Apply(const Camera& camera, SceneTarget& scene, const Texture& source,
             const Texture& target) const;

 private:
  Shared<Texture> MeasureOpenness(const Camera& camera, SceneTarget& scene,
                                  const AmbientOcclusion& effect) const;
  Shared<Texture> MakeGlow(const Texture& source, const Bloom& effect) const;

  PictureDrawer m_Occlusion;
  PictureDrawer m_Bright;
  PictureDrawer m_Blur;
  PictureDrawer m_Finish;
};

}  // namespace engine
