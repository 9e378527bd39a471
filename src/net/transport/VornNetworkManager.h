#pragma once

#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"

namespace net {

class ZarnUdpRakNetClientModule;

// Watches the phone's connections: connects a lost one again, and reports what only the player can
// settle.
class VornNetworkManager : public framework::ZarnSingleton<VornNetworkManager> {
 public:
  static constexpr int32_t NetworkClientDisconnect = 4040001;     // a connection attempt failed
  static constexpr int32_t NetworkCppServerDisconnect = 4040002;  // the lobby ended the link
  static constexpr int32_t NetworkHeadlessServerDisconnect = 4040003;  // the battle server did

  // The game configuration says otherwise where it has been loaded.
  bool IsAutoReconnectEnabled = true;
  int MaxReconnectRetryCount = 36;
  // With the code whose text the player is to read, on one panel however often this comes. The
  // panel's button leads back to the start scene.
  engine::Event<int32_t> OnError;

  // Starts watching, for the rest of the process. Whoever ends a connection may have emptied the
  // module's events, so each start of the game calls this again.
  void Initialize();

  void Init() override;

 private:
  void Reconnect(int channel);
  void ReportFailure(int channel);
  void ReportDisconnect(int channel);

  engine::Ref<ZarnUdpRakNetClientModule> m_ClientModule;
};

}  // namespace net
