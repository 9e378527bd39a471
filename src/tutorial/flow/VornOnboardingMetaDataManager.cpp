/*
 * Looks up the tour's ids in the game's settings by position, and finds the position of a main
 * quest from its id.
 */
#include "tutorial/flow/VornOnboardingMetaDataManager.h"

#include <array>

#include "data/config/GameConfigModel.h"

namespace tutorial {

using data::GameConfigModel;

int32_t VornOnboardingMetaDataManager::GetMetaID(int addressId) {
  // The table holds pointers to members, so it can be constant while each call reads the present
  // settings. The order is the address: 1 gives OnboardingRollTicketId, 7 gives
  // OnboardingQuest04UseUtilityId, and -1 or 8 gives 0.
  constexpr std::array Addresses = {&GameConfigModel::OnboardingRollGachaId,
                                    &GameConfigModel::OnboardingRollTicketId,
                                    &GameConfigModel::OnboardingQuest01OpenLootboxId,
                                    &GameConfigModel::OnboardingQuest02CraftBackpackId,
                                    &GameConfigModel::OnboardingQuest03UpgradeSkillId,
                                    &GameConfigModel::OnboardingQuest03OpenCardpackId,
                                    &GameConfigModel::OnboardingQuest04EquipCardId,
                                    &GameConfigModel::OnboardingQuest04UseUtilityId};
  const bool isKnown = addressId >= 0 && addressId < int(Addresses.size());
  return isKnown ? GameConfigModel::I().*Addresses[std::size_t(addressId)] : 0;
}

// The index must lie within the list, as a result of GetQuestIndex other than -1 does.
int32_t VornOnboardingMetaDataManager::GetMainQuestID(int index) {
  return GameConfigModel::I().OnboardingMainQuestIdList[index];
}

int VornOnboardingMetaDataManager::GetQuestIndex(int32_t questId) {
  const auto& quests = GameConfigModel::I().OnboardingMainQuestIdList.Items();
  const auto found = std::ranges::find(quests, questId);
  // If an id is listed twice, its first position counts.
  return found == quests.end() ? -1 : int(found - quests.begin());
}

}  // namespace tutorial
