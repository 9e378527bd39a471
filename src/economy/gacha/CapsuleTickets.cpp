/*
 * Tickets are spread over stacks among the loot boxes of the backpack. Counting and using them
 * both start from StacksOf, which picks the stacks of one item. PriceToPay must be read before
 * NoteRoll, which changes the free rolls that the price depends on.
 */
#include "economy/gacha/CapsuleTickets.h"

#include "economy/inventory/VornInventoryManager.h"
#include "net/protocol/gacha/GachaRecords.h"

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

void UseTickets(int32_t itemId, int32_t amount) {
  // The list is separate from the backpack, so a stack can leave the backpack during the loop. For
  // 5 tickets, stacks of 3, 4 and 2 give 3, 2 and 0.
  for (const SlotRef& stack : StacksOf(itemId)) {
    const int32_t used = std::min(amount, stack->Quantity);
    amount -= used;
    VornInventoryManager::I().DecreaseMailCopy(*stack, used);
    VornInventoryManager::I().DecreaseItemAmount(net::ItemGroupType::LootBox, itemId, stack->UID,
                                                 used);
  }
}

}  // namespace

int32_t PriceToPay(const net::UserGachaTicket& offer) {
  return offer.FreeAmount > 0 ? 0 : offer.Amount;
}

int32_t CountTickets(int32_t itemId) {
  int32_t count = 0;
  for (const SlotRef& stack : StacksOf(itemId)) count += stack->Quantity;
  return count;
}

void NoteRoll(net::UserGachaTicket& offer) {
  if (offer.FreeAmount > 0) {
    --offer.FreeAmount;
  } else if (offer.TicketType() == net::TicketType::Item) {
    UseTickets(offer.CurrencyId(), offer.Amount);
  }
}

}  // namespace economy
