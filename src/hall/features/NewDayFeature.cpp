#include "hall/features/NewDayFeature.h"

#include "data/cache/ServerTime.h"
#include "engine/reflect/Describe.h"

namespace hall {

REGISTER_CLASS(NewDayFeature, "Zarn.Vorn.Hall.NewDayFeature");

void NewDayFeature::OnFree(bool) {
  constexpr float SecondsBetweenChecks = 5;
  GetHall().Host.CallEvery(0, SecondsBetweenChecks, [this] { NewDayCheck(); });
}

void NewDayFeature::NewDayCheck() {
  const int32_t today = data::LocalServerTime().Day();
  if (std::exchange(data::UserCache()->LoginDay, today) != today) OnNewDay();
}

}  // namespace hall
