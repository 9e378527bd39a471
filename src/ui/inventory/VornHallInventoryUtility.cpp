/*
 * Offers the utility items for use and records the result. The button is shown only for items that
 * pass CanBeUsed, and OnUseItemPointerUp repeats that test before it hands the item to the
 * callback. After a successful use, OnUseBooster takes one unit away, merges the returned booster
 * into the current character's list and announces that list.
 */
#include "ui/inventory/VornHallInventoryUtility.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornUserCache.h"
#include "economy/inventory/VornInventoryManager.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/ItemEnums.h"
#include "net/protocol/inventory/SlotData.h"
#include "net/protocol/player/UserData.h"
#include "net/protocol/player/UserFullData.h"
#include "net/protocol/shop/CraftRecords.h"
#include "ui/widgets/Elements.h"

namespace ui {
namespace {

// Some boosters take effect as soon as the player owns them and cannot be used.
bool CanBeUsed(const net::SlotData& item) {
  const auto description = battle::InventoryHelper::GetData(item);
  // An item without a description cannot be used. Only boosters need the Usable subtype.
  return description && (description->ItemType != net::ItemType::Booster ||
                         description->ItemSubType == net::ItemSubType::Usable);
}

void Activate(const engine::List<engine::Shared<net::BoosterData>>& boosters,
              const engine::Shared<net::BoosterData>& booster) {
  for (const auto& known : boosters) {
    // A booster counts as known only if type, duration type and bonus all agree. The same type
    // with another bonus gets its own entry.
    if (known->BoosterType != booster->BoosterType ||
        known->DurationType != booster->DurationType || known->BonusValue != booster->BonusValue) {
      continue;
    }
    // The time is replaced, not added: with 10 left and 60 in the response, the result is 60.
    known->RemainingTime = booster->RemainingTime;
    return;
  }
  boosters.Add(booster);
}

}  // namespace

REGISTER_CLASS(VornHallInventoryUtility, "Zarn.Vorn.Inventory.VornHallInventoryUtility");

HallItemPage::Pocket VornHallInventoryUtility::GetPocket() const {
  return {economy::VornInventoryManager::I().BackpackUtilityList,
          battle::InventoryHelper::Unlocked().BackpackUnlockUtilityCapacity,
          battle::InventoryHelper::Current().BackpackMaxUtilityCapacity,
          net::ItemGroupType::Utility};
}

void VornHallInventoryUtility::ShowItemInfo(int index, bool isEquipment) {
  HallItemPage::ShowItemInfo(index, isEquipment);
  if (const Slot item = ItemAt(index)) SetShown(m_ButtonActionUseItem, CanBeUsed(*item));
}

void VornHallInventoryUtility::OnUseItemPointerUp() {
  const Slot item = ItemAt(m_SelectedButtonIndex);
  if (item && item->ItemType == net::ItemGroupType::Utility && CanBeUsed(*item))
    m_OnUseBooster(item);
}

void VornHallInventoryUtility::OnUseBooster(const net::UseBoosterResponse& response,
                                            const Slot& used) {
  UseUp(*used);
  // A reference, so that a list created below is stored in the character's data and not just in a
  // local variable.
  auto& boosters = data::UserCache()->CurrentCharacterFullData()->Data->UserBoosterList;
  if (!boosters) boosters = boosters.New();
  if (response.Data) Activate(boosters, response.Data);
  OnBoosterActivated(boosters);
}

}  // namespace ui
