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
  // Both exist after Connect.
  ui::VornLayerGameMode& Screen() const { return *m_Screen; }
  ui::VornLayerGameModeButton& Button() const { return *m_Button; }
  // Shows the party's mode on the button. Without a party, it shows the player's own.
  void ShowModeInForce();
  // The player's progress in the ranked season.
  social::RankDataClient& RankData() { return *m_RankData; }

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;

 private:
  void BindScreen(ui::VornLayerGameMode& screen);
  void BindButton(ui::VornLayerGameModeButton& button);
  void Open();
  void Close();
  void Select(const net::GameMode& gameMode);
  void OnPartyChanged();

  std::optional<social::GameModeManager> m_GameModeManager;
  std::optional<social::RankDataClient> m_RankData;
  engine::Ref<ui::VornLayerGameMode> m_Screen;
  engine::Ref<ui::VornLayerGameModeButton> m_Button;
};

}  // namespace hall
