#pragma once

#include "economy/achievements/VornAchievementManager.h"
#include "hall/HallFeature.h"

namespace hall {

// Keeps the player's achievements and quests in step with the lobby, and lights the side menu's
// dots for what can be claimed.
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
