#pragma once

#include "engine/core/Object.h"
#include "engine/ui/Image.h"

namespace framework {

// Bars that fill and empty. A full one shows empty, as the next round begins there.
struct UpdateUIExtension {
  static void SetImageFillRatio(engine::Image& target, float ratio);
  static void SetScaleRatio(engine::Object& target, float ratio);
  // At two whole bars a second.
  static engine::Routine AdditionImageFill(float ratio, engine::Ref<engine::Image> image);
  static engine::Routine UpdateScaleRatio(float ratio, engine::Ref<engine::Object> target,
                                          bool isInit);
};

}  // namespace framework
