#pragma once

#include <optional>

#include "economy/daily/VornDailyLoginManager.h"
#include "hall/HallFeature.h"

namespace ui {
class VornLayerDailyLogin;
}

namespace hall {

// Shows the login calendars once a day, when the hall is entered or at midnight, and claims their
// rewards. They cover the hall without keeping a party or a room from taking over.
class DailyLoginFeature : public HallFeature {
 public:
  // For events. Says so where the player has no such calendar any more.
  void OpenCalendar(int32_t dailyId);

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;
  void OnFree(bool hasSkippedTour) override;

 private:
  void Begin(const engine::DateTime& today);
  void OnCalendars(bool isNewDay);
  void OnReceived(const net::ClaimDailyRewardResponse& response);

  std::optional<economy::VornDailyLoginManager> m_Manager;
  engine::Ref<ui::VornLayerDailyLogin> m_LayerDailyLogin;
  engine::DateTime m_Today;  // for the calendars that are on their way
};

}  // namespace hall
