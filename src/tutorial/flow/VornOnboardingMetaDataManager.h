#pragma once

#include <cstdint>

namespace tutorial {

// The items, quests and skills that the tour's steps are about, from the game's settings.
class VornOnboardingMetaDataManager {
 public:
  // Addresses in this order: the machine and the ticket of the first roll, a box, the product of a
  // recipe, a skill, a pack of cards, a card, and an item to use. 0 for any other address.
  static int32_t GetMetaID(int addressId);
  // The main quests in their order.
  static int32_t GetMainQuestID(int index);
  static int GetQuestIndex(int32_t questId);  // -1 for any other quest
};

}  // namespace tutorial
