#pragma once

#include <optional>

#include "economy/daily/VornDailyLoginManager.h"
#include "hall/HallFeature.h"

namespace ui {
class VornLayerDailyLogin;
}

namespace hall {

// Shows the login calendars once a day, on entering the hall or at midnight, and claims their
// rewards. They wait until no other screen is open.
class DailyLoginFeature : public HallFeature {
 public:
  // For events. Informs the player if the calendar no longer exists.
  void OpenCalendar(int32_t dailyId);

  void Start() override;
  void AddScreens(framework::ScreenSet& screens) override;
  void Connect() override;
  void OnLoaded(bool isReconnect) override;
  void OnFree(bool hasSkippedTour) override;
  void OnUpdate() override;

 private:
  engine::DateTime Today() const;
  bool TakeFirstLook() const;
  void OnCalendars();
  void OnReceived(const net::ClaimDailyRewardResponse& response);

  std::optional<economy::VornDailyLoginManager> m_Manager;
  engine::Ref<ui::VornLayerDailyLogin> m_LayerDailyLogin;
  bool m_IsFree = false;
  bool m_IsDue = false;  // the calendars open as soon as nothing else is open
};

}  // namespace hall
