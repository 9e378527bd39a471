#pragma once

#include "engine/core/Object.h"
#include "engine/ui/Image.h"

namespace framework {

// Helpers for progress bars. A full image bar is shown empty, because the next round starts there.
struct UpdateUIExtension {
  static void SetImageFillRatio(engine::Image& target, float ratio);
  static void SetScaleRatio(engine::Object& target, float ratio);
  // Animates the bar to the ratio, at two full lengths per second.
  static engine::Routine AdditionImageFill(float ratio, engine::Ref<engine::Image> image);
  static engine::Routine UpdateScaleRatio(float ratio, engine::Ref<engine::Object> target,
                                          bool isInit);
};

}  // namespace framework
