/*
 * Times the steps of a row of dots, and clears the times whenever the row is set up or emptied.
 */
#include "presentation/overhead/panels/ActiveTimeBulletUI.h"

#include "engine/reflect/Describe.h"

namespace presentation {

REGISTER_CLASS(ActiveTimeBulletUI, "Zarn.Vorn.Actor.ActiveTimeBulletUI");

void ActiveTimeBulletUI::Init(const std::string& bulletPoolName) {
  BulletUI::Init(bulletPoolName);
  ResetTimes();
}

void ActiveTimeBulletUI::ClearCapacity() {
  BulletUI::ClearCapacity();
  ResetTimes();
}

void ActiveTimeBulletUI::ResetTimes() {
  LastCurrentActive = LimitActive = 0;
  NextLimitActive = -1;
}

bool ActiveTimeBulletUI::Pass(float seconds) {
  LastCurrentActive += seconds;
  if (LastCurrentActive < LimitActive) return false;
  // With a limit of 2, a time of 2.3 leaves 0.3 for the next step. One call ends one step at most.
  LastCurrentActive -= LimitActive;
  if (NextLimitActive > -1) LimitActive = std::exchange(NextLimitActive, -1.0f);
  return true;
}

}  // namespace presentation
