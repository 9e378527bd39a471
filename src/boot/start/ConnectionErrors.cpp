#include "boot/start/ConnectionErrors.h"

#include "boot/config/GameConfigModel.h"
#include "boot/layers/OpenLayer.h"
#include "boot/localize/ErrorMessageSystem.h"
#include "boot/localize/LocalizeSystem.h"
#include "boot/login/VornLayerAuthenticationScreen.h"
#include "engine/core/Scene.h"
#include "net/transport/VornNetworkManager.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace boot {

void ConnectionErrors::Watch() {
  net::VornNetworkManager& connections = net::VornNetworkManager::I();
  const GameConfigModel& config = GameConfigModel::I();
  connections.IsAutoReconnectEnabled = config.IsAutoReconnectEnabled;
  connections.MaxReconnectRetryCount = int(config.MaxReconnectRetryCount);
  connections.Initialize();
  auto errors = connections.GetObject().GetComponent<ConnectionErrors>();
  if (!errors) {
    errors = connections.GetObject().AddComponent<ConnectionErrors>();
    connections.OnError.Add(errors.Get(), &ConnectionErrors::Show);
  }
  // A panel that ended without a press must not silence what comes later.
  errors->m_IsTelling = false;
}

void ConnectionErrors::Show(int32_t code) {
  // The login screen has its own words for failed attempts.
  const auto login = engine::FindFirst<VornLayerAuthenticationScreen>();
  if (login && login->IsVisible()) return;
  if (std::exchange(m_IsTelling, true)) return;
  HideLoadingScreen();
  ui::VornLayerErrorPanel::Tell(LocalizeSystem::Get("ERROR"), ErrorMessageSystem::I().Get(code),
                                {this, &ConnectionErrors::ReturnToStart});
}

void ConnectionErrors::ReturnToStart() {
  m_IsTelling = false;
  OpenStartLayer();
}

}  // namespace boot
