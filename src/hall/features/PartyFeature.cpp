/*
 * Moves the hall through a search, a found match and a started match, keeping panel, play button,
 * stage and hand-off in step. Clicks go from the two screens to the party manager, and the
 * manager's events come back through FollowMembers and FollowSearch. OnSearchBegun locks the hall,
 * and EndSearch undoes this after a cancelled search, a new connection or a hand-off that was
 * given up. The search state itself lives in the manager and outlasts a visit to the hall, so
 * Start and FollowSearch pick up a search that is already going on.
 */
#include "hall/features/PartyFeature.h"

#include "engine/reflect/Describe.h"
#include "hall/features/GuideFeature.h"
#include "social/party/PartySetupManager.h"

namespace hall {
namespace {

using social::FindMatchState;
using social::PartySetupManager;
using PartyPanel = ui::VornLayerPartyCommunityHall;
using Button = ui::VornLayerPartySetupButton;

constexpr float CountdownSeconds = 5;  // Less if the lobby means to start sooner.

PartySetupManager& Party() {
  return PartySetupManager::I();
}

}  // namespace

REGISTER_CLASS(PartyFeature, "Zarn.Vorn.Hall.PartyFeature");

void PartyFeature::ShowMatchFound(float delay) {
  // Open screens are closed first, so that they do not cover the announcement.
  GetHall().Hud.CloseScreens();
  m_Panel->SetMatchFound(delay);
  GetHall().HandOff.OnSetMatchFound();
}

void PartyFeature::SetMatchStarted(const std::string& ip, uint16_t port, uint16_t voicePort) {
  // A match may start without an announcement. The panel must show the lobby view then, so that it
  // can return to the hall if the match fails.
  if (!m_Panel->IsInLobby()) m_Panel->SwitchUiToLobby();
  // The panel and the hand-off get the same address and ports; the hand-off comes last, when the
  // panel is already in its lobby view.
  m_Panel->SetMatchStarted(ip, port, voicePort);
  GetHall().HandOff.SetMatchStarted(ip, port, voicePort);
}

// Changes the hall only and leaves the manager's search state alone. Callers that were not told of
// the end by the manager must set the state to Idle themselves.
void PartyFeature::EndSearch() {
  m_Panel->StopFindMatch();
  m_Panel->Init();
  GetHall().Stage.EnableButtons(true);
  GetHall().HandOff.Release();
}

void PartyFeature::Start() {
  // A search continues while the player is elsewhere, for example in the practice room, and may
  // have found a match.
  const FindMatchState state = Party().GetFindMatchState();
  Party().Init();
  // The state was read before Init and is put back after it, so the search survives. MatchStarted
  // is left out, because a player who is back in the hall is no longer on the way into that match.
  if (state != FindMatchState::MatchStarted) Party().SetFindMatchState(state);
  GetHall().Watch(Party());
}

void PartyFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/VornLayerPartyCommunityHall", framework::Shown, m_Panel,
              [this](PartyPanel&) { BindPanel(); });
  // The play button is added after the panel because BindPlayButton needs m_Panel to be set.
  screens.Add("CommunityHall/LayerButton/VornLayerPartySetupButton", framework::Shown, m_PlayButton,
              [this](Button&) { BindPlayButton(); });
}

void PartyFeature::Connect() {
  GetHall().Stage.OnKick = {&Party(), &PartySetupManager::KickMember};
  GetHall().HandOff.OnGivenUp.Add(this, &PartyFeature::OnHandOffGivenUp);
  // A check is not a new connection, so it must not end a running search.
  GetHall().Lobby.OnJoined.Add(this, [this](JoinReason reason) {
    if (reason != JoinReason::Check) OnJoinedAgain();
  });
  FollowMembers();
  FollowSearch();
  // Brings the panel, button and stage up to date once, since the party may have had members
  // before the handlers were added.
  OnMembersChanged();
}

// Toasts would be hidden behind the loading screen, so the manager keeps them until now.
void PartyFeature::OnEnter() {
  Party().OnMessage.Add(&GetHall().Messages, &HallMessages::ShowMessagePopUp);
  // The handler above must be added first, or the kept messages would have no receiver.
  Party().TellMissedMessages();
}

void PartyFeature::Stop() {
  Party().Shutdown();
}

void PartyFeature::BindPanel() {
  Hall& hall = GetHall();
  PartyPanel& panel = *m_Panel;
  hall.Hud.Attach(HudElement::PartyPanel, panel);
  hall.Hud.OnShown.Add(&panel, &PartyPanel::UpdateUI);
  panel.Init();
  panel.OnOpenInviteBoardRequest.Add(&Party(), &PartySetupManager::OpenInviteBoard);
  panel.OnMemberKickRequested.Add(&Party(), &PartySetupManager::KickMember);
  panel.OnPartyLeaveRequested.Add(&Party(), &PartySetupManager::LeaveParty);
  panel.OnFindMatchRequested.Add(&Party(), &PartySetupManager::FindMatchRequest);
  panel.OnCancelFindMatchRequested.Add(&Party(), &PartySetupManager::CancelFindMatch);
  panel.OnSwitchToLobby.Add(&hall.Hud, &HallHud::SwitchUiToLobby);
  panel.OnSwitchToCommunityHall.Add(&hall.Hud, &HallHud::SwitchUiToCommunityHall);
  panel.OnOpenGuide = hall.Get<GuideFeature>().Opener(ui::GuideSubCategory::MatchMaking);
}

void PartyFeature::BindPlayButton() {
  Button& button = *m_PlayButton;
  GetHall().Hud.Attach(HudElement::PlayButton, button);
  button.Init();
  button.OnClickPlay = {m_Panel.Get(), &PartyPanel::OnClickLobby};
  button.OnClickCancel = {m_Panel.Get(), &PartyPanel::CancelMatch};
  // The start button serves two cases: a custom room opens its own screen, while a normal party
  // asks for a match. The choice is made at the click, so it follows changes to IsInCustomRoom.
  button.OnClickStart = [panel = m_Panel] {
    panel->IsInCustomRoom ? panel->OnOpenCustomRoom() : panel->FindMatchRequest();
  };
  button.OnMessage = {&GetHall().Messages, &HallMessages::ShowMessagePopUp};
  // The panel and the button call each other, so this direction can be connected only now that
  // both exist.
  m_Panel->OnSetActiveStartBtn = {&button, &Button::SetButtonInLobby};
  m_Panel->OnFindingMatch = {&button, &Button::SetFindingBtn};
}

void PartyFeature::FollowMembers() {
  PartySetupManager& party = Party();
  PartyPanel* panel = m_Panel.Get();
  party.OnPartyJoined.Add(panel, [panel](const auto&...) { panel->HideSearch(); });
  party.OnPartyLeft.Add(panel, &PartyPanel::SetPartyLeft);
  party.OnAnyChange(this, [this] { OnMembersChanged(); });
}

void PartyFeature::FollowSearch() {
  PartySetupManager& party = Party();
  party.FindMatchConfirmResponseCallback.Add(this, &PartyFeature::OnSearchBegun);
  party.OnFindMatchCanceled.Add(this, &PartyFeature::EndSearch);
  party.OnMatchFound.Add(this, [this](int32_t ready) {
    // The countdown is at most five seconds: 3 gives 3, 10 gives 5, and 0 or less counts as no
    // value and gives 5.
    ShowMatchFound(ready > 0 ? std::min(float(ready), CountdownSeconds) : CountdownSeconds);
  });
  party.OnMatchStarted.Add(this, &PartyFeature::SetMatchStarted);
  // The party's leader may have started a search before this hall was ready.
  if (party.IsFindingMatch()) OnSearchBegun();
  // The event for this match has already passed, and with it the lobby's number of seconds, so the
  // full countdown is used.
  if (party.GetFindMatchState() == FindMatchState::MatchFound) ShowMatchFound(CountdownSeconds);
}

void PartyFeature::OnMembersChanged() {
  m_Panel->UpdateUI();
  // The button depends on ownership, which can change when members come and go.
  m_PlayButton->SetPlayBtn(Party().IsOwner());
  GetHall().Stage.SetupPartyLobby();
}

void PartyFeature::OnSearchBegun() {
  GetHall().Hud.CloseScreens();
  m_PlayButton->SetFindingBtn(true);
  // EndSearch enables these buttons again.
  GetHall().Stage.EnableButtons(false);
  m_Panel->FindingMatch();
}

// The lobby forgets a search when the connection breaks.
void PartyFeature::OnJoinedAgain() {
  // Without a search there is nothing to unlock, and the panel keeps its current state.
  if (!Party().IsFindingMatch()) return;
  Party().SetFindMatchState(FindMatchState::Idle);
  EndSearch();
}

void PartyFeature::OnHandOffGivenUp() {
  Party().SetFindMatchState(FindMatchState::Idle);
  EndSearch();
  // SetMatchStarted puts the panel into the lobby view, so a match that fails must lead back from
  // it.
  m_Panel->SwitchUiToCommunityHall();
}

}  // namespace hall
