/*
 * Keeps the fog and ambient light that the application shares, and works out the ambient colour
 * for a direction according to the mode. A scene's component copies its values over the shared
 * ones when it is enabled.
 */
#include "engine/graphics/RenderSettings.h"

#include "engine/core/Application.h"
#include "engine/reflect/Describe.h"

REGISTER_RECORD(engine::RenderSettings);
REGISTER_CLASS(engine::SceneRenderSettings, "Engine.SceneRenderSettings");

namespace engine {
namespace {

// Evaluates one colour of a light probe in a direction.
float ReadProbe(const float* values, const Vector3& d) {
  return values[0] + values[1] * d.y + values[2] * d.z + values[3] * d.x + values[4] * d.x * d.y +
         values[5] * d.y * d.z + values[6] * (3 * d.z * d.z - 1) + values[7] * d.x * d.z +
         values[8] * (d.x * d.x - d.y * d.y);
}

}  // namespace

RenderSettings& RenderSettings::Current() {
  return Local<RenderSettings>();
}

Color RenderSettings::AmbientFrom(const Vector3& direction) const {
  Color color;
  if (AmbientMode == engine::AmbientMode::Flat) {
    color = AmbientLight;
  } else if (AmbientMode == engine::AmbientMode::Custom) {
    const float* probe = AmbientProbe.data();
    color = {ReadProbe(probe, direction), ReadProbe(probe + 9, direction),
             ReadProbe(probe + 18, direction)};
  } else {
    // Skybox mode ends up here too. For a direction of length 1, y = 0.25 gives three quarters
    // equator and one quarter sky.
    color =
        Lerp(AmbientEquator, direction.y > 0 ? AmbientSky : AmbientGround, std::fabs(direction.y));
  }
  return {color.r * AmbientIntensity, color.g * AmbientIntensity, color.b * AmbientIntensity};
}

void SceneRenderSettings::OnEnable() {
  // This copies the values, so later changes to the component do not reach the shared settings.
  RenderSettings::Current() = *this;
}

}  // namespace engine
