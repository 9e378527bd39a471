/*
 * Hands the callback to the bundle loader and returns, so that it is not called a second time
 * below, or loads from the built-in content and calls it here.
 */
#include "framework/layers/LoadTemplate.h"

#include "engine/core/Object.h"
#include "framework/resources/ZarnBaseResourceAccess.h"

namespace framework {

engine::Routine LoadTemplate(engine::Ref<ZarnBaseResourceAccess> loader, bool isBundle,
                             std::string path,
                             std::function<void(engine::Ref<engine::Object>)> output) {
  if (isBundle) {
    co_await loader->LoadAssetBundleAssetAsync<engine::Object>(path, true, std::move(output));
    co_return;
  }
  // This keeps the callback out of the routine's first step.
  co_await engine::NextFrame();
  if (output) output(loader->LoadAssetImmediate<engine::Object>(path));
}

}  // namespace framework
