#pragma once

#include "ui/widgets/bars/BulletUI.h"

namespace presentation {

// A row of pips that changes in steps of some seconds.
class ActiveTimeBulletUI : public ui::BulletUI {
 public:
  float LastCurrentActive = 0;  // the seconds of this step so far
  float LimitActive = 0;        // those that it takes
  float NextLimitActive = -1;   // those of the steps after it; -1: as many

  void Init(const std::string& bulletPoolName) override;
  void ClearCapacity() override;
  // Whether the step is over. The next one then has the excess already.
  bool Pass(float seconds);

  FIELDS(BASE(BulletUI))

 private:
  void ResetTimes();
};

}  // namespace presentation
