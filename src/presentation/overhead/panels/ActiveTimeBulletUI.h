#pragma once

#include "ui/widgets/bars/BulletUI.h"

namespace presentation {

// A row of dots that changes in steps of some seconds.
class ActiveTimeBulletUI : public ui::BulletUI {
 public:
  float LastCurrentActive = 0;  // seconds since the current step began
  float LimitActive = 0;        // duration of the current step in seconds
  float NextLimitActive = -1;   // duration of later steps in seconds; -1 if it is the same

  void Init(const std::string& bulletPoolName) override;
  void ClearCapacity() override;
  // Advances the time. True if the step has ended. The remaining time is added to the next step.
  bool Pass(float seconds);

  FIELDS(BASE(BulletUI))

 private:
  void ResetTimes();
};

}  // namespace presentation
