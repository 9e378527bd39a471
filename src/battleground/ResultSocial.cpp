/*
 * Links the result screen to the lobby for friends and reports. Connect stores the screen, starts
 * the friend manager, fills the report page and requests the popup, whose callback completes the
 * path of a report. Answers arrive later through callbacks, which therefore test the screen before
 * they use it, and their outcome reaches the player as a toast.
 */
#include "battleground/ResultSocial.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/ui/Button.h"
#include "framework/layers/ScreenSet.h"
#include "net/protocol/gameplay/ResultRecords.h"
#include "net/protocol/social/FriendRecords.h"
#include "online/requests/Requests.h"
#include "social/report/ReportManager.h"
#include "ui/hud/result/VornLayerResult.h"
#include "ui/social/report/VornLayerReport.h"
#include "ui/social/report/VornLayerReportPopup.h"

namespace battleground {

using social::ReportManager;
using ui::VornLayerReportPopup;

void ResultSocial::Connect(ui::VornLayerResult& screen, const net::ResultBroadcast& result,
                           framework::ScreenSet& screens) {
  // Set first: ConnectFriends adds a handler to this screen, and BindReportPopup gives up without
  // it.
  m_Screen = &screen;
  ConnectFriends();
  screen.m_LayerReport->Init(result.MatchId);
  screen.m_LayerReport->CreatePlayerTemplate(result.UserDetail, *result.Data, result.BotList);
  screens.Add("Report/VornLayerReportPopup", framework::Hidden, *this,
              &ResultSocial::BindReportPopup);
}

void ResultSocial::ConnectFriends() {
  // A repeated call replaces the manager. The callbacks are set before the list is requested, so
  // that no answer can miss them.
  social::FriendManager& friends = m_FriendManager.emplace(true);
  friends.OnFriendListResponseCallback = {this, &ResultSocial::OnFriendListResponse};
  friends.OnSendFriendResponseCallback = {this, &ResultSocial::OnSendFriendResponse};
  friends.OnFriendAcceptBroadcastCallback = [this](const net::FriendAcceptBroadcast&) {
    m_OnToast(data::LocalizeSystem::Get("ACCEPTED_FRIEND"));
  };
  friends.OnError.Add(this, &ResultSocial::OnFriendRequestFailed);
  friends.FriendListRequest(social::FriendListState::FriendList);
  m_Screen->OnSendFriendRequest.Add(this, &ResultSocial::SendFriendRequest);
}

// A failed answer, or a missing character, leaves the cached list and the buttons as they were.
void ResultSocial::OnFriendListResponse(const net::FriendListResponse& response,
                                        social::FriendListState) {
  const auto& account = data::UserCache()->CurrentCharacterFullData();
  if (!response.Success || !account || !account->Data) return;
  auto& friends = account->Data->UserFriendsList;
  friends = friends.New();
  // Either list may be null. If they hold 3 and 2 entries and one of these is not yet a friend, 4
  // remain after the filter below.
  for (const auto& list : {response.Friends, response.FriendsOnLine}) {
    if (list) friends.AddRange(list);
  }
  // The lobby's list also contains those who have asked to be friends.
  std::erase_if(friends.Items(), [](const auto& entry) { return !entry || !entry->IsFriend; });
  if (m_Screen) m_Screen->UpdateFriendButtons();
}

void ResultSocial::SendFriendRequest(int32_t userId) {
  // The manager ignores a request while another one is pending, so the button must stay enabled.
  if (m_FriendManager->IsProcessing()) return m_Screen->OnFriendRequestFailed(userId);
  // Set after the check above, so a click on user 9 while the request for 7 is pending leaves 7
  // here. Set before sending, so that a failure during the call already finds its user.
  m_AskedId = userId;
  m_FriendManager->SendFriendRequest(userId);
}

void ResultSocial::OnSendFriendResponse(const net::SendFriendResponse& response) {
  if (!response.Success) return OnFriendRequestFailed(online::ErrorTextOf(response));
  m_OnToast(data::LocalizeSystem::Get("SEND_FRIEND_REQUEST"));
}

// Refusals by the server and errors of the manager both end here. The toast appears even if the
// screen has gone.
void ResultSocial::OnFriendRequestFailed(const std::string& reason) {
  if (!m_AskedId) return;
  if (m_Screen) m_Screen->OnFriendRequestFailed(*m_AskedId);
  m_OnToast(reason);
}

// Completes the chain: the page hands its data to the popup, the popup sends it to the
// ReportManager, and the answer comes back to OnReportEnded.
void ResultSocial::BindReportPopup(VornLayerReportPopup& popup) {
  if (!m_Screen) return;
  m_VornLayerReportPopup = &popup;
  popup.Init();
  popup.OnReportData = {&ReportManager::I(), &ReportManager::OnSendReportRequest};
  ReportManager::I().OnAnswered = {this, &ResultSocial::OnReportEnded};
  ui::VornLayerReport& page = *m_Screen->m_LayerReport;
  page.OnOpenReportPopup = {&popup, &VornLayerReportPopup::OnSetReportData};
  m_Screen->Btn_OpenReport->OnClick.Add(&page, &ui::VornLayerReport::Open);
  // Comes last, when each link of the chain is set.
  m_Screen->Btn_OpenReport->GetObject().SetActive(true);
}

// Gets no success flag, so each answer disables the entry of the reported user, whatever the
// message says.
void ResultSocial::OnReportEnded(const std::string& message, int32_t reportedId) {
  if (m_VornLayerReportPopup) m_VornLayerReportPopup->OnAnswered();
  if (m_Screen) m_Screen->m_LayerReport->DisableUI(reportedId);
  m_OnToast(message);
}

}  // namespace battleground
