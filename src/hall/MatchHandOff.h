#pragma once

#include <string>

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace hall {

class HallHud;
class HallMessages;
class LobbyConnection;
class PartyStage;
struct HallScene;

// Leads from a found match to the battle. It locks the hall, shows the party cheering, connects to
// the battle server, which may still be starting, and changes to the battle client.
class MatchHandOff : public engine::Tracked {
 public:
  // The match did not start, or its server could not be reached. The player has been informed.
  engine::Event<> OnGivenUp;
  // The hall is open again, whatever the reason.
  engine::Event<> OnReleased;

  MatchHandOff(engine::Component& host, const HallScene& scene, HallHud& hud, PartyStage& stage,
               HallMessages& messages, const LobbyConnection& lobby)
      : m_Host(host),
        m_Scene(scene),
        m_Hud(hud),
        m_Stage(stage),
        m_Messages(messages),
        m_Lobby(lobby) {}

  void OnSetMatchFound();
  void SetMatchStarted(const std::string& ip, uint16_t port, uint16_t voicePort);
  // Unlocks the hall and ends the connection, for a match that was cancelled. Ignored if there is
  // none.
  void Release();
  bool IsLocked() const { return m_IsLocked; }

 private:
  void AwaitStart();
  void UsePanCamera(bool isUsed) const;
  engine::Routine PlayLoadingScreen(std::string ip, uint16_t port);
  void ConnectToHeadlessServer();
  void OnConnectFailed();
  void ShowFailure();
  // Also closes the error about them, because confirming it would give up the next match.
  void EndAttempts();
  void GoToGameMode();
  void GiveUp();

  engine::Component& m_Host;
  const HallScene& m_Scene;
  HallHud& m_Hud;
  PartyStage& m_Stage;
  HallMessages& m_Messages;
  const LobbyConnection& m_Lobby;
  engine::RoutineHandle m_EmoteRoutine;
  engine::RoutineHandle m_NextAttempt;
  int m_HeadlessConnectionRetryCount = 0;
  int m_ErrorId = 0;
  bool m_IsLocked = false;
};

}  // namespace hall
