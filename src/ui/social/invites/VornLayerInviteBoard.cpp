/*
 * Runs the invite board and links it to the layer with the invitation cards. Opening it starts in
 * the party manager: the board appears when the response arrives, and each response replaces all
 * rows. Rows come from a pool and go back there in Clear. Closing is animated, and m_IsClosing
 * covers the time in which the dialog is still visible but already on its way out.
 */
#include "ui/social/invites/VornLayerInviteBoard.h"

#include "engine/reflect/Describe.h"
#include "engine/ui/Toggle.h"
#include "framework/layers/RequestScreen.h"
#include "framework/resources/VornObjectPool.h"
#include "net/protocol/lobby/RoomRecords.h"
#include "social/party/PartySetupManager.h"
#include "ui/social/invites/InviteBoardPlayerUI.h"
#include "ui/social/invites/VornLayerInviteCard.h"
#include "ui/social/ranking/VornLeaderboardManager.h"
#include "ui/widgets/PanelTweener.h"

namespace ui {

using engine::Shared;
using social::PartySetupManager;

REGISTER_CLASS(VornLayerInviteBoard, "Zarn.Vorn.Layer.VornLayerInviteBoard");

void VornLayerInviteBoard::OnUserOpenInviteBoardResponse(
    const Shared<net::InviteBoardResponse>& response) {
  Clear();
  // A board that is sliding out counts as closed and is shown again from the start.
  if (!IsVisible() || m_IsClosing) DialogShow();
  AddRows(response->Friends, true);
  // Friends are listed on either tab, ahead of the others, who appear only on the ALL tab.
  if (m_CurrentTab == InviteBoardTab::ALL) AddRows(response->All, false);
  m_NobodyHint->SetActive(m_Players.empty());
}

// Brings cards and board in line with the party. Cards are dropped once the party can't accept
// invitations. The board isn't requested while it is closing, because the response would open it
// again.
void VornLayerInviteBoard::OnPartyAction() {
  PartySetupManager& party = PartySetupManager::I();
  if (m_LayerInviteCard && !party.CanAcceptInvites()) m_LayerInviteCard->Clear();
  if (IsVisible() && !m_IsClosing) party.OpenInviteBoard();
}

void VornLayerInviteBoard::OnClickCloseBoard() {
  // Visibility is tested first, so calling this on a hidden board doesn't set the flag. The
  // exchange lets only the first call start the animation, and DialogHide follows at its end.
  if (!IsVisible() || std::exchange(m_IsClosing, true)) return;
  OnClickCloseButton();
  m_PanelTweener->ToStartPoint(nullptr, {this, &VornLayerInviteBoard::DialogHide});
}

void VornLayerInviteBoard::InviteEvent(int32_t userId) {
  PartySetupManager::I().InviteParty(userId);
}

void VornLayerInviteBoard::Clear() {
  // m_Players is emptied before the loop starts, so it no longer refers to rows that are being
  // returned to the pool.
  for (const auto& row : std::exchange(m_Players, {})) m_PartyBoardPlayerTemplatePool->Pool(row);
}

void VornLayerInviteBoard::OnUserInviteBoardcast(const Shared<net::UserInviteBroadcast>& invitation,
                                                 float elapsed) {
  // The card layer is requested in OnCreate. An invitation that arrives before it is bound is
  // dropped.
  if (m_LayerInviteCard) m_LayerInviteCard->Create(*invitation, elapsed);
}

void VornLayerInviteBoard::AcceptInviteEvent(int32_t inviterId) {
  PartySetupManager::I().AcceptInviteEvent(inviterId);
  OnClickCloseBoard();  // only the leader of a party may invite
}

void VornLayerInviteBoard::OnCreate() {
  ZarnBaseDialog::OnCreate();
  PartySetupManager::I().OnInviteRefused.Add(this, &VornLayerInviteBoard::OnPartyAction);
  framework::RequestScreen<VornLayerInviteCard>("PartyBoard/VornLayerInviteCard", framework::Hidden,
                                                {this, &VornLayerInviteBoard::BindCards});
}

// The panel is put at its start point before the dialog becomes visible, so it isn't seen in its
// end position before sliding in. The toggle is set silently because the tab has already been
// switched.
void VornLayerInviteBoard::DialogShow() {
  m_IsClosing = false;
  m_PanelTweener->ForceToStartPoint();
  ZarnBaseDialog::DialogShow();
  OnDialogVisibilityChanged(true);
  SwitchTab(InviteBoardTab::ALL);
  m_AllTabToggle->SetSilently(true);
  m_PanelTweener->ToEndPoint();
}

void VornLayerInviteBoard::DialogHide() {
  ZarnBaseDialog::DialogHide();
  OnDialogVisibilityChanged(false);
}

void VornLayerInviteBoard::DialogDelete() {
  // The card layer is a separate screen requested by this board, so it has to be deleted along
  // with it.
  if (m_LayerInviteCard) m_LayerInviteCard->DialogDelete();
  ZarnBaseDialog::DialogDelete();
}

void VornLayerInviteBoard::BindCards(engine::Ref<VornLayerInviteCard> cards) {
  m_LayerInviteCard = cards;
  // The request can end without a layer, and the other methods therefore test the reference before
  // using it.
  if (!m_LayerInviteCard) return;
  m_LayerInviteCard->Clear();
  m_LayerInviteCard->AcceptPartyCallback = {this, &VornLayerInviteBoard::AcceptInviteEvent};
}

void VornLayerInviteBoard::ChooseTab(InviteBoardTab tab, bool isOn) {
  // The exchange stores the new tab and yields the old one, so choosing the current tab again
  // sends no request. The rows change only when the response comes.
  if (isOn && std::exchange(m_CurrentTab, tab) != tab) PartySetupManager::I().OpenInviteBoard();
}

void VornLayerInviteBoard::AddRows(const engine::List<Shared<net::InviteBoardPlayer>>& entries,
                                   bool isFriend) {
  if (!entries) return;
  for (const auto& entry : entries) {
    const net::UserData& user = *entry->UserData;
    // A player without a score is shown with the default values of UserScore.
    const net::UserScore score = user.UserScore ? *user.UserScore : net::UserScore();
    const int32_t tier = VornLeaderboardManager::TierShown(score.Tier, score.RankMatchCount);
    const auto row = m_PartyBoardPlayerTemplatePool->GetObject<InviteBoardPlayerUI>();
    row->GetObject().SetParent(m_RowParent, false);
    // Has to precede SetPlayerState: it resets the timer, and would wipe out a cooldown that had
    // already been started.
    row->SetPlayerInformation(
        {user.UserId, user.UserName, user.Gender, user.Level, tier, score.MMR, isFriend});
    row->SetPlayerState(*entry);
    row->InvitePlayerCallbak = {this, &VornLayerInviteBoard::InviteEvent};
    m_Players.push_back(&row->GetObject());
  }
}

}  // namespace ui
