#pragma once

#include <cstdint>

namespace tutorial {

// What the tour's steps are about, as the game's settings say.
class VornOnboardingMetaDataManager {
 public:
  // The machine and the ticket of the first roll, then a box, a recipe's product, a skill, a pack
  // of cards, a card and a thing to use; 0 for any other address.
  static int32_t GetMetaID(int addressId);
  // The main quests in their order.
  static int32_t GetMainQuestID(int index);
  static int GetQuestIndex(int32_t questId);  // -1 for any other quest
};

}  // namespace tutorial
