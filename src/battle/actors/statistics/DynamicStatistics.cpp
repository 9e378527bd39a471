/*
 * Looks up collected money, and carries an actor's state through a reset or a change of its
 * maximum hit points.
 */
#include "battle/actors/statistics/DynamicStatistics.h"

#include "engine/math/Mathf.h"
#include "net/protocol/player/Currency.h"

namespace battle {

int32_t DynamicStatistics::Gildo() const {
  // A lookup with find leaves the tallies as they are; a missing entry counts as 0.
  const auto currencies = CollectAmount.find(net::ItemGroupType::Currency);
  if (currencies == CollectAmount.end()) return 0;
  const auto gildo = currencies->second.find(int32_t(net::ZarnCurrency::Gildo));
  return gildo == currencies->second.end() ? 0 : gildo->second;
}

void DynamicStatistics::Reset() {
  *this = {.IsVisible = IsVisible, .DebugIgnoreZoneDamage = DebugIgnoreZoneDamage};
}

void DynamicStatistics::ChangeStaticStatistics(const StaticStatistics& oldData,
                                               const StaticStatistics& newData) {
  // With 50 of 200 hit points and a new maximum of 300, the ratio 0.25 gives 75.
  const float ratio = oldData.HitPoint >= 1 ? float(HitPoint) / float(oldData.HitPoint) : 1;
  const auto kept = int32_t(engine::RoundHalfEven(ratio * float(newData.HitPoint)));
  // Without a hit point, an actor could be neither hurt nor healed, but would not be dead.
  HitPoint = HitPoint > 0 ? std::max(kept, 1) : kept;
  SpareHitPoint = newData.SpareHitPoint;
}

}  // namespace battle
