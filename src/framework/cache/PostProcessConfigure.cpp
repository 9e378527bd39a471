#include "framework/cache/PostProcessConfigure.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(PostProcessConfigure, "Zarn.Vorn.Cache.PostProcessConfigure");

void PostProcessConfigure::SetActivePostProcessLayer(bool isActive) {
  // One that was switched off must be found again.
  if (auto layer = engine::FindFirst<engine::PostProcessLayer>()) layer->SetEnabled(isActive);
}

}  // namespace framework
