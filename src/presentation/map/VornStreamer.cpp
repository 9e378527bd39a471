/*
 * Opens and closes the scenes that SectionStreamer asks for. A load tries the bundle on the device
 * first and turns to the scene's text file if the bundle is absent or does not open; both ways
 * lead to `done`. Unloading gives back the bundle as well as the scene.
 */
#include "presentation/map/VornStreamer.h"

#include <algorithm>
#include <filesystem>

#include "engine/content/Assets.h"
#include "engine/core/Log.h"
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

namespace {

// Takes its arguments by value, because the routine continues after the caller's variables are
// gone.
engine::Routine LoadPackedScene(std::string folder, std::string name, std::function<void()> done) {
  // Loaded as text, so that the scene has the same name as one from a bundle.
  std::string text;
  if (engine::Assets::Current().ReadFile(folder + name + ".xml", text)) {
    co_await engine::Scenes::Current().LoadText(name, std::move(text), engine::SceneMode::Additive);
  } else {
    engine::LogError("There is no map section " + folder + name + ".");
  }
  // Also runs when the file is missing. Otherwise SectionStreamer would wait for this section and
  // load no other.
  done();
}

}  // namespace

std::string VornStreamer::GetAssetBundleNameFromScene(const std::string& sceneName) const {
  // Loading and unloading both take the name from here, so they mean the same bundle. "Maps/A/"
  // and "A_x1_z2" give "maps/a/a_x1_z2".
  return engine::ToLower(Path + sceneName);
}

bool VornStreamer::IsInCollection(const std::string& sceneName) const {
  return std::ranges::find(Names, sceneName) != Names.end();
}

void VornStreamer::LoadSceneAsync(const std::string& sceneName, std::function<void()> done) {
  const auto resources = ZarnFramework::GetSystem<ZarnResourceSystem>();
  const std::string bundle = GetAssetBundleNameFromScene(sceneName);
  // The loader runs the routines, because it outlives this streamer.
  const auto loader = resources->Loader();
  // Captures copies and not `this`, because the streamer may be destroyed before the bundle has
  // loaded.
  const auto finish = [loader, folder = Path, sceneName, done = std::move(done)](bool hasOpened) {
    if (hasOpened) return done();
    loader->StartRoutine(LoadPackedScene(folder, sceneName, done));
  };
  if (std::filesystem::exists(resources->GetLocalAssetPath(bundle))) {
    loader->StartRoutine(loader->LoadSceneBundleAsync(bundle, sceneName, true, finish));
  } else {
    finish(false);
  }
}

void VornStreamer::UnloadSceneAsync(const std::string& sceneName) {
  const auto resources = ZarnFramework::GetSystem<ZarnResourceSystem>();
  // The scene below is unloaded even if the resource system is absent or not initialized.
  if (resources && resources->IsInit())
    resources->UnloadAssetBundle(GetAssetBundleNameFromScene(sceneName));
  engine::Scenes::Current().Unload(sceneName);
}

}  // namespace presentation
