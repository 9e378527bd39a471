#pragma once

#include "hall/HallFeature.h"
#include "social/profile/VornLobbyManager.h"

namespace ui {
class VornLayerCommunityHallOtherProfileButton;
class VornLayerPlayerProfile;
class VornLayerPlayerProfileButton;
}  // namespace ui

namespace hall {

// Shows information about players: the player's button on the display, the card of a tapped avatar,
// and the profile screen.
class ProfileFeature : public HallFeature {
 public:
  engine::Callback<> OnOpenBehaviorRating;  // set by the feature that has this screen

  // Fetches the profile and shows it in front of all open screens.
  void Open(int32_t userId) { m_LobbyManager.GetUserProfile(userId); }
  social::VornLobbyManager& Manager() { return m_LobbyManager; }
  // Call it when the cached account has changed, for example after using a booster.
  void ShowOwnProfile();

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool) override { ShowOwnProfile(); }

 private:
  void BindButton(ui::VornLayerPlayerProfileButton& button);
  void BindCard(ui::VornLayerCommunityHallOtherProfileButton& card);
  void BindScreen(ui::VornLayerPlayerProfile& screen);
  void ShowCard(const net::UserData& user);
  void HideCard() { GetHall().Hud.SetShown(HudElement::OtherProfile, false); }

  social::VornLobbyManager m_LobbyManager;
  engine::Ref<ui::VornLayerPlayerProfileButton> m_LayerPlayerProfileButton;
  engine::Ref<ui::VornLayerCommunityHallOtherProfileButton> m_LayerOtherProfileButton;
};

}  // namespace hall
