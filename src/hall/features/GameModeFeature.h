#pragma once

#include <optional>

#include "hall/HallFeature.h"
#include "social/party/GameModeManager.h"
#include "social/party/PartyEvents.h"
#include "ui/social/modes/VornLayerGameMode.h"
#include "ui/social/modes/VornLayerGameModeButton.h"

namespace net {
struct GameModeRankDataResponse;
}

namespace hall {

// Joins the player's choice of game mode, and the party's, to the mode screen and its button.
class GameModeFeature : public HallFeature {
 public:
  // Where the player stands in the ranked season, after RequestRankData.
  engine::Event<const engine::Shared<net::GameModeRankDataResponse>&> OnRankData;

  // Both exist from Connect on.
  ui::VornLayerGameMode& Screen() const { return *m_Screen; }
  ui::VornLayerGameModeButton& Button() const { return *m_Button; }
  // Puts the party's mode on the button, or without a party the player's own.
  void ShowModeInForce();
  void RequestRankData();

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
  void OnGameModeRankedResponse(const engine::Shared<net::GameModeRankDataResponse>& response);

  std::optional<social::GameModeManager> m_GameModeManager;
  engine::Ref<ui::VornLayerGameMode> m_Screen;
  engine::Ref<ui::VornLayerGameModeButton> m_Button;
  engine::Event<bool> m_OnBusy;
  engine::Event<const std::string&> m_OnError;
  online::RequestGuard m_Guard{m_OnBusy, m_OnError};
};

}  // namespace hall
