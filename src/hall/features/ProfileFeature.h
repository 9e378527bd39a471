#pragma once

#include "hall/HallFeature.h"
#include "social/profile/VornLobbyManager.h"

namespace hall {

// Shows who a player is: the own button on the display, the card of a tapped avatar, and the
// profile screen.
class ProfileFeature : public HallFeature {
 public:
  engine::Callback<> OnOpenBehaviorRating;  // for the feature that has that screen

  // Fetches the profile and shows it over whatever is open.
  void Open(int32_t userId) { m_LobbyManager.GetUserProfile(userId); }
  social::VornLobbyManager& Manager() { return m_LobbyManager; }

  void Start() override;

 private:
  social::VornLobbyManager m_LobbyManager;
};

}  // namespace hall
