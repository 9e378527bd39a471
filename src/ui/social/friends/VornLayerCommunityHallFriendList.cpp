/*
 * Runs the friend screen: it keeps the friend book and the last search results, turns them into
 * rows, and passes the player's choices on through callbacks. Responses change the stored data and
 * then call ShowPage, which rebuilds the rows, the empty hint, the counts and the badge in one go.
 * Turn selects the page and goes through ShowPage too. Gift mode (m_IsShop) uses the same friends
 * page, but with a local filter in place of a search request. m_IsStale marks lists that changed
 * since the last successful fetch and makes the next tab choice ask for them again.
 */
#include "ui/social/friends/VornLayerCommunityHallFriendList.h"

#include "data/localize/LocalizeSystem.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/PlayerText.h"
#include "engine/text/Strings.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "engine/ui/ToggleGroup.h"
#include "framework/layers/ZarnDialogSystem.h"
#include "net/protocol/social/FriendRecords.h"
#include "online/requests/Requests.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/Question.h"
#include "ui/widgets/RecyclingList.h"

namespace ui {
namespace {

using Kind = FriendsDetailUI::Kind;
using data::LocalizeSystem;
using engine::Format;
using social::Friend;
using social::FriendListState;

// Measured in UTF-16 units after CleanLine, so "Ann" is long enough and "An" is not.
constexpr std::size_t ShortestSearch = 3;
// One entry per page.
constexpr const char* EmptyHints[] = {"FRIENDS_NONE", "FRIENDS_NO_REQUESTS",
                                      "NOT_FOUND_PLAYER_PLEASE_TRY_AGAIN"};

}  // namespace

REGISTER_CLASS(VornLayerCommunityHallFriendList,
               "Zarn.Vorn.Layer.VornLayerCommunityHallFriendList");

// Only sends the request. The dialog appears later, when OnFriendListResponse gets a successful
// answer with the same state.
void VornLayerCommunityHallFriendList::OpenFriends(FriendListState state) {
  OnFriendListRequest(state);
}

void VornLayerCommunityHallFriendList::SetActiveFriendRequestBadge(bool isActive) {
  m_FriendRequestBadge->SetActive(isActive);
  OnSetActiveFriendBadge(isActive);
}

// Both flags stay set until a list response succeeds. If the screen is hidden, nothing is fetched
// now and the badge alone announces the request. The JoinLobby state refreshes a visible screen
// without reopening it.
void VornLayerCommunityHallFriendList::OnRequestNews() {
  m_IsStale = m_HasUnseenRequest = true;
  SetActiveFriendRequestBadge(true);
  if (IsVisible()) OnFriendListRequest(FriendListState::JoinLobby);
}

void VornLayerCommunityHallFriendList::OnFriendListResponse(const net::FriendListResponse& response,
                                                            FriendListState state) {
  // A failed answer leaves the book and both flags as they were, so the next tab choice tries
  // again.
  if (!response.Success) return Say("PLEASE_TRY_AGAIN");
  m_Book.Fill(response);
  m_IsStale = m_HasUnseenRequest = false;
  // Only these two states open the dialog. Any other state refreshes the lists in place and keeps
  // the current page, filter and gift mode.
  if (state == FriendListState::FriendList || state == FriendListState::ShopMail) {
    // Must be set before DialogShow, which chooses the placeholder text by it, and before the rows
    // are built, which take their kind from it.
    m_IsShop = state == FriendListState::ShopMail;
    DialogShow();
  }
  ShowPage();
}

void VornLayerCommunityHallFriendList::OnSearchNameResponse(
    const net::FriendSearchResponse& response) {
  if (!response.Success) return OnMessage(online::ErrorTextOf(response));
  m_Found.clear();
  if (response.SearchResultList) m_Found = response.SearchResultList.Items();
  // Null entries have to go, because RowsOf and OnDeleteFriendResponse dereference each result.
  std::erase(m_Found, nullptr);
  Turn(Page::Found);
}

void VornLayerCommunityHallFriendList::OnAcceptfriendResponse(
    const net::AcceptFriendResponse& response) {
  if (!response.Success) return OnMessage(online::ErrorTextOf(response));
  OnNewFriend(response.UserFriend);
}

// Puts the new friend into the book at once, so the page is right without waiting for the lobby.
// The stale flag then makes the next tab choice fetch the full lists.
void VornLayerCommunityHallFriendList::OnNewFriend(const Friend& newFriend) {
  m_Book.Befriend(newFriend);
  m_IsStale = true;
  ShowPage();
  Say("ACCEPTED_FRIEND");
}

void VornLayerCommunityHallFriendList::OnDeleteFriendResponse(
    const net::DeleteFriendResponse& response) {
  if (!response.Success) return OnMessage(online::ErrorTextOf(response));
  // One response serves both refusing a request and ending a friendship. The book tells them
  // apart, and it has to be asked before Remove changes it.
  Say(m_Book.HasRequestFrom(response.DeleteID) ? "REJECT_FRIEND" : "DELETED_FRIEND");
  m_Book.Remove(response.DeleteID);
  // Search results are held apart from the book, so the player has to be taken out of them
  // separately.
  std::erase_if(m_Found, [&](const Friend& each) { return each->UserId == response.DeleteID; });
  ShowPage();
}

// The field is emptied whatever the outcome. In gift mode the text filters the friends already
// loaded, and a text that is too short clears the filter, so the whole list returns. Otherwise a
// long enough text goes to the lobby, and a short one only produces the message.
void VornLayerCommunityHallFriendList::Search() {
  const std::string text = engine::CleanLine(m_SearchField->Text());
  m_SearchField->Clear();
  const bool isLongEnough = engine::Utf16Length(text) >= ShortestSearch;
  if (!isLongEnough) Say("FILL_MORE_THAN_3_CHARACTERS");
  if (m_IsShop) {
    SetFilter(isLongEnough ? engine::ToLower(text) : "");
  } else if (isLongEnough) {
    OnFriendSearchRequest(text);
  }
}

// Every opening starts on the friends page with no filter, because SetFilter also turns to that
// page.
void VornLayerCommunityHallFriendList::DialogShow() {
  ZarnBaseDialog::DialogShow();
  m_System->CommandChangeSort(DialogType(), DialogSort());
  m_SearchField->PlaceholderLabel->Text =
      LocalizeSystem::Get(m_IsShop ? "TYPE_TO_FIND_FRIEND_IN_LIST" : "TYPE_FREIND_DATA");
  m_SearchField->Clear();
  SetFilter("");
}

// Gift mode ends with the dialog. Otherwise a later refresh would still build Recipient rows.
void VornLayerCommunityHallFriendList::DialogHide() {
  m_IsShop = false;
  ZarnBaseDialog::DialogHide();
}

void VornLayerCommunityHallFriendList::ChooseTab(Page page, bool isOn) {
  // The toggle being switched off reports too. Only the one switched on may turn the page.
  if (!isOn) return;
  Turn(page);
  // The page is first drawn from the data at hand and drawn again when the answer arrives.
  if (m_IsStale) OnFriendListRequest(FriendListState::JoinLobby);
}

// The first two Page values double as indexes into m_MenuToggles: Friends is 0 and Requests is 1.
// Their order must match the toggles in the template, and at() throws if a toggle is missing.
// Found has no tab, so all toggles are switched off instead.
void VornLayerCommunityHallFriendList::Turn(Page page) {
  m_Page = page;
  page == Page::Found ? m_MenuToggles.front()->GetGroup()->SetAllOff(false)
                      : m_MenuToggles.at(std::size_t(page))->SetSilently(true);
  ShowPage();
  m_List->ScrollToTop();
}

void VornLayerCommunityHallFriendList::ShowPage() {
  // The rows are kept in a member because the callback below looks them up by index whenever the
  // list calls it, so they must outlive this method.
  m_Rows = RowsOf(m_Page);
  m_List->Show<FriendsDetailUI>(int(m_Rows.size()), [this](FriendsDetailUI& row, int index) {
    // The handler is set again along with the data, so a reused row reports to this screen.
    row.OnAction = {this, &VornLayerCommunityHallFriendList::OnRowAction};
    row.SetUp(m_Rows[index].Player, m_Rows[index].Kind, m_IsAllowToAction);
  });
  const bool isForGift = m_IsShop && m_Page == Page::Friends;
  m_EmptyHint->Text = LocalizeSystem::Get(isForGift ? "FRIENDS_FOR_GIFT" : EmptyHints[int(m_Page)]);
  SetShown(m_EmptyHint, m_Rows.empty());
  ShowCounts();
}

// Joins the two friend lists of the book, with those not playing in front. Names are lowered
// before the comparison because m_Filter is already in lower case: the filter "ann" finds both
// "Anna" and "JoAnn".
std::vector<VornLayerCommunityHallFriendList::Row> VornLayerCommunityHallFriendList::FriendRows()
    const {
  std::vector<Row> rows;
  const auto add = [&](const std::vector<Friend>& friends, Kind kind) {
    for (const Friend& each : friends) {
      const bool fits =
          m_Filter.empty() || engine::ToLower(each->UserName).find(m_Filter) != std::string::npos;
      if (fits) rows.push_back({each, m_IsShop ? Kind::Recipient : kind});
    }
  };
  add(m_Book.UserFriends(), Kind::Friend);
  add(m_Book.PlayingFriends(), Kind::PlayingFriend);
  return rows;
}

std::vector<VornLayerCommunityHallFriendList::Row> VornLayerCommunityHallFriendList::RowsOf(
    Page page) const {
  if (page == Page::Friends) return FriendRows();
  std::vector<Row> rows;
  if (page == Page::Requests) {
    for (const Friend& each : m_Book.Requests()) rows.push_back({each, Kind::Request});
  } else {
    for (const Friend& each : m_Found) {
      // The flag in a search result is fixed at the time of the search. The second check also
      // recognises a player who became a friend afterwards.
      const bool isFriend = each->IsFriend || social::IsFriend(each->UserId);
      rows.push_back({each, isFriend ? Kind::FoundFriend : Kind::Stranger});
    }
  }
  return rows;
}

void VornLayerCommunityHallFriendList::ShowCounts() {
  const int requests = int(m_Book.Requests().size());
  m_FriendCountText->Text =
      Format("{0} {1}/{2}", LocalizeSystem::Get("FRIENDS"), int(FriendRows().size()), m_MaxFriend);
  m_FriendRequestCountText->Text =
      Format("{0} {1}", LocalizeSystem::Get("FRIENDS_REQUEST"), requests);
  // The unseen flag keeps the badge lit when news of a request has come but the book doesn't hold
  // that request yet.
  SetActiveFriendRequestBadge(requests > 0 || m_HasUnseenRequest);
}

// Expects text already in lower case. An empty text lets every friend through.
void VornLayerCommunityHallFriendList::SetFilter(std::string text) {
  m_Filter = std::move(text);
  Turn(Page::Friends);
}

void VornLayerCommunityHallFriendList::OnRowAction(FriendAction action, const Friend& player) {
  switch (action) {
    case FriendAction::ViewProfile:
      return OnViewProfile(player->UserId);
    case FriendAction::SendRequest:
      return OnSendFriendRequest(player->UserId);
    case FriendAction::Accept:
      return OnAcceptFriendRequest(player->UserId);
    case FriendAction::Reject:
      return OnRejectFriendRequest(player->UserId);
    case FriendAction::Delete:
      return DeleteFriendCallback(*player);
    case FriendAction::Invite:
      return OnPartyInviteRequest(player->UserId);
    case FriendAction::ChangeChannel:
      return OnSelectChannel(player->LobbyNumber);
    case FriendAction::SendMail:
    case FriendAction::SendGift:
      // Mail and gift share one route and differ only in the flag.
      return OpenSendMail(*player, action == FriendAction::SendGift);
  }
}

// Nothing is deleted here. The ID is remembered until ConfirmDelete sends it, so the question and
// the request refer to the same player.
void VornLayerCommunityHallFriendList::DeleteFriendCallback(const net::UserFriend& player) {
  m_TargetId = player.UserId;
  m_DeleteFriendText->Text =
      Format(LocalizeSystem::Get("FRIEND_DELETE_QUESTION"), engine::SafeName(player.UserName));
  m_DeleteFriendQuestion->Ask();
}

void VornLayerCommunityHallFriendList::OpenSendMail(const net::UserFriend& player, bool isShop) {
  // Choosing a gift recipient ends the filtering, so the full friends page is back in place before
  // the other screen is opened.
  if (isShop) SetFilter("");
  OnOpenSendMail(player, isShop);
}

void VornLayerCommunityHallFriendList::Say(const char* key) const {
  OnMessage(LocalizeSystem::Get(key));
}

}  // namespace ui
