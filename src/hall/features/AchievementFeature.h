#pragma once

#include "economy/achievements/VornAchievementManager.h"
#include "hall/HallFeature.h"

namespace hall {

// Updates the player's achievements and quests from the lobby, and marks the side menu's buttons
// when a reward can be claimed.
class AchievementFeature : public HallFeature {
 public:
  economy::VornAchievementManager& Manager() { return m_Manager; }

  void Start() override;
  void Connect() override;

 private:
  void SetUp();

  economy::VornAchievementManager m_Manager;
};

}  // namespace hall
