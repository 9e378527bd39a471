#pragma once

#include "framework/layers/ZarnBaseDialog.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Button;
class Label;
}  // namespace engine
namespace net {
struct UserData;
}

namespace ui {

// The card of a player whose avatar was tapped. While it is open, its buttons follow changes of the
// friendship and the party.
class VornLayerCommunityHallOtherProfileButton : public framework::ZarnBaseDialog {
 public:
  // These get the player's user id.
  engine::Callback<int32_t> OnViewProfile;
  engine::Callback<int32_t> OnAddFriend;
  engine::Callback<int32_t> OnPartyInviteRequested;

  void SetPlayerDetail(const net::UserData& user);
  int32_t OtherUserId() const { return m_OtherUserId; }

  void ViewProfile() { OnViewProfile(m_OtherUserId); }
  void AddFriend() { OnAddFriend(m_OtherUserId); }
  void InviteToParty();
  void Close() { DialogHide(); }

  void OnUpdate() override { ShowButtons(); }

  FIELDS(BASE(ZarnBaseDialog), imgProfile, spProfiles, AddFriendButton, InviteToPartyButton,
         m_UserNameText, m_UserLvText)
  using Self = VornLayerCommunityHallOtherProfileButton;
  OPERATIONS(&Self::ViewProfile, &Self::AddFriend, &Self::InviteToParty, &Self::Close)

 private:
  void ShowButtons();

  engine::Ref<engine::Image> imgProfile;
  Sprites spProfiles;
  engine::Ref<engine::Button> AddFriendButton;
  engine::Ref<engine::Button> InviteToPartyButton;
  engine::Ref<engine::Label> m_UserNameText;
  engine::Ref<engine::Label> m_UserLvText;
  int32_t m_OtherUserId = -1;
};

}  // namespace ui
