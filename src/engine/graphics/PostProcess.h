#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/Shared.h"

namespace engine {

// One change of the finished picture, on or off.
struct PostEffect : Tracked {
  bool IsActive = true;
  FIELDS(IsActive)
};

// Darkens corners and the ground below things.
struct AmbientOcclusion : PostEffect {
  float Intensity = 0.6f;
  float Radius = 0.5f;  // metres
  FIELDS(BASE(PostEffect), Intensity, Radius)
};

struct ColorGrading : PostEffect {
  float Brightness = 1;
  float Contrast = 1;
  float Saturation = 1;
  float Warmth = 0;  // -1 blue .. 1 orange
  FIELDS(BASE(PostEffect), Brightness, Contrast, Saturation, Warmth)
};

// What is bright shines over its edges.
struct Bloom : PostEffect {
  float Intensity = 0.4f;
  float Threshold = 0.9f;  // brightness from which on
  FIELDS(BASE(PostEffect), Intensity, Threshold)
};

// Darkens the picture's edges.
struct Vignette : PostEffect {
  float Intensity = 0.3f;
  FIELDS(BASE(PostEffect), Intensity)
};

// The effects of a scene.
//   <PostProcessVolume><Effects><Bloom/><ColorGrading
//   Saturation="1.1"/></Effects></PostProcessVolume>
class PostProcessVolume : public Component {
 public:
  std::vector<Shared<PostEffect>> Effects;

  // None where the volume has no such effect.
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

// Stands on a camera's object and puts the effects of all volumes on its picture.
class PostProcessLayer : public Component {};

}  // namespace engine
