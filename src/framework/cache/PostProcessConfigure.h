#pragma once

#include "engine/core/Scene.h"
#include "engine/graphics/PostProcess.h"
#include "framework/core/ZarnSingleton.h"

namespace framework {

// Switches post-processing effects on and off in all open scenes.
class PostProcessConfigure : public ZarnSingleton<PostProcessConfigure> {
 public:
  void SetActivePostProcessLayer(bool isActive);
  template <class T>
  void SetActivePostProcess(bool isActive) {
    for (const engine::Ref<engine::PostProcessVolume>& volume :
         engine::FindAll<engine::PostProcessVolume>()) {
      if (engine::Shared<T> effect = volume->Find<T>()) effect->IsActive = isActive;
    }
  }
};

}  // namespace framework
