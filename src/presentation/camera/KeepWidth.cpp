/*
 * Enlarges a camera's field of view on displays narrower than 16:9.
 */
#include "presentation/camera/KeepWidth.h"

#include <algorithm>
#include <cmath>

#include "engine/graphics/Camera.h"
#include "engine/math/Mathf.h"

namespace presentation {

void KeepWidth(engine::Camera& camera) {
  // At 4:3 the factor is 1.78 / 1.33 = 1.33, which turns 60 degrees into about 75. Wider displays
  // give 1.
  const float widening = std::max(1.0f, 16.0f / 9 / camera.Aspect());
  const float halfView = std::tan(camera.FieldOfView / 2 * engine::Deg2Rad) * widening;
  camera.FieldOfView = 2 * std::atan(halfView) * engine::Rad2Deg;
}

}  // namespace presentation
