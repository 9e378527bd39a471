#pragma once

#include "ui/widgets/bars/BulletUI.h"

namespace presentation {

// A row of pips that changes in steps of some seconds.
class ActiveTimeBulletUI : public ui::BulletUI {
 public:
  float LastCurrentActive = 0;  // Seconds that the current step has run.
  float LimitActive = 0;        // Seconds that the current step takes.
  float NextLimitActive = -1;   // Seconds that later steps take; -1 if the same.

  void Init(const std::string& bulletPoolName) override;
  void ClearCapacity() override;
  // Whether the step is over. The next one then has the excess already.
  bool Pass(float seconds);

  FIELDS(BASE(BulletUI))

 private:
  void ResetTimes();
};

}  // namespace presentation
