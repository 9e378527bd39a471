/*
 * Puts a row into one of three states: empty, inviting or filled with a member. Empty is the base
 * that Disconnect builds on, and FillPlayerToSlot replaces either. While a member is shown, the
 * button for adding a friend is kept up to date.
 */
#include "ui/social/party/VornLayerPartySlotCommunityHall.h"

#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "engine/core/Log.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/player/UserData.h"
#include "social/friends/FriendBook.h"

namespace ui {

REGISTER_CLASS(VornLayerPartySlotCommunityHall, "Zarn.Vorn.Layer.VornLayerPartySlotCommunityHall");

void VornLayerPartySlotCommunityHall::Empty() {
  IsEmpty = true;
  UserId = -1;
  UserData = nullptr;
  // The kick button and the host mark go too, because FillPlayerToSlot does not reset them.
  for (const auto& part : {RootDisconnected, RootConnected, Host, KickBtn}) part->SetActive(false);
}

void VornLayerPartySlotCommunityHall::Disconnect() {
  Empty();
  // A row that invites does not count as empty, though it has no user.
  IsEmpty = false;
  RootDisconnected->SetActive(true);
}

void VornLayerPartySlotCommunityHall::FillPlayerToSlot(const engine::Shared<net::UserData>& user) {
  IsEmpty = false;
  UserId = user->UserId;
  UserData = user;
  PlayerName->Text = engine::SafeName(user->UserName);
  SetLevel(user->Level);
  SetImageProfile(user->Gender);
  ShowAddFriendButton();
  RootDisconnected->SetActive(false);
  RootConnected->SetActive(true);
}

void VornLayerPartySlotCommunityHall::SetLevel(int32_t level) {
  Level->Text = data::LocalizeSystem::Get("LEVEL") + std::to_string(level);
}

void VornLayerPartySlotCommunityHall::SetImageProfile(int32_t gender) {
  // Gender 1 takes the picture at index 0, gender 2 the one at index 1. If the image ends up
  // without a sprite, this is only logged and the rest of the row is still filled.
  ShowSprite(*imgProfile, SpriteAt(spProfiles, gender - 1));
  if (!imgProfile->Sprite) {
    engine::LogMessage("!!VornLayerPartySlotCommunityHall : out of lenght set image profile.");
  }
}

void VornLayerPartySlotCommunityHall::SetActiveKickBtn(bool isActive) {
  KickBtn->SetActive(isActive);
}

void VornLayerPartySlotCommunityHall::SetActiveHost(bool isActive) {
  Host->SetActive(isActive);
}

void VornLayerPartySlotCommunityHall::AddFriend() {
  // Closed before the callback, so the menu is gone whatever the request opens.
  CloseMenu();
  OnAddFriend(UserId);
}

// Updated while the slot is visible, because a friendship may begin or end.
void VornLayerPartySlotCommunityHall::ShowAddFriendButton() {
  // Empty and inviting rows have no user to befriend.
  if (!UserData) return;
  // Hidden for the player's own row and for friends.
  AddFriendBtn->SetActive(UserId != data::UserCache()->UserId() && !social::IsFriend(UserId));
}

void VornLayerPartySlotCommunityHall::CloseMenu() {
  Menu->SetActive(false);
}

}  // namespace ui
