/*
 * Routes player data to three screens, two of which stay hidden until they are needed. Selecting
 * an avatar fills either the player's own button or the card of another player, and selecting
 * oneself also hides that card. Full profiles take a longer way: Open sends a request through
 * m_LobbyManager, whose answer goes directly to the profile screen. The Bind methods store the
 * button and the card, which the handlers added in Connect use later.
 */
#include "hall/features/ProfileFeature.h"

#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "hall/features/FriendFeature.h"
#include "hall/features/LevelFeature.h"
#include "hall/features/PartyFeature.h"
#include "social/party/PartySetupManager.h"
#include "ui/social/profile/VornLayerCommunityHallOtherProfileButton.h"
#include "ui/social/profile/VornLayerPlayerProfile.h"
#include "ui/social/profile/VornLayerPlayerProfileButton.h"

namespace hall {

using Card = ui::VornLayerCommunityHallOtherProfileButton;
using OwnButton = ui::VornLayerPlayerProfileButton;
using ProfileScreen = ui::VornLayerPlayerProfile;
using social::PartySetupManager;

REGISTER_CLASS(ProfileFeature, "Zarn.Vorn.Hall.ProfileFeature");

// Reads the cache anew at each call, so callers must update the cache first. The current character
// and its data must be there, as both are dereferenced.
void ProfileFeature::ShowOwnProfile() {
  m_LayerPlayerProfileButton->OnSetPlayerProfile(
      *data::UserCache()->CurrentCharacterFullData()->Data);
}

void ProfileFeature::Start() {
  m_LobbyManager.Initialize();
  GetHall().Watch(m_LobbyManager);
}

void ProfileFeature::AddScreens(framework::ScreenSet& screens) {
  screens.Add("CommunityHall/LayerButton/VornLayerPlayerProfileButton", framework::Shown, *this,
              &ProfileFeature::BindButton);
  screens.Add("CommunityHall/LayerButton/VornLayerCommunityHallOtherProfileButton",
              framework::Hidden, *this, &ProfileFeature::BindCard);
  screens.Add("CommunityHall/VornLayerPlayerProfile", framework::Hidden | framework::Blocking,
              *this, &ProfileFeature::BindScreen);
}

void ProfileFeature::Connect() {
  Hall& hall = GetHall();
  hall.Get<LevelFeature>().OnOwnProgress.Add(this, &ProfileFeature::ShowOwnProfile);
  // The panel passes a whole user, but a profile request needs only the ID.
  hall.Get<PartyFeature>().Panel().OnViewProfileRequested =
      [self = engine::Ref(this)](const social::User& member) { self->Open(member->UserId); };
  hall.Selection.OnSelectSelf.Add(this, &ProfileFeature::ShowOwnProfile);
  // Both handlers run on the same event: one refreshes the player's own button, the other removes
  // the card of the player selected before.
  hall.Selection.OnSelectSelf.Add(this, &ProfileFeature::HideCard);
  hall.Selection.OnSelectOther.Add(this, &ProfileFeature::ShowCard);
  hall.Crowd.OnLeft.Add(this, [this](int32_t userId) {
    // Only the departure of the player on the card hides it; others may leave while it stays open.
    if (userId == m_LayerOtherProfileButton->OtherUserId()) HideCard();
  });
}

void ProfileFeature::BindButton(OwnButton& button) {
  m_LayerPlayerProfileButton = &button;
  GetHall().Hud.Attach(HudElement::ProfileButton, button);
  GetHall().Hud.OnInteractable.Add(&button, &OwnButton::SetInteractable);
  // The ID is read at the click and not stored here, so the button opens the profile of the
  // current account.
  button.OnOpen = [self = engine::Ref(this)] { self->Open(data::UserCache()->UserId()); };
}

void ProfileFeature::BindCard(Card& card) {
  m_LayerOtherProfileButton = &card;
  GetHall().Hud.Attach(HudElement::OtherProfile, card);
  card.OnViewProfile = {this, &ProfileFeature::Open};
  card.OnAddFriend = {&GetHall().Get<FriendFeature>().Manager(),
                      &social::FriendManager::SendFriendRequest};
  // The card acts through the friend and party managers directly; this feature takes no part in
  // their requests.
  card.OnPartyInviteRequested = {&PartySetupManager::I(), &PartySetupManager::InviteParty};
}

void ProfileFeature::BindScreen(ProfileScreen& screen) {
  // There is one receiver for profile answers, so all calls of Open end in this screen, whoever
  // made them.
  m_LobbyManager.OnUserProfileResponse = {&screen, &ProfileScreen::SetPlayerProfile};
  // The callback is looked up at the click. Copying it here would miss a feature that sets it
  // after this screen is bound.
  screen.OnOpenBehaviorRating = [self = engine::Ref(this)] { self->OnOpenBehaviorRating(); };
}

void ProfileFeature::ShowCard(const net::UserData& user) {
  // The card is filled before it is shown, so that the previous player's details do not appear.
  m_LayerOtherProfileButton->SetPlayerDetail(user);
  GetHall().Hud.SetShown(HudElement::OtherProfile, true);
}

}  // namespace hall
