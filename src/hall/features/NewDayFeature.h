#pragma once

#include <optional>

#include "engine/text/DateTime.h"
#include "hall/HallFeature.h"

namespace hall {

// Notices when the date changes while the player is in the hall.
class NewDayFeature : public HallFeature {
 public:
  engine::Event<const engine::DateTime&> OnNewDay;  // The local time by the server's clock.

  void OnFree(bool hasSkippedTour) override;

 private:
  void NewDayCheck();

  std::optional<engine::DateTime> m_LoginDate;  // the latest day that has been told of
};

}  // namespace hall
