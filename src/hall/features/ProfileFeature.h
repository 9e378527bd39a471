#pragma once

#include "hall/HallFeature.h"
#include "social/profile/VornLobbyManager.h"

namespace ui {
class VornLayerCommunityHallOtherProfileButton;
class VornLayerPlayerProfile;
class VornLayerPlayerProfileButton;
}  // namespace ui

namespace hall {

// Shows who a player is: the own button on the display, the card of a tapped avatar, and the
// profile screen.
class ProfileFeature : public HallFeature {
 public:
  engine::Callback<> OnOpenBehaviorRating;  // Set by the feature that has that screen.

  // Fetches the profile and shows it over whatever is open.
  void Open(int32_t userId) { m_LobbyManager.GetUserProfile(userId); }
  social::VornLobbyManager& Manager() { return m_LobbyManager; }
  // After the cached account has changed, as by a new booster.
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
