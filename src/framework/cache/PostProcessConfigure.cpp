#include "framework/cache/PostProcessConfigure.h"

#include "engine/reflect/Describe.h"

namespace framework {

REGISTER_CLASS(PostProcessConfigure, "Zarn.Vorn.Cache.PostProcessConfigure");

void PostProcessConfigure::SetActivePostProcessLayer(bool isActive) {
  // The search includes disabled layers, so that one can be switched on again.
  if (auto layer = engine::FindFirst<engine::PostProcessLayer>()) layer->SetEnabled(isActive);
}

}  // namespace framework
