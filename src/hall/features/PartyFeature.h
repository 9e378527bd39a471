#pragma once

#include "hall/HallFeature.h"
#include "social/party/PartyEvents.h"
#include "ui/social/party/VornLayerPartyCommunityHall.h"
#include "ui/social/party/VornLayerPartySetupButton.h"

namespace hall {

// Joins the party manager to the party panel, the play button, the stage and the hand-off.
class PartyFeature : public HallFeature {
 public:
  // Both exist from Connect on.
  ui::VornLayerPartyCommunityHall& Panel() const { return *m_Panel; }
  ui::VornLayerPartySetupButton& PlayButton() const { return *m_PlayButton; }

  // The steps of a match, also for custom rooms.
  void ShowMatchFound(float delay);
  void SetMatchStarted(const std::string& ip, uint16_t port, uint16_t voicePort);
  // Opens everything again that a search, or a match that was found, has locked.
  void EndSearch();

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void Stop() override;

 private:
  void BindPanel();
  void BindPlayButton();
  void FollowMembers();
  void FollowSearch();
  void OnMembersChanged();
  void OnSearchBegun();
  void OnJoinedAgain();
  void CloseScreensOverStage();
  void OnHandOffGivenUp();

  engine::Ref<ui::VornLayerPartyCommunityHall> m_Panel;
  engine::Ref<ui::VornLayerPartySetupButton> m_PlayButton;
};

}  // namespace hall
