#pragma once

#include "hall/HallFeature.h"
#include "social/party/PartyEvents.h"
#include "ui/social/party/VornLayerPartyCommunityHall.h"
#include "ui/social/party/VornLayerPartySetupButton.h"

namespace hall {

// Connects the party manager to the party panel, the play button, the stage and the start of a
// match.
class PartyFeature : public HallFeature {
 public:
  // Both exist after Connect.
  ui::VornLayerPartyCommunityHall& Panel() const { return *m_Panel; }
  ui::VornLayerPartySetupButton& PlayButton() const { return *m_PlayButton; }

  // The steps towards a match. Custom rooms use them too.
  void ShowMatchFound(float delay);
  void SetMatchStarted(const std::string& ip, uint16_t port, uint16_t voicePort);
  // Unlocks everything that a search or a found match has locked.
  void EndSearch();

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnEnter() override;
  void Stop() override;

 private:
  void BindPanel();
  void BindPlayButton();
  void FollowMembers();
  void FollowSearch();
  void OnMembersChanged();
  void OnSearchBegun();
  void OnJoinedAgain();
  void OnHandOffGivenUp();

  engine::Ref<ui::VornLayerPartyCommunityHall> m_Panel;
  engine::Ref<ui::VornLayerPartySetupButton> m_PlayButton;
};

}  // namespace hall
