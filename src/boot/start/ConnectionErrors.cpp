#include "boot/start/ConnectionErrors.h"

#include "boot/config/GameConfigModel.h"
#include "boot/localize/ErrorMessageSystem.h"
#include "boot/localize/LocalizeSystem.h"
#include "boot/login/VornLayerAuthenticationScreen.h"
#include "boot/start/VornControllerLayerMetadataManager.h"
#include "engine/core/Scene.h"
#include "framework/core/ZarnFramework.h"
#include "framework/layers/VornControllerSystem.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "net/transport/VornNetworkManager.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace boot {

using framework::ZarnFramework;

void ConnectionErrors::Watch() {
  net::VornNetworkManager& connections = net::VornNetworkManager::I();
  const GameConfigModel& config = GameConfigModel::I();
  connections.IsAutoReconnectEnabled = config.IsAutoReconnectEnabled;
  connections.MaxReconnectRetryCount = int(config.MaxReconnectRetryCount);
  connections.Initialize();
  if (connections.GetObject().GetComponent<ConnectionErrors>()) return;
  const auto errors = connections.GetObject().AddComponent<ConnectionErrors>();
  connections.OnError.Add(errors.Get(), &ConnectionErrors::Show);
}

void ConnectionErrors::Show(int32_t code) {
  // The login screen has its own words for failed attempts.
  const auto login = engine::FindFirst<VornLayerAuthenticationScreen>();
  if (login && login->IsVisible()) return;
  const std::string message = ErrorMessageSystem::I().Get(code);
  ZarnFramework::GetSystem<framework::ZarnDialogSystem>()->CommandCreate(
      "Prefab/Layer/Common/VornLayerErrorPanel", false, true,
      [this, message](engine::Ref<framework::ZarnBaseDialog> dialog) {
        m_Panel = dialog.As<ui::VornLayerErrorPanel>();
        if (!m_Panel) return ReturnToStart();
        m_Panel->SetTitle(LocalizeSystem::Get("ERROR"));
        m_Panel->SetMessage(message);
        m_Panel->SetConfirm(LocalizeSystem::Get("CONFIRM"));
        m_Panel->OnButtonClicked = {this, &ConnectionErrors::ReturnToStart};
      });
}

void ConnectionErrors::ReturnToStart() {
  const auto layers = ZarnFramework::GetSystem<framework::VornControllerSystem>();
  layers->SetIsAllowAdsLoadingScreen(false);
  layers->Change(VornControllerLayerMetadataManager::LayerPath, false, false);
}

}  // namespace boot
