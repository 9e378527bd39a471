/*
 * Decides which small screens are visible over the room by applying one column of a table at each
 * change of view, cover or match. FollowScreens compares the screen set with the last known state
 * and turns a difference into Cover or Uncover. Each element keeps what was last wanted apart from
 * its lock, so either can change without losing the other. The match state decides how much of the
 * display may return when the full screens close.
 */
#include "hall/HallHud.h"

#include <algorithm>

#include "framework/layers/ScreenSet.h"
#include "hall/PartyStage.h"
#include "online/analytics/VornGameAnalytics.h"
#include "ui/hud/controls/VornLayerNavigationControl.h"

namespace hall {
namespace {

// The table below is indexed by HudElement and then by Moment, so its rows and columns must stay
// in the order of those enums. Keep leaves an element as it was: on entering the party view the
// play button is untouched, while the profile button is hidden and the party voice is shown.
enum Action { Keep, Show, Hide };

// clang-format off
constexpr Action Actions[std::size_t(HudElement::Count)][7] = {
    //                    covered hide    shown in     entering     match
    //                            button  hall  party  hall  party  found
    /* PlayButton     */ {Hide,   Hide,   Show, Show,  Keep, Keep,  Hide},
    /* ProfileButton  */ {Hide,   Hide,   Show, Keep,  Show, Hide,  Keep},
    /* Chat           */ {Hide,   Hide,   Show, Show,  Show, Show,  Hide},
    /* SideMenu       */ {Hide,   Hide,   Show, Keep,  Show, Hide,  Hide},
    /* CurrencyBar    */ {Hide,   Hide,   Show, Show,  Show, Show,  Hide},
    /* OtherProfile   */ {Hide,   Hide,   Keep, Keep,  Keep, Hide,  Keep},
    /* PartyPanel     */ {Hide,   Hide,   Show, Show,  Keep, Keep,  Keep},
    /* GameModeButton */ {Hide,   Hide,   Show, Show,  Keep, Keep,  Hide},
    /* Zoom           */ {Hide,   Hide,   Show, Keep,  Show, Hide,  Keep},
    /* HowToPlay      */ {Hide,   Hide,   Show, Keep,  Show, Hide,  Hide},
    /* HideOverlay    */ {Hide,   Keep,   Show, Show,  Show, Show,  Hide},
    /* ChannelButton  */ {Hide,   Hide,   Show, Keep,  Show, Hide,  Keep},
    /* HallVoice      */ {Hide,   Hide,   Show, Hide,  Show, Hide,  Hide},
    /* PartyVoice     */ {Hide,   Hide,   Hide, Show,  Hide, Show,  Hide},
    /* RoomVoice      */ {Hide,   Hide,   Hide, Hide,  Hide, Hide,  Hide},
    /* PartyShortcuts */ {Hide,   Hide,   Hide, Show,  Hide, Show,  Hide},
};
// clang-format on

}  // namespace

void HallHud::Attach(HudElement element, framework::ZarnBaseDialog& screen) {
  m_Elements[std::size_t(element)].Screens.emplace_back(&screen);
  // The new screen's present visibility becomes the wish for the whole element, so screens
  // attached earlier follow it.
  SetShown(element, screen.IsVisible());
}

void HallHud::AttachJoystick(ui::VornLayerNavigationControl& joystick) {
  m_LayerNavigationController = &joystick;
}

void HallHud::SetLocked(HudElement element, bool isLocked) {
  Element& entry = m_Elements[std::size_t(element)];
  entry.IsLocked = isLocked;
  // Applies the last wish again, so an element that was asked to show while locked appears when it
  // is unlocked.
  SetShown(element, entry.IsWanted);
}

void HallHud::SetShown(HudElement element, bool isShown) {
  Element& entry = m_Elements[std::size_t(element)];
  entry.IsWanted = isShown;
  for (const auto& screen : entry.Screens) {
    if (screen) isShown && !entry.IsLocked ? screen->DialogShow() : screen->DialogHide();
  }
}

void HallHud::FollowScreens() {
  // A late answer may open a screen after the match has started.
  if (m_Match == Match::Started) m_Screens.HideCovering();
  const bool isCovered = m_Screens.IsCovered();
  // Acts only on a change: if a second full screen opens over the first, Cover does not run again,
  // and Uncover waits until both are closed.
  if (std::exchange(m_IsCovered, isCovered) != isCovered) isCovered ? Cover() : Uncover();
  m_Screens.TellFollowers();
  const auto latest = m_Screens.Latest();
  const bool needsMoney = latest && std::ranges::count(m_MoneyScreens, latest) > 0;
  if (std::exchange(m_IsMoneyOverScreen, needsMoney) == needsMoney) return;
  // Uncover has run earlier in this call, so when the last money screen closes and the display
  // returns, m_IsHidden is already false and the bar stays visible.
  if (m_IsHidden) SetShown(HudElement::CurrencyBar, needsMoney);
  OnMoneyOverScreen(needsMoney);
}

void HallHud::CloseScreens() {
  m_Screens.HideCovering();
  // Follows at once rather than in the next frame, because SwitchUiToLobby reads m_IsHidden
  // directly afterwards.
  FollowScreens();
}

void HallHud::Cover() {
  SetInteractButton(false);
  OnCloseBoards();
  HideBackgroundLayer();
}

// With a match found, only the party panel comes back, since Cover had hidden it. With a match
// started, nothing does; ShowAfterMatch calls this again once the state is None.
void HallHud::Uncover() {
  if (m_Match == Match::Found) SetShown(HudElement::PartyPanel, true);
  if (m_Match != Match::None) return;
  SetInteractButton(true);
  ShowBackgroundLayer();
}

void HallHud::HideBackgroundLayer() {
  m_IsHidden = true;
  Apply(Covered);
  HideNavigationController();
  m_Stage.ShowWidgets(false);
  OnHidden();
}

void HallHud::ShowBackgroundLayer() {
  // Must be cleared before ShowNavigationController, which does nothing while the display is
  // hidden.
  m_IsHidden = false;
  Apply(m_Stage.IsOpen() ? ShowParty : ShowHall);
  ShowNavigationController();
  m_Stage.ShowWidgets(true);
  OnShown();
}

void HallHud::SetInteractButton(bool isActive) {
  // Closed in both cases. The table never shows this element either, so it appears only on a
  // direct request.
  SetShown(HudElement::OtherProfile, false);
  OnInteractable(isActive);
}

void HallHud::HideBackgroundLayerFromHideButton() {
  Apply(HideButton);
  m_Stage.ShowWidgets(false);
  if (m_LayerNavigationController) m_LayerNavigationController->SetVisible(false);
}

void HallHud::HideForFoundMatch() {
  m_Match = Match::Found;
  SetInteractButton(false);
  OnCloseBoards();
  Apply(MatchFound);
  m_Stage.ShowWidgets(false);
}

void HallHud::HideForStartedMatch() {
  m_Match = Match::Started;
  HideBackgroundLayer();
}

void HallHud::ShowAfterMatch() {
  m_Match = Match::None;
  // If a full screen is still open, the display returns through FollowScreens when that closes.
  if (!m_IsCovered) Uncover();
}

void HallHud::SwitchUiToLobby() {
  // The stage opens first, because closing the screens may show the display again, and
  // ShowBackgroundLayer picks the party column only if the stage is open.
  m_Stage.Open();
  OnCloseBoards();
  HideNavigationController();
  CloseScreens();
  if (!m_IsHidden) Apply(EnterParty);
  OnViewChanged(true);
  online::VornGameAnalytics::Scene("Party Lobby");
}

void HallHud::SwitchUiToCommunityHall() {
  m_Stage.Close();
  // The party may break up while a screen is open; the display then comes when that closes.
  if (!m_IsHidden) Apply(EnterHall);
  ShowNavigationController();
  OnViewChanged(false);
  online::VornGameAnalytics::CommunityHall();
}

bool HallHud::IsBlockingByLayer() const {
  return m_Stage.IsOpen() || m_Screens.IsBlocked();
}

void HallHud::ShowNavigationController() {
  if (!m_LayerNavigationController || m_IsHidden || IsBlockingByLayer()) return;
  // The conditions are asked only at this moment, so the joystick stays away after one ends until
  // this is called again.
  if (std::ranges::any_of(m_JoystickObstacles, [](const auto& holds) { return holds(); })) return;
  m_LayerNavigationController->DialogShow();
  // Undoes the invisibility set by the hide button, which DialogHide and DialogShow are not relied
  // on to change.
  m_LayerNavigationController->SetVisible(true);
}

void HallHud::HideNavigationController() {
  if (m_LayerNavigationController) m_LayerNavigationController->DialogHide();
}

void HallHud::KeepJoystickAwayWhile(std::function<bool()> condition) {
  m_JoystickObstacles.push_back(std::move(condition));
}

void HallHud::Apply(Moment moment) {
  for (std::size_t i = 0; i < m_Elements.size(); ++i) {
    if (Actions[i][moment] != Keep) SetShown(HudElement(i), Actions[i][moment] == Show);
  }
}

}  // namespace hall
