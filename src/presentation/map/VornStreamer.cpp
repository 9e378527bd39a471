#include "presentation/map/VornStreamer.h"

#include <algorithm>

#include "engine/core/Scene.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace presentation {

using framework::ZarnFramework;
using framework::ZarnResourceSystem;

REGISTER_CLASS(VornStreamer, "Zarn.Vorn.Map.VornStreamer");

std::string VornStreamer::GetAssetBundleNameFromScene(const std::string& sceneName) const {
  return engine::ToLower(Path + sceneName);
}

bool VornStreamer::IsInCollection(const std::string& sceneName) const {
  return std::ranges::find(Names, sceneName) != Names.end();
}

void VornStreamer::LoadSceneAsync(const std::string& sceneName, std::function<void()> done) {
  const auto loader = ZarnFramework::GetSystem<ZarnResourceSystem>()->Loader();
  loader->StartRoutine(loader->LoadSceneBundleAsync(GetAssetBundleNameFromScene(sceneName),
                                                    sceneName, true, [done](bool) { done(); }));
}

void VornStreamer::UnloadSceneAsync(const std::string& sceneName) {
  const auto resources = ZarnFramework::GetSystem<ZarnResourceSystem>();
  if (resources && resources->IsInit())
    resources->UnloadAssetBundle(GetAssetBundleNameFromScene(sceneName));
  engine::Scenes::Current().Unload(sceneName);
}

}  // namespace presentation
