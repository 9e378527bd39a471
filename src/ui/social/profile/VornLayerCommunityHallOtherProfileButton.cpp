/*
 * Fills the card of another player and decides which requests it offers. SetPlayerDetail stores
 * the user id, on which the callbacks and ShowButtons depend. ShowButtons asks the friend list and
 * the party anew each time, so nothing about them is stored here.
 */
#include "ui/social/profile/VornLayerCommunityHallOtherProfileButton.h"

#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"
#include "engine/text/PlayerText.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/player/UserData.h"
#include "social/friends/FriendBook.h"
#include "social/party/PartySetupManager.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(VornLayerCommunityHallOtherProfileButton,
               "Zarn.Vorn.Layer.VornLayerCommunityHallOtherProfileButton");

void VornLayerCommunityHallOtherProfileButton::SetPlayerDetail(const net::UserData& user) {
  m_OtherUserId = user.UserId;
  m_UserNameText->Text = engine::SafeName(user.UserName);
  m_UserLvText->Text = "Lv." + std::to_string(user.Level);
  ShowSprite(
      *imgProfile,
      PortraitOf(spProfiles, user.Gender,
                 "!!VornLayerCommunityHallOtherProfileButton : out of lenght set image profile."));
  ShowButtons();
}

void VornLayerCommunityHallOtherProfileButton::InviteToParty() {
  OnPartyInviteRequested(m_OtherUserId);
  // Shows the effect of the request at once, without waiting for the next OnUpdate.
  ShowButtons();
}

void VornLayerCommunityHallOtherProfileButton::ShowButtons() {
  const social::PartySetupManager& party = social::PartySetupManager::I();
  const bool isFriend = social::IsFriend(m_OtherUserId);
  const bool isMember = std::ranges::any_of(party.GetMemberList(), [this](const auto& member) {
    return member->UserId == m_OtherUserId;
  });
  // Friends can always be invited from here, others only if the game configuration allows it.
  const bool isWelcome = isFriend || data::GameConfigModel::I().CanInviteCommunityHall;
  SetShown(AddFriendButton, !isFriend);
  SetShown(InviteToPartyButton, isWelcome && !isMember && party.IsOwner());
  // While the player cannot be invited again, the button is disabled but not hidden.
  InviteToPartyButton->IsInteractable = party.CanInviteAgain(m_OtherUserId);
}

}  // namespace ui
