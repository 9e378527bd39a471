/*
 * Adds the rules for fashion to the page of worn and stored items: the rental time decides which
 * items are listed and which buttons they get. Taps and drops end in callbacks that carry the item
 * and the class, and no item is moved here. Once a change has been made, ShowChange notes the time
 * and redraws the page. The button leaves the choice of slot open, while a drop on the body names
 * one.
 */
#include "ui/wardrobe/VornAppearance.h"

#include <cmath>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/ServerTime.h"
#include "data/localize/LocalizeSystem.h"
#include "economy/inventory/Recipes.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "ui/wardrobe/VornPreviewFashion.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/InteractiveItemButton.h"

namespace ui {
namespace {

// All in seconds. A year has 365 days here.
constexpr int64_t Minute = 60, Hour = 60 * Minute, Day = 24 * Hour, Year = 365 * Day;

int64_t SecondsLeft(int64_t expiryDate) {
  return expiryDate - data::ServerTime();
}

// Returns an empty text for less than a minute.
std::string RentalText(int64_t seconds) {
  const auto text = &data::LocalizeSystem::ToTimeDuration;
  // Days are rounded to the nearest: 130000 seconds, about 1.505 days, show as 2. Exactly one day
  // is not above the limit and shows as 24 hours.
  if (seconds > Day) return text(int32_t(std::nearbyint(double(seconds) / Day)), 0, 0, 0);
  // Hours and minutes are cut off, not rounded: 5459 seconds give 1 hour and 30 minutes.
  return seconds < Minute ? ""
                          : text(0, int32_t(seconds / Hour), int32_t(seconds % Hour / Minute), 0);
}

}  // namespace

REGISTER_CLASS(VornAppearance, "Zarn.Vorn.Wardrobe.VornAppearance");

bool VornAppearance::IsExpire(int64_t expiryDate) {
  // The test for 0 is needed because 0 minus the present time would look like a date long past.
  return expiryDate != 0 && SecondsLeft(expiryDate) < Minute;
}

void VornAppearance::Close() {
  m_VornPreviewFashion->Close();
  WornPage::Close();
}

void VornAppearance::ShowChange() {
  m_ChangedAt = engine::Time::UnscaledNow();
  Refresh();
}

void VornAppearance::OnUseItemPointerUp() {
  const Slot item = Selected();
  if (!item || !IsSettled()) return;
  constexpr int AnySlot = -1;  // lets the lobby choose
  IsWornSelected() ? m_OnUnEquip(item, m_Wardrobe->ClassId)
                   : m_OnEquip(item, AnySlot, m_Wardrobe->ClassId);
}

void VornAppearance::OnConvertItemPointerUp() {
  if (const Slot item = Selected()) {
    // The type tells the receiver where the item is now: on the body or in the backpack.
    m_OnConvertRentalItem(
        item, IsWornSelected() ? net::InventoryType::Equipment : net::InventoryType::Fashion);
  }
}

void VornAppearance::OnPreview() {
  if (const Slot item = Selected()) m_VornPreviewFashion->Preview(item->ItemId, *m_Wardrobe);
}

WornPage::Pocket VornAppearance::GetPocket() const {
  return {m_Wardrobe->Owned.BackpackFashionList,
          battle::InventoryHelper::Unlocked().BackpackUnlockFashionCapacity,
          battle::InventoryHelper::Current().BackpackMaxFashionCapacity};
}

const economy::Worn& VornAppearance::WornItems() const {
  return m_Wardrobe->Owned.EquipmentLoadoutDict;
}

net::EquipmentPart VornAppearance::GetEquipmentPart(int index) const {
  return net::InventoryData::EquipmentFashionDictType.at(std::size_t(index));
}

void VornAppearance::ShowItemInfo(int index, bool isEquipment) {
  WornPage::ShowItemInfo(index, isEquipment);
  const Slot item = isEquipment ? WornAt(index) : ItemAt(index);
  if (!item) return;
  ShowRental(*item);
  const auto row = isEquipment ? battle::InventoryHelper::GetEquipment(item->ItemId) : nullptr;
  OnWornShown(row ? row->SubType : net::EquipmentSubType::UpperBody);
}

void VornAppearance::ShowRental(const net::SlotData& item) {
  const int64_t left = SecondsLeft(item.ExpireDate);
  // A permanent item has the date 0, so the time left is far below zero. The text is then empty,
  // the button to use it is shown, and the one to convert it is hidden.
  const std::string text = RentalText(left);
  SetShown(m_RentalObj, !text.empty());
  SetText(m_RentalText, text);
  // The limit is inclusive: with exactly 365 days left, the convert button already replaces the
  // use button.
  SetShown(m_WarningIcon, left >= Year);
  SetShown(m_ButtonActionConvertItem, left >= Year);
  SetShown(m_ButtonActionUseItem, left < Year);
  // A rental with a minute or more left has a text and so gets no preview. Other items get one
  // only if more than one level is found for them.
  SetShown(m_PreviewButton, text.empty() && economy::FindLevels(item.ItemId).size() > 1);
}

void VornAppearance::OnClearUI() {
  WornPage::OnClearUI();
  for (const auto& part : {m_RentalObj, m_WarningIcon, m_PreviewButton}) SetShown(part, false);
  OnWornShown(net::EquipmentSubType::UpperBody);
}

void VornAppearance::FillCell(BridgeUI& cell, int index) {
  WornPage::FillCell(cell, index);
  // Each backpack cell accepts drops, so that a worn piece can be dragged back to any of them.
  cell.Button->OnPointerDropUp = {this, &VornAppearance::OnDropOnBackpack};
}

void VornAppearance::OnDropOnBackpack(int) {
  // Only a worn piece is handled, since the call would equip one from the backpack. The index has
  // no effect here, because a worn piece is just taken off.
  if (IsWornSelected()) OnUseItemPointerDropUp(m_EquipmentSelectedButtonIndex);
}

void VornAppearance::OnUseItemPointerDropUp(int targetIndex) {
  const Slot item = Selected();
  // The flag is read and cleared in one step, so a second drop event for the same drag does
  // nothing. It is cleared even if no item is selected.
  if (!std::exchange(m_IsDragging, false) || !item) return;
  IsWornSelected() ? m_OnUnEquip(item, m_Wardrobe->ClassId)
                   : m_OnEquip(item, int(GetEquipmentPart(targetIndex)), m_Wardrobe->ClassId);
}

}  // namespace ui
