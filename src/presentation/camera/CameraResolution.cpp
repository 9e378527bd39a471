/*
 * Copies the configured resolution for the current quality level to the camera on every update, so
 * a changed setting needs no event.
 */
#include "presentation/camera/CameraResolution.h"

#include "data/config/GameConfigModel.h"
#include "engine/core/Object.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Describe.h"
#include "framework/cache/VornSettingLocalCache.h"

namespace presentation {

REGISTER_CLASS(CameraResolution, "Zarn.Vorn.Camera.CameraResolution");

void CameraResolution::OnUpdate() {
  const auto* settings = framework::Settings();
  // Without settings the camera keeps the resolution it has.
  if (settings == nullptr) return;
  const data::GameConfigModel& config = data::GameConfigModel::I();
  // Every level other than Low uses the high value.
  const bool isLow = settings->Data.QualityLevel == framework::QualityLevelType::Low;
  GetObject().GetComponent<engine::Camera>()->Resolution =
      isLow ? config.DynamicResolutionLow : config.DynamicResolutionHigh;
}

}  // namespace presentation
