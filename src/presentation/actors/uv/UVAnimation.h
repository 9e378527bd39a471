#pragma once

#include <string>
#include <vector>

#include "engine/graphics/Renderer.h"

namespace presentation {

// Shifts the texture of a renderer in steps, for example to change a face during a clip. The assets
// are in "UVAnimations/". Each user gets its own copy from a pool.
class UVAnimation : public engine::Asset {
 public:
  struct UVFrame {
    engine::Vector2 offset;
    float time = 0;
    FIELDS(offset, time)
  };

  std::string animationName;  // key of a copy in the pool
  std::string materialName;
  std::vector<UVFrame> frames;  // in order of time
  bool loop = true;
  float length = 0;
  engine::Ref<engine::Renderer> renderer;
  FIELDS(animationName, materialName, frames, loop, length)

  // None if there is no such asset.
  static engine::Shared<UVAnimation> Get(const std::string& name);
  static void Return(const engine::Shared<UVAnimation>& uvAnimation);
  // Returns the asset itself instead of a copy.
  static engine::Shared<UVAnimation> GetUVAnimation(const std::string& name);
  // Empties the pool.
  static void Init();

  void SampleAnimation(float animationTime);
  void SetOffset(engine::Vector2 offset);
  void Clear() { SetOffset({}); }
};

}  // namespace presentation
