#pragma once

#include <functional>
#include <set>

#include "engine/core/Callback.h"
#include "engine/core/Event.h"
#include "framework/core/ZarnSingleton.h"

namespace net {

class ZarnUdpRakNetClientModule;

// Watches the client's connections. It restores lost ones, and reports problems that the player
// must know about.
class VornNetworkManager : public framework::ZarnSingleton<VornNetworkManager> {
 public:
  static constexpr int32_t NetworkClientDisconnect = 4040001;  // a connection attempt failed
  // The lobby has closed the connection.
  static constexpr int32_t NetworkCppServerDisconnect = 4040002;
  // The battle server has closed the connection or cannot be reached again.
  static constexpr int32_t NetworkHeadlessServerDisconnect = 4040003;

  // Replaced by the value in the game configuration when that is loaded.
  bool IsAutoReconnectEnabled = true;
  int MaxReconnectRetryCount = 36;
  // Gets the code of the message for the player. Show only one panel, even if this is raised
  // repeatedly. Its button must lead back to the start scene, or to the hall if only the battle
  // server is gone.
  engine::Event<int32_t> OnError;
  // Called instead if the battle server is gone.
  engine::Callback<> OnMatchLost;
  // Whether the lobby has called the player to a match.
  std::function<bool()> HasNextMatch = [] { return false; };

  // Whether a failed attempt to connect this channel is the last one. A lost match is looked for as
  // long as the lobby is, so that the player is told only once that the phone is offline.
  bool IsGivenUp(int channel) const;
  // Whether the player waits for a lost connection.
  bool IsReconnecting() const { return !m_Lost.empty() && !IsPlaying(); }

  // Starts watching for the rest of the process. Call it at each start of the game, because the
  // module's events may have been cleared when a connection was closed.
  void Initialize();

  void Init() override;
  void OnUpdate() override;

 private:
  // In a match or an offline mode, which go on without the lobby.
  bool IsPlaying() const;
  // Whoever plays or is on the way to a match needs no lobby. Its connection is therefore restored
  // in the background, however it has ended.
  bool CanWait(int channel) const;
  void Reconnect(int channel);
  void Forget(int channel) { m_Lost.erase(channel); }
  void ReportFailure(int channel);
  void ReportLostMatch();
  void ReportDisconnect(int channel);

  engine::Ref<ZarnUdpRakNetClientModule> m_ClientModule;
  std::set<int> m_Lost;  // channels
};

}  // namespace net
