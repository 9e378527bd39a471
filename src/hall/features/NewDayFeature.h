#pragma once

#include <optional>

#include "engine/text/DateTime.h"
#include "hall/HallFeature.h"

namespace hall {

// Detects when the date changes while the player is in the hall.
class NewDayFeature : public HallFeature {
 public:
  engine::Event<const engine::DateTime&> OnNewDay;  // local time according to the server's clock

  void OnFree(bool hasSkippedTour) override;

 private:
  void NewDayCheck();

  std::optional<engine::DateTime> m_LoginDate;  // last day that was reported
};

}  // namespace hall
