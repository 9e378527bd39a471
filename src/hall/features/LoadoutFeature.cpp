/*
 * Creates the objects that handle looks and loadout requests, and reports expired items. After
 * entry, OnUpdate polls the inventory each frame and passes each expired slot to TellOfExpiry,
 * which shows a toast and writes a chat message.
 */
#include "hall/features/LoadoutFeature.h"

#include "battle/actors/VornActorSystem.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFramework.h"
#include "hall/features/ItemToastFeature.h"
#include "social/chat/VornChatMessageManager.h"

namespace hall {

REGISTER_CLASS(LoadoutFeature, "Zarn.Vorn.Hall.LoadoutFeature");

void LoadoutFeature::Start() {
  auto& inventory = economy::VornInventoryManager::I();
  m_Looks.emplace(inventory,
                  framework::ZarnFramework::GetSystem<battle::VornActorSystem>()->Editor());
  m_Looks->OnUpdateActorUserAppearance.Add(&GetHall().Portrait, &CloseUp::OnDressed);
  // Built second because it refers to m_Looks. The members are declared in the same order, so the
  // requests are also destroyed first.
  m_Requests.emplace(inventory, *m_Looks);
}

void LoadoutFeature::OnUpdate() {
  // Before entry nothing is taken from the inventory, so no notice is used up while the player
  // cannot see it.
  if (!m_IsEntered) return;
  for (const auto& slot : economy::VornInventoryManager::I().TakeExpired()) TellOfExpiry(*slot);
}

void LoadoutFeature::TellOfExpiry(const net::SlotData& slot) {
  const auto facts = battle::InventoryHelper::GetData(slot);
  // A slot without item data has no name to show and is skipped.
  if (!facts) return;
  GetHall().Get<ItemToastFeature>().OnShowPopUpMessage(*facts, 1, 0, true);
  social::VornChatMessageManager::I().OnSystemMessage(
      engine::Format(data::LocalizeSystem::Get("ITEM_EXPIRED"), facts->Name),
      net::ZarnChatCategory::System);
}

}  // namespace hall
