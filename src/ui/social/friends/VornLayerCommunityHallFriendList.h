#pragma once

#include <string>
#include <vector>

#include "framework/layers/ZarnBaseDialog.h"
#include "social/friends/FriendBook.h"
#include "social/friends/FriendListState.h"
#include "ui/social/friends/FriendsDetailUI.h"

namespace engine {
class InputField;
class Toggle;
}  // namespace engine
namespace net {
struct AcceptFriendResponse;
struct DeleteFriendResponse;
struct FriendSearchResponse;
}  // namespace net

namespace ui {

class RecyclingList;

// The friend screen: one list that shows the friends, the requests, or the players whom a search
// has found. In its gift mode it lets the player pick a friend. It opens with the lobby's answer.
class VornLayerCommunityHallFriendList : public framework::ZarnBaseDialog {
 public:
  // For the friend manager; ConnectFriendScreen binds them.
  engine::Callback<social::FriendListState> OnFriendListRequest;
  engine::Callback<int32_t> OnSendFriendRequest;
  engine::Callback<int32_t> OnAcceptFriendRequest;
  engine::Callback<int32_t> OnRejectFriendRequest;
  engine::Callback<int32_t> OnDeleteFriendRequest;
  engine::Callback<const std::string&> OnFriendSearchRequest;
  // For the scene.
  engine::Callback<int32_t> OnPartyInviteRequest;
  engine::Callback<int32_t> OnViewProfile;
  engine::Callback<int32_t> OnSelectChannel;
  engine::Callback<const net::UserFriend&, bool> OnOpenSendMail;  // true for a gift from the shop
  engine::Callback<bool> OnSetActiveFriendBadge;
  engine::Callback<const std::string&> OnMessage;
  engine::Callback<> OnOpenGuide;

  // Where actions are not allowed, the rows only offer invitations and moves to another channel.
  void Init(bool isAllowToAction) { m_IsAllowToAction = isAllowToAction; }
  void OpenFriends(social::FriendListState state = social::FriendListState::FriendList);
  void SetActiveFriendRequestBadge(bool isActive);
  // The template has these two badges, but no news of the lobby lights them.
  void SetActiveFriendListBadge(bool isActive) { m_FriendListBadge->SetActive(isActive); }
  void SetActiveGuildBadge(bool isActive) { m_GuildBadge->SetActive(isActive); }
  // The lobby has told of a new request.
  void OnRequestNews();

  void OnFriendListResponse(const net::FriendListResponse& response, social::FriendListState state);
  void OnSearchNameResponse(const net::FriendSearchResponse& response);
  void OnAcceptfriendResponse(const net::AcceptFriendResponse& response);
  void OnDeleteFriendResponse(const net::DeleteFriendResponse& response);
  // Whichever side has accepted.
  void OnNewFriend(const social::Friend& newFriend);

  void ChooseFriends(bool isOn) { ChooseTab(Page::Friends, isOn); }
  void ChooseRequests(bool isOn) { ChooseTab(Page::Requests, isOn); }
  void Search();
  void ConfirmDelete();
  void CancelDelete();
  void OpenGuide() { OnOpenGuide(); }
  void OnCloseWindowPointerUp() { DialogHide(); }

  void DialogShow() override;
  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_List, m_EmptyHint, m_SearchField, m_FriendCountText,
         m_FriendRequestCountText, m_DeleteFriendPanel, m_DeleteFriendText, m_FriendRequestBadge,
         m_FriendListBadge, m_GuildBadge, m_MenuToggles, m_MaxFriend)
  using Self = VornLayerCommunityHallFriendList;
  OPERATIONS(&Self::ChooseFriends, &Self::ChooseRequests, &Self::Search, &Self::ConfirmDelete,
             &Self::CancelDelete, &Self::OpenGuide, &Self::OnCloseWindowPointerUp)

 private:
  enum class Page { Friends, Requests, Found };  // the first two have tabs
  struct Row {
    social::Friend Player;
    FriendsDetailUI::Kind Kind;
  };

  void ChooseTab(Page page, bool isOn);
  void Turn(Page page);
  void ShowPage();
  std::vector<Row> FriendRows() const;
  std::vector<Row> RowsOf(Page page) const;
  void ShowCounts();
  void SetFilter(std::string text);
  void OnRowAction(FriendAction action, const social::Friend& player);
  void DeleteFriendCallback(const net::UserFriend& player);
  void OpenSendMail(const net::UserFriend& player, bool isShop);
  void Say(const char* key) const;

  engine::Ref<RecyclingList> m_List;
  engine::Ref<engine::Label> m_EmptyHint;
  engine::Ref<engine::InputField> m_SearchField;
  engine::Ref<engine::Label> m_FriendCountText;
  engine::Ref<engine::Label> m_FriendRequestCountText;
  engine::Ref<engine::Object> m_DeleteFriendPanel;
  engine::Ref<engine::Label> m_DeleteFriendText;
  engine::Ref<engine::Object> m_FriendRequestBadge;
  engine::Ref<engine::Object> m_FriendListBadge;
  engine::Ref<engine::Object> m_GuildBadge;
  std::vector<engine::Ref<engine::Toggle>> m_MenuToggles;
  int32_t m_MaxFriend = 50;  // It is only shown; the lobby keeps the limit.

  social::FriendBook m_Book;
  std::vector<social::Friend> m_Found;
  std::vector<Row> m_Rows;
  Page m_Page = Page::Friends;
  std::string m_Filter;     // The gift mode's search text, in lower case.
  int32_t m_TargetId = -1;  // The friend whom the player is asked about deleting.
  bool m_IsAllowToAction = false;
  bool m_IsShop = false;
  bool m_IsStale = false;  // The lobby has news: the next change of tab fetches the lists.
  bool m_HasUnseenRequest = false;
};

}  // namespace ui
