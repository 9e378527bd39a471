/*
 * Changes the current layer and, when the requested one does not arrive, ends a battle server with
 * exit code 1 or shows a client an error panel that leads back to the start layer.
 */
#include "boot/layers/OpenLayer.h"

#include "boot/localize/LocalizeSystem.h"
#include "engine/core/Log.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace boot {

using framework::VornControllerSystem;
using framework::ZarnFramework;

namespace {

// Serves both as the path to open and as the value compared with LayerType(), so the two have to
// stay equal.
constexpr const char* StartLayer =
    "Scene/Controller/MetadataManager/VornControllerLayerMetadataManager";

// Does nothing when the start layer is already the last one, so confirming there does not load it
// again.
void GoBackToStart() {
  const auto layer = ZarnFramework::GetSystem<VornControllerSystem>()->GetLastLayer();
  if (!layer || layer->LayerType() != StartLayer) OpenStartLayer();
}

void ApologizeFor(engine::Ref<framework::ZarnBaseDialog> dialog) {
  const auto panel = dialog.As<ui::VornLayerErrorPanel>();
  panel->SetTitle(LocalizeSystem::Get("PLACE_CLOSED_TITLE"));
  panel->SetMessage(LocalizeSystem::Get("PLACE_CLOSED_MESSAGE"));
  panel->SetConfirm(LocalizeSystem::Get("BACK_TO_START"));
  panel->OnButtonClicked = &GoBackToStart;
  panel->DialogShow();
}

}  // namespace

void OpenStartLayer() {
  const auto layers = ZarnFramework::GetSystem<VornControllerSystem>();
  layers->SetIsAllowAdsLoadingScreen(false);
  layers->Change(StartLayer, false, false);
}

void OpenLayer(const std::string& path) {
  ZarnFramework::GetSystem<VornControllerSystem>()->Change(
      path, false, false, [path](const auto& layer) {
        // A null layer means that the change failed. The path is captured by value, so it outlives
        // the caller's string.
        if (layer) return;
        if (framework::IsServer()) {
          engine::LogError("the battle server ends, for this program has no scene " + path);
          engine::Application::Current().Quit(1);
        } else {
          ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->CommandCreate(
              "Prefab/Layer/Common/VornLayerErrorPanel", false, false, &ApologizeFor);
        }
      });
}

}  // namespace boot
