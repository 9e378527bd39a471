/*
 * Changes layers and brings the player back to the start layer when something fails. OpenLayer
 * passes a callback to VornControllerSystem that receives no layer on failure: a server then
 * quits, while a client hides the loading screen and gets an error panel. The panel is given the
 * way back as its own callback, so the return is left to it.
 */
#include "ui/common/OpenLayer.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/core/Log.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "online/patches/ZarnPatcherSystem.h"
#include "ui/common/LoadingScreenController.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace ui {

using framework::VornControllerSystem;
using framework::ZarnFramework;

namespace {

constexpr const char* StartLayer =
    "Scene/Controller/MetadataManager/VornControllerLayerMetadataManager";

void GoBackToStart() {
  // If the last layer is the start layer already, it is kept and not opened a second time.
  const auto layer = ZarnFramework::GetSystem<VornControllerSystem>()->GetLastLayer();
  if (!layer || layer->LayerType() != StartLayer) OpenStartLayer();
}

}  // namespace

void OpenStartLayer() {
  const auto layers = ZarnFramework::GetSystem<VornControllerSystem>();
  // Set before the change begins, because it concerns the loading screen of that change.
  layers->SetIsAllowAdsLoadingScreen(false);
  layers->Change(StartLayer, false, false);
}

void ReturnAfterLogout(const std::optional<std::string>& reason) {
  if (!reason) return OpenStartLayer();
  HideLoadingScreen();
  // The reason is both the key and the fallback, so a reason that is not a known key is shown as
  // it stands.
  VornLayerErrorPanel::Tell(data::LocalizeSystem::Get("ERROR_DISCONNECT"),
                            data::LocalizeSystem::Get(*reason, *reason), &OpenStartLayer);
}

void HideLoadingScreen() {
  ZarnFramework::GetSystem<VornControllerSystem>()->LoadingScreen()->SetIsActiveLoadingScreen(
      false);
}

void ReportUnloadableLayer() {
  HideLoadingScreen();
  VornLayerErrorPanel::Tell(data::LocalizeSystem::Get("LOADING_FAILED_TITLE"),
                            data::LocalizeSystem::Get("LOADING_FAILED_MESSAGE"), &GoBackToStart);
}

void OpenLayer(const std::string& path) {
  // The callback holds its own copy of the path, so it does not depend on how long the caller's
  // string lives.
  ZarnFramework::GetSystem<VornControllerSystem>()->Change(
      path, false, false, [path](const auto& layer) {
        if (layer) return;
        if (framework::IsServer()) {
          engine::LogError("the battle server ends, for this program has no scene " + path);
          engine::Application::Current().Quit(1);
        } else {
          ReportUnloadableLayer();
        }
      });
}

void OpenHallForTheFirstTime() {
  const bool needsPatch = ZarnFramework::GetSystem<online::ZarnPatcherSystem>()->NeedUpdate;
  if (needsPatch) {
    ZarnFramework::GetSystem<VornControllerSystem>()->SetIsAllowAdsLoadingScreen(false);
  }
  OpenLayer(needsPatch ? PatcherLayer : HallLayer);
}

}  // namespace ui
