#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {

// An effect on the finished picture that can be turned on and off.
struct PostEffect : Tracked {
  bool IsActive = true;
  FIELDS(IsActive)
};

// Darkens corners, and the ground below things.
struct AmbientOcclusion : PostEffect {
  float Intensity = 0.6f;
  float Radius = 0.5f;  // metres
  FIELDS(BASE(PostEffect), Intensity, Radius)
};

struct ColorGrading : PostEffect {
  float Brightness = 1;
  float Contrast = 1;
  float Saturation = 1;
  float Warmth = 0;  // -1 is blue, 1 is orange
  FIELDS(BASE(PostEffect), Brightness, Contrast, Saturation, Warmth)
};

// The post-processing effects of a scene:
//   <PostProcessVolume>
//     <Effects><AmbientOcclusion/><ColorGrading Saturation="1.1"/></Effects>
//   </PostProcessVolume>
class PostProcessVolume : public Component {
 public:
  std::vector<Shared<PostEffect>> Effects;

  // None if the volume has no such effect.
  template <class T>
  Shared<T> Find() const {
    for (const Shared<PostEffect>& effect : Effects) {
      if (Shared<T> found = effect.template As<T>()) return found;
    }
    return {};
  }

  void OnEnable() override;
  void OnDisable() override;

  FIELDS(Effects)
};

// Applies the effects of all volumes to the picture of the camera on this object.
class PostProcessLayer : public Component {};

}  // namespace engine
