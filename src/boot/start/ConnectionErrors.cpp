/*
 * Applies the configured reconnect settings to the network manager and shows one panel at a time
 * for the errors it reports. Watch attaches the listening component to the manager's own object,
 * and Show then runs for each reported code. Confirming the panel clears m_IsTelling and picks the
 * next layer by that code.
 */
#include "boot/start/ConnectionErrors.h"

#include "boot/login/VornLayerAuthenticationScreen.h"
#include "data/config/GameConfigModel.h"
#include "data/localize/ErrorMessageSystem.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Scene.h"
#include "net/transport/VornNetworkManager.h"
#include "social/rooms/CustomModeManager.h"
#include "ui/common/OpenLayer.h"
#include "ui/common/VornLayerErrorPanel.h"

namespace boot {

void ConnectionErrors::Watch() {
  net::VornNetworkManager& connections = net::VornNetworkManager::I();
  const data::GameConfigModel& config = data::GameConfigModel::I();
  connections.IsAutoReconnectEnabled = config.IsAutoReconnectEnabled;
  connections.MaxReconnectRetryCount = int(config.MaxReconnectRetryCount);
  connections.HasNextMatch = &social::HasNextMatch;
  connections.Initialize();
  // Looking the component up first makes repeated calls harmless: a later login finds the existing
  // one, so Show is not subscribed twice.
  auto errors = connections.GetObject().GetComponent<ConnectionErrors>();
  if (!errors) {
    errors = connections.GetObject().AddComponent<ConnectionErrors>();
    connections.OnError.Add(errors.Get(), &ConnectionErrors::Show);
  }
  // An error panel that was destroyed without being confirmed must not suppress later errors.
  errors->m_IsTelling = false;
}

void ConnectionErrors::Show(int32_t code) {
  // The login screen shows its own messages for failed attempts.
  const auto login = engine::FindFirst<VornLayerAuthenticationScreen>();
  if (login && login->IsVisible()) return;
  // The exchange sets the flag and returns its old value, so the first error passes and another
  // one before the confirmation stops here.
  if (std::exchange(m_IsTelling, true)) return;
  ui::HideLoadingScreen();
  ui::VornLayerErrorPanel::Tell(data::LocalizeSystem::Get("ERROR"),
                                data::ErrorMessageSystem::I().Get(code),
                                [self = engine::Ref(this), code] {
                                  // The component may be gone by the time of the confirmation; the
                                  // layer opens even then, since that needs only the captured
                                  // code.
                                  if (self) self->m_IsTelling = false;
                                  code == net::VornNetworkManager::NetworkHeadlessServerDisconnect
                                      ? ui::OpenLayer(ui::HallLayer)
                                      : ui::OpenStartLayer();
                                });
}

}  // namespace boot
