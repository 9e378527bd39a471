#include "economy/gacha/CapsuleTickets.h"

#include "economy/inventory/VornInventoryManager.h"

namespace economy {
namespace {

Slots StacksOf(int32_t itemId) {
  const auto stacks = Slots::New();
  for (const SlotRef& slot : VornInventoryManager::I().BackpackLootBoxList) {
    const bool isTicket = slot->ItemType == net::ItemGroupType::GachaponTicket;
    if (isTicket && slot->ItemId == itemId) stacks.Add(slot);
  }
  return stacks;
}

}  // namespace

int32_t CountTickets(int32_t itemId) {
  int32_t count = 0;
  for (const SlotRef& stack : StacksOf(itemId)) count += stack->Quantity;
  return count;
}

void UseTickets(int32_t itemId, int32_t amount) {
  for (const SlotRef& stack : StacksOf(itemId)) {
    const int32_t used = std::min(amount, stack->Quantity);
    amount -= used;
    VornInventoryManager::I().DecreaseMailCopy(*stack, used);
    VornInventoryManager::I().DecreaseItemAmount(net::ItemGroupType::LootBox, itemId, stack->UID,
                                                 used);
  }
}

}  // namespace economy
