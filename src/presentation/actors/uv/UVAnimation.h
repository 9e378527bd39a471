#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Renderer.h"

namespace presentation {

// Shifts a renderer's texture in steps, as for a face that changes during a clip. The assets lie
// below "UVAnimations/"; each user takes a clone from the pool.
class UVAnimation : public engine::Asset {
 public:
  struct UVFrame {
    engine::Vector2 offset;
    float time = 0;
    FIELDS(offset, time)
  };

  std::string animationName;  // A clone's key in the pool.
  std::string materialName;
  std::vector<UVFrame> frames;  // in order of time
  bool loop = true;
  float length = 0;
  engine::Ref<engine::Renderer> renderer;
  FIELDS(animationName, materialName, frames, loop, length)

  // None where there is no such asset.
  static engine::Shared<UVAnimation> Get(const std::string& name);
  static void Return(const engine::Shared<UVAnimation>& uvAnimation);
  // The asset itself, past the pool.
  static engine::Shared<UVAnimation> GetUVAnimation(const std::string& name);
  // Empties the pool.
  static void Init();

  void SampleAnimation(float animationTime);
  void SetOffset(engine::Vector2 offset);
  void Clear() { SetOffset({}); }
};

}  // namespace presentation
