#pragma once

#include <array>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/math/Vector3.h"

namespace engine {

ENUM(FogMode, int32_t, Linear = 1, Exponential = 2, ExponentialSquared = 3);
ENUM(AmbientMode, int32_t, Skybox = 0, Trilight = 1, Flat = 3, Custom = 4);
ENUM(ReflectionMode, int32_t, Skybox = 0, Custom = 1);

// Fog and ambient light for everything that cameras draw. There is one for the whole application.
// The scene of a map sets its own with a SceneRenderSettings component.
struct RenderSettings {
  bool Fog = false;
  engine::FogMode FogMode = engine::FogMode::ExponentialSquared;
  Color FogColor{0.75f, 0.85f, 0.93f};
  float FogDensity = 0.01f;
  float FogStart = 0;
  float FogEnd = 300;

  engine::AmbientMode AmbientMode = engine::AmbientMode::Trilight;
  Color AmbientSky{0.62f, 0.70f, 0.80f};  // also the light of the skybox
  Color AmbientEquator{0.56f, 0.60f, 0.66f};
  Color AmbientGround{0.46f, 0.45f, 0.42f};
  Color AmbientLight{0.6f, 0.62f, 0.66f};  // in Flat mode, from all directions
  float AmbientIntensity = 1;
  // For Custom mode: third-order spherical harmonics, with nine numbers each for red, green and
  // blue.
  std::array<float, 27> AmbientProbe{};

  // The following values can be set and read, but have no effect on the picture.
  float ReflectionIntensity = 1;
  int32_t ReflectionBounces = 1;
  float HaloStrength = 0.5f;
  float FlareStrength = 1;
  float FlareFadeSpeed = 3;

  // Shown behind everything. Its colour is used above and its emission colour at the horizon, or
  // its picture all around.
  Shared<Material> Skybox;

  engine::ReflectionMode ReflectionMode = engine::ReflectionMode::Skybox;
  int32_t ReflectionResolution = 128;
  Shared<Texture> CustomReflection;
  Color SubtractiveShadowColor{0.42f, 0.48f, 0.63f};

  static RenderSettings& Current();
  // The ambient light from one direction.
  Color AmbientFrom(const Vector3& direction) const;

  FIELDS(Fog, FogMode, FogColor, FogDensity, FogStart, FogEnd, AmbientMode, AmbientSky,
         AmbientEquator, AmbientGround, AmbientLight, AmbientIntensity, AmbientProbe,
         ReflectionIntensity, ReflectionBounces, HaloStrength, FlareStrength, FlareFadeSpeed,
         Skybox, ReflectionMode, ReflectionResolution, CustomReflection, SubtractiveShadowColor)
};

// Applies its settings to the whole application when it is enabled.
class SceneRenderSettings : public Component, public RenderSettings {
 public:
  void OnEnable() override;

  FIELDS(BASE(RenderSettings))
};

}  // namespace engine
