/*
 * Turns taps on a row into callbacks that carry its user or its menu, and leaves the decision to
 * the owner of the row. The owner sets the callbacks and then chooses the content with Empty,
 * Disconnect or FillPlayerToSlot. UserId and UserData change together in these methods.
 */
#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Component.h"
#include "engine/reflect/Fields.h"
#include "ui/widgets/Pictures.h"

namespace engine {
class Label;
}
namespace net {
struct UserData;
}

namespace ui {

// A row of the party panel: a member with a small menu, a button for inviting somebody, or nothing.
class VornLayerPartySlotCommunityHall : public engine::Component {
 public:
  // Also false for a row that offers an invitation, so it does not prove that there is a member.
  bool IsEmpty = true;
  int32_t UserId = -1;
  // Null unless a member is shown. The object is shared, not copied.
  engine::Shared<net::UserData> UserData;
  engine::Callback<> OnInvite;
  engine::Callback<int32_t> OnKick;
  engine::Callback<int32_t> OnAddFriend;
  engine::Callback<const engine::Shared<net::UserData>&> OnViewProfile;
  // Gets the menu itself, so that the receiver can close other menus before it opens this one.
  engine::Callback<engine::Ref<engine::Object>> OnToggleMenu;

  void Empty();
  // Shows the button for inviting.
  void Disconnect();
  void FillPlayerToSlot(const engine::Shared<net::UserData>& user);
  void SetLevel(int32_t level);
  void SetImageProfile(int32_t gender);
  // Call this and SetActiveHost after FillPlayerToSlot, which leaves both parts as they were.
  void SetActiveKickBtn(bool isActive);
  void SetActiveHost(bool isActive);
  void CloseMenu();

  void Invite() { OnInvite(); }
  void Kick() { OnKick(UserId); }
  void AddFriend();
  void ViewProfile() { OnViewProfile(UserData); }
  void ToggleMenu() { OnToggleMenu(Menu); }

  void OnUpdate() override { ShowAddFriendButton(); }

  FIELDS(RootDisconnected, RootConnected, PlayerName, Level, Menu, KickBtn, AddFriendBtn, Host,
         imgProfile, spProfiles)
  using Self = VornLayerPartySlotCommunityHall;
  OPERATIONS(&Self::Invite, &Self::Kick, &Self::AddFriend, &Self::ViewProfile, &Self::ToggleMenu)

 private:
  void ShowAddFriendButton();

  engine::Ref<engine::Object> RootDisconnected;
  engine::Ref<engine::Object> RootConnected;
  engine::Ref<engine::Label> PlayerName;
  engine::Ref<engine::Label> Level;
  engine::Ref<engine::Object> Menu;
  engine::Ref<engine::Object> KickBtn;
  engine::Ref<engine::Object> AddFriendBtn;
  engine::Ref<engine::Object> Host;
  engine::Ref<engine::Image> imgProfile;
  Sprites spProfiles;  // by gender, starting with 1
};

}  // namespace ui
