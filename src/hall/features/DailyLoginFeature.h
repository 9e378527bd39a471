#pragma once

#include <optional>

#include "economy/daily/VornDailyLoginManager.h"
#include "hall/HallFeature.h"

namespace ui {
class VornLayerDailyLogin;
}

namespace hall {

// Shows the login calendars once a day, on entering the hall or at midnight, and claims their
// rewards. A party or a custom room can still open while they are shown.
class DailyLoginFeature : public HallFeature {
 public:
  // For events. Informs the player if the calendar no longer exists.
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
  engine::DateTime m_Today;  // day of the calendars that were requested
};

}  // namespace hall
