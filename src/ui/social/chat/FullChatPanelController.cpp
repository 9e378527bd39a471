/*
 * Extends the chat window with a megaphone count: each time the panel is shown, the inventory's
 * list is fetched again and its quantities are added up into one label.
 */
#include "ui/social/chat/FullChatPanelController.h"

#include "data/tables/SkillTables.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/SlotData.h"
#include "ui/widgets/Elements.h"

namespace ui {

REGISTER_CLASS(FullChatPanelController, "Zarn.Vorn.Chat.FullChatPanelController");

void FullChatPanelController::ShowPanel() {
  ChatPanelController::ShowPanel();
  LoadUserData();
}

void FullChatPanelController::LoadUserData() {
  SetMegaphone(economy::VornInventoryManager::I().GetUtilityItemList(data::EffectKey::MegaPhone));
}

void FullChatPanelController::SetMegaphone(
    const engine::List<engine::Shared<net::SlotData>>& itemList) {
  // A missing or empty list leaves the sum at 0, which is shown as a plain 0.
  int64_t count = 0;
  if (itemList) {
    for (const auto& slot : itemList) count += slot->Quantity;
  }
  // The limit itself is still shown exactly: 99 gives "99", and 100 is the first amount to give
  // "99+".
  SetText(m_WorldChatItem, count > MAX_MEGAPHONE_AMOUNT
                               ? engine::Format("{0}+", MAX_MEGAPHONE_AMOUNT)
                               : engine::Format("{0}", count));
}

}  // namespace ui
