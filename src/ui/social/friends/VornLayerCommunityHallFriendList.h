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

class Question;
class RecyclingList;

// The friend screen. Its list shows the friends, the friend requests, or the results of a search.
// In gift mode, the player chooses a friend. It opens when the lobby has answered.
class VornLayerCommunityHallFriendList : public framework::ZarnBaseDialog {
 public:
  // For the friend manager. ConnectFriendScreen sets these.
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

  // If actions are not allowed, the rows only offer invitations and letters.
  void Init(bool isAllowToAction) { m_IsAllowToAction = isAllowToAction; }
  void OpenFriends(social::FriendListState state = social::FriendListState::FriendList);
  void SetActiveFriendRequestBadge(bool isActive);
  // The template has these two badges, but the lobby never sends news for them.
  void SetActiveFriendListBadge(bool isActive) { m_FriendListBadge->SetActive(isActive); }
  void SetActiveGuildBadge(bool isActive) { m_GuildBadge->SetActive(isActive); }
  // Call it when the lobby has reported a new request.
  void OnRequestNews();

  void OnFriendListResponse(const net::FriendListResponse& response, social::FriendListState state);
  void OnSearchNameResponse(const net::FriendSearchResponse& response);
  void OnAcceptfriendResponse(const net::AcceptFriendResponse& response);
  void OnDeleteFriendResponse(const net::DeleteFriendResponse& response);
  // Call it after either side has accepted.
  void OnNewFriend(const social::Friend& newFriend);

  void ChooseFriends(bool isOn) { ChooseTab(Page::Friends, isOn); }
  void ChooseRequests(bool isOn) { ChooseTab(Page::Requests, isOn); }
  void Search();
  void ConfirmDelete() { OnDeleteFriendRequest(m_TargetId); }
  void OpenGuide() { OnOpenGuide(); }
  void OnCloseWindowPointerUp() { DialogHide(); }

  void DialogShow() override;
  void DialogHide() override;

  FIELDS(BASE(ZarnBaseDialog), m_List, m_EmptyHint, m_SearchField, m_FriendCountText,
         m_FriendRequestCountText, m_DeleteFriendQuestion, m_DeleteFriendText, m_FriendRequestBadge,
         m_FriendListBadge, m_GuildBadge, m_MenuToggles, m_MaxFriend)
  using Self = VornLayerCommunityHallFriendList;
  OPERATIONS(&Self::ChooseFriends, &Self::ChooseRequests, &Self::Search, &Self::ConfirmDelete,
             &Self::OpenGuide, &Self::OnCloseWindowPointerUp)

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
  engine::Ref<Question> m_DeleteFriendQuestion;
  engine::Ref<engine::Label> m_DeleteFriendText;
  engine::Ref<engine::Object> m_FriendRequestBadge;
  engine::Ref<engine::Object> m_FriendListBadge;
  engine::Ref<engine::Object> m_GuildBadge;
  std::vector<engine::Ref<engine::Toggle>> m_MenuToggles;
  int32_t m_MaxFriend = 50;  // only for display; the lobby enforces the limit

  social::FriendBook m_Book;
  std::vector<social::Friend> m_Found;
  std::vector<Row> m_Rows;
  Page m_Page = Page::Friends;
  std::string m_Filter;     // search text in gift mode, in lower case
  int32_t m_TargetId = -1;  // friend for whom the deletion must be confirmed
  bool m_IsAllowToAction = false;
  bool m_IsShop = false;
  bool m_IsStale = false;  // the lists must be fetched again when the tab changes
  bool m_HasUnseenRequest = false;
};

}  // namespace ui
