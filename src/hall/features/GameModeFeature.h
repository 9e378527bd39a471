#pragma once

#include <optional>

#include "hall/HallFeature.h"
#include "social/party/GameModeManager.h"
#include "social/party/PartyEvents.h"
#include "social/ranking/RankDataClient.h"
#include "ui/social/modes/VornLayerGameMode.h"
#include "ui/social/modes/VornLayerGameModeButton.h"

namespace hall {

// Connects the mode screen and its button to the game mode of the player and of the party.
class GameModeFeature : public HallFeature {
 public:
  // Exists after Connect.
  ui::VornLayerGameMode& Screen() const { return *m_Screen; }
  // None when the player has left the custom room.
  void SetModeOfRoom(engine::Shared<net::GameMode> mode);
  // The player's progress in the ranked season.
  social::RankDataClient& RankData() { return *m_RankData; }

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;

 private:
  // The mode of the room, or else that of the party, or else the player's own.
  const engine::Shared<net::GameMode>& ModeInForce() const;
  void ShowModeInForce();
  void BindScreen(ui::VornLayerGameMode& screen);
  void BindButton(ui::VornLayerGameModeButton& button);
  void Open();
  void Close();
  void Select(const net::GameMode& gameMode);
  void OnPartyChanged();
  void OnModeChanged(const engine::Shared<net::GameMode>&) { ShowModeInForce(); }

  std::optional<social::GameModeManager> m_GameModeManager;
  std::optional<social::RankDataClient> m_RankData;
  engine::Ref<ui::VornLayerGameMode> m_Screen;
  engine::Ref<ui::VornLayerGameModeButton> m_Button;
  engine::Shared<net::GameMode> m_ModeOfRoom;
};

}  // namespace hall
