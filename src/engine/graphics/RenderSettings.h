#pragma once

#include <array>

#include "engine/core/Component.h"
#include "engine/graphics/Material.h"
#include "engine/math/Vector3.h"

namespace engine {

ENUM(FogMode, int32_t, Linear = 1, Exponential = 2, ExponentialSquared = 3);
ENUM(AmbientMode, int32_t, Skybox = 0, Trilight = 1, Flat = 3, Custom = 4);
ENUM(ReflectionMode, int32_t, Skybox = 0, Custom = 1);

// The air and the light that belong to no lamp, for everything that cameras see. One for the whole
// application; a map's scene brings its own with a SceneRenderSettings component.
struct RenderSettings {
  bool Fog = false;
  engine::FogMode FogMode = engine::FogMode::ExponentialSquared;
  Color FogColor{0.75f, 0.85f, 0.93f};
  float FogDensity = 0.01f;
  float FogStart = 0;
  float FogEnd = 300;

  engine::AmbientMode AmbientMode = engine::AmbientMode::Trilight;
  Color AmbientSky{0.62f, 0.70f, 0.80f};  // also the skybox's light
  Color AmbientEquator{0.56f, 0.60f, 0.66f};
  Color AmbientGround{0.46f, 0.45f, 0.42f};
  Color AmbientLight{0.6f, 0.62f, 0.66f};  // Flat: from everywhere
  float AmbientIntensity = 1;
  // Custom: third-order spherical harmonics, nine for each of red, green and blue.
  std::array<float, 27> AmbientProbe{};

  // The shaders mirror nothing and lamps have no halo: kept for whoever reads them back.
  float ReflectionIntensity = 1;
  int32_t ReflectionBounces = 1;
  float HaloStrength = 0.5f;
  float FlareStrength = 1;
  float FlareFadeSpeed = 3;

  // Its colour above, its emission colour at the horizon, or its picture all around.
  Shared<Material> Skybox;

  engine::ReflectionMode ReflectionMode = engine::ReflectionMode::Skybox;
  int32_t ReflectionResolution = 128;
  Shared<Texture> CustomReflection;
  Color SubtractiveShadowColor{0.42f, 0.48f, 0.63f};

  static RenderSettings& Current();
  // The light that comes from a direction, without lamps.
  Color AmbientFrom(const Vector3& direction) const;

  FIELDS(Fog, FogMode, FogColor, FogDensity, FogStart, FogEnd, AmbientMode, AmbientSky,
         AmbientEquator, AmbientGround, AmbientLight, AmbientIntensity, AmbientProbe,
         ReflectionIntensity, ReflectionBounces, HaloStrength, FlareStrength, FlareFadeSpeed,
         Skybox, ReflectionMode, ReflectionResolution, CustomReflection, SubtractiveShadowColor)
};

// Makes its settings the application's when it is enabled.
class SceneRenderSettings : public Component, public RenderSettings {
 public:
  void OnEnable() override;

  FIELDS(BASE(RenderSettings))
};

}  // namespace engine
