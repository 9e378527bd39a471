/*
 * Clears the party state and decides whether the guided tour still runs.
 */
#include "data/cache/VornPartySetupCache.h"

#include "data/config/GameConfigModel.h"
#include "engine/reflect/Describe.h"

namespace data {

REGISTER_CLASS(VornPartySetupCache, "Zarn.Vorn.Cache.VornPartySetupCache");
REGISTER_CLASS(VornOnboardingCache, "Zarn.Vorn.Cache.VornOnboardingCache");

void VornPartySetupCache::Reset() {
  SelfData = nullptr;
  TeamDataList.Clear();
  GameMode = nullptr;
  // A new cache starts with 0 here, so SelfData, not an id, tells whether there is a party.
  OwnerId = PartyId = RoomId = -1;
  Password.clear();
}

bool VornOnboardingCache::IsTouring() const {
  const GameConfigModel& config = GameConfigModel::I();
  // With a complete step of 5, index 4 still tours and 5 does not.
  return config.IsEnableOnboarding && OnboardingIndex < config.OnboardingCompleteStep;
}

}  // namespace data
