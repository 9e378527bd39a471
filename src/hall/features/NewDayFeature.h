#pragma once

#include "hall/HallFeature.h"

namespace hall {

// Detects when the date changes while the player is in the hall. A day begins with the answer of
// the lobby.
class NewDayFeature : public HallFeature {
 public:
  engine::Event<> OnNewDay;

  void OnFree(bool hasSkippedTour) override;

 private:
  void NewDayCheck();

  int32_t m_ToldDay = 0;
};

}  // namespace hall
