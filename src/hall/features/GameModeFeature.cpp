/*
 * Works out which game mode applies from three sources, shows it on the mode button and writes the
 * player's choice back. Start creates the mode manager and the rank client that the later steps
 * point to, and AddScreens hands the screen and the button to their Bind methods. Connect then
 * listens to the manager and the party. Each change ends in ShowModeInForce, which works out the
 * mode afresh, so no stored result can go stale.
 */
#include "hall/features/GameModeFeature.h"

#include "engine/reflect/Describe.h"
#include "hall/features/GuideFeature.h"
#include "hall/features/PartyFeature.h"
#include "social/party/PartySetupManager.h"
#include "ui/social/modes/CustomRoomForm.h"
#include "ui/social/modes/VornGameModeRank.h"
#include "ui/social/party/VornLayerPartyCommunityHall.h"

namespace hall {
namespace {

using social::PartySetupManager;
using ModeButton = ui::VornLayerGameModeButton;

}  // namespace

REGISTER_CLASS(GameModeFeature, "Zarn.Vorn.Hall.GameModeFeature");

// With a room mode A, a party mode B and an own mode C the result is A. Once the room's mode is
// null it is B, and with no party mode either it is C.
const engine::Shared<net::GameMode>& GameModeFeature::ModeInForce() const {
  const auto& partyMode = PartySetupManager::I().GetGameMode();
  return m_ModeOfRoom ? m_ModeOfRoom : partyMode ? partyMode : m_GameModeManager->GetGameMode();
}

void GameModeFeature::ShowModeInForce() {
  m_Button->SetGameMode(ModeInForce());
}

// Null is valid and makes the choice fall back to the party or the player. The button is redrawn
// at once, so it must already be bound.
void GameModeFeature::SetModeOfRoom(engine::Shared<net::GameMode> mode) {
  m_ModeOfRoom = std::move(mode);
  ShowModeInForce();
}

void GameModeFeature::Start() {
  m_GameModeManager.emplace();
  m_RankData.emplace();
  GetHall().Watch(*m_RankData);
}

void GameModeFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerGameMode", framework::Hidden | framework::Blocking, *this,
              &GameModeFeature::BindScreen);
  screens.Add("CommunityHall/LayerButton/VornLayerGameModeButton", framework::Shown, *this,
              &GameModeFeature::BindButton);
}

void GameModeFeature::Connect() {
  PartySetupManager& party = PartySetupManager::I();
  m_GameModeManager->SetOnGameModeChanged(this, &GameModeFeature::OnModeChanged, false);
  party.OnPartyGameModeChanged.Add(this, &GameModeFeature::OnModeChanged);
  // Reacts to more than a new mode, because a party change can also take away the player's right
  // to choose.
  party.OnAnyChange(this, [this] { OnPartyChanged(); });
  ShowModeInForce();
}

void GameModeFeature::BindScreen(ui::VornLayerGameMode& screen) {
  m_Screen = &screen;
  screen.Prepare();
  // The callback points into the optional, so m_RankData must not be emplaced again while the
  // screen is in use.
  screen.OnOpenRankGameMode = {&*m_RankData, &social::RankDataClient::RequestRankData};
  screen.OnClose = {this, &GameModeFeature::Close};
  screen.OnSelectGameModeCallback = {this, &GameModeFeature::Select};
  m_RankData->OnRankData.Add(&screen, &ui::VornLayerGameMode::OnGameModeRankedResponse);
  GuideFeature& guides = GetHall().Get<GuideFeature>();
  screen.OnGuideButton = guides.Opener(ui::GuideSubCategory::GameMode);
  screen.RankedSummary().OnGuideButton = guides.Opener(ui::GuideSubCategory::RankBattleRating);
}

void GameModeFeature::BindButton(ModeButton& button) {
  m_Button = &button;
  HallHud& hud = GetHall().Hud;
  hud.Attach(HudElement::GameModeButton, button);
  hud.OnInteractable.Add(&button, &ModeButton::Active);
  hud.OnViewChanged.Add(this, [this](bool isParty) { m_Button->ActiveMainMenuBar(!isParty); });
  button.OpenCallback = {this, &GameModeFeature::Open};
}

// In a custom room the click goes to the room's own form, and the mode screen stays closed.
void GameModeFeature::Open() {
  const auto& panel = GetHall().Get<PartyFeature>().Panel();
  if (panel.IsInCustomRoom) return panel.OnOpenCustomRoom();
  const PartySetupManager& party = PartySetupManager::I();
  if (party.MayLead() && !party.IsFindingMatch()) m_Screen->Open(*ModeInForce());
}

void GameModeFeature::Close() {
  if (m_Screen->IsVisible()) m_Screen->DialogHide();
}

// The player's own mode is set in any case. An owner must also update the party, because
// ModeInForce prefers the party's mode and would otherwise go on showing the old one. The party
// gets a copy of its own, since the argument belongs to the caller.
void GameModeFeature::Select(const net::GameMode& gameMode) {
  m_GameModeManager->SetGameMode(gameMode);
  PartySetupManager& party = PartySetupManager::I();
  if (party.IsOwner()) party.UpdatePartyGameMode(engine::New<net::GameMode>(gameMode));
}

// A player who is not the owner loses an open mode screen here, since Select would no longer reach
// the party.
void GameModeFeature::OnPartyChanged() {
  if (!PartySetupManager::I().IsOwner()) Close();
  ShowModeInForce();
}

}  // namespace hall
