#pragma once

#include "hall/HallFeature.h"

namespace hall {

// Detects when the date changes while the player is in the hall.
class NewDayFeature : public HallFeature {
 public:
  engine::Event<> OnNewDay;

  void OnFree(bool hasSkippedTour) override;

 private:
  void NewDayCheck();
};

}  // namespace hall
