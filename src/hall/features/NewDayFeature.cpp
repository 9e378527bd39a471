/*
 * Polls the daily quests on a timer and raises OnNewDay once for a changed day, however many
 * checks see it.
 */
#include "hall/features/NewDayFeature.h"

#include <utility>

#include "data/cache/VornUserCache.h"
#include "engine/reflect/Describe.h"
#include "hall/features/AchievementFeature.h"

namespace hall {

REGISTER_CLASS(NewDayFeature, "Zarn.Vorn.Hall.NewDayFeature");

void NewDayFeature::OnFree(bool) {
  constexpr float SecondsBetweenChecks = 5;
  GetHall().Host.CallEvery(0, SecondsBetweenChecks, [this] { NewDayCheck(); });
}

void NewDayFeature::NewDayCheck() {
  economy::VornAchievementManager& quests = GetHall().Get<AchievementFeature>().Manager();
  // A true result ends this check, so OnNewDay waits for a later one.
  if (quests.RefreshDailyQuests(true)) return;
  const int32_t today = quests.Today().Day();
  // With LoginDay 14 and today 15, the first check swaps m_ToldDay from 0 to 15 and raises the
  // event; the next one gets 15 back and stays silent.
  if (data::UserCache()->LoginDay != today && std::exchange(m_ToldDay, today) != today) OnNewDay();
}

}  // namespace hall
