/*
 * Looks up what a character owns through its user detail, adds up the units, and turns a change of
 * money into an item pick-up request.
 */
#include "battle/skills/Belongings.h"

#include "battle/actors/VornActorCharacter.h"
#include "battle/skills/data/VornSkillManager.h"
#include "net/protocol/inventory/InventoryData.h"

namespace battle {

Shared<net::InventoryData> InventoryOf(VornActorBase* actor) {
  const CharacterRef character = actor ? actor->AsCharacter() : nullptr;
  return character && character->UserDetail ? character->UserDetail->Inventory : nullptr;
}

int32_t CountItems(VornActorBase& actor) {
  const Shared<net::InventoryData> inventory = InventoryOf(&actor);
  if (!inventory) return 0;
  int32_t count = 0;
  for (const auto* slots : {&inventory->BackpackList, &inventory->CartList}) {
    // Either list can be missing without the other.
    if (!*slots) continue;
    for (const Shared<net::SlotData>& slot : *slots) {
      // Two slots with 3 and 5 units count as 8.
      if (slot && !slot->IsNull()) count += slot->Quantity;
    }
  }
  return count;
}

void GiveMoney(int32_t userId, int32_t amount) {
  const auto money = engine::New<net::SlotData>();
  // Money travels as a slot marked as currency, with the amount as its quantity.
  money->ItemId = -1;
  money->ItemType = net::ItemGroupType::Currency;
  money->Quantity = amount;
  VornSkillManager::I().OnGeneratePickUpItemRequest(money, userId);
}

}  // namespace battle
