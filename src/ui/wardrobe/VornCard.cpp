/*
 * Puts cards into the slots of the body by button, double tap or drag, and refuses locked slots.
 * The button starts a choosing mode, in which a tap on a slot goes to Insert and the backpack
 * takes no touches. Tapping a backpack item, clearing the page, cancelling or closing ends that
 * mode. Inserting and removing are only requested through callbacks, and EquipItem is for the time
 * after a card has gone in. Slots are counted from 0 as indices of EquipmentCells, and
 * InventoryData translates between them and the body parts.
 */
#include "ui/wardrobe/VornCard.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "data/tables/ProgressionTables.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "presentation/effects/ParticleEffectManager.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/InteractiveItemButton.h"

namespace ui {
namespace {

using enum net::EquipmentPart;

// The order in which a double tap looks for a free slot. The left side comes first.
constexpr net::EquipmentPart PreferredParts[] = {Head_1, Head_2, ArmL_1, ArmL_2, ArmR_1, ArmR_2,
                                                 Chest,  Waist,  LegL_1, LegL_2, LegR_1, LegR_2};

// Returns the account level that unlocks the slot. 0 if it is always open.
int32_t LevelOf(int slot) {
  // The table counts slots from 1 and the code from 0, so slot 0 looks for the value 1. If either
  // row is missing, the result is 0 and the slot counts as open.
  const auto benefit = data::FindRowWhere<data::ProgressionBenefit>([slot](const auto& row) {
    return row.UnlockObject == data::ProgressionBenefitObject::CardSlot &&
           row.UnlockObjectValue == slot + 1;
  });
  const auto level =
      benefit ? data::FindRow<data::AccountProgression>(benefit->AccountProgrssionId) : nullptr;
  return level ? level->Level : 0;
}

}  // namespace

REGISTER_CLASS(VornCard, "Zarn.Vorn.Wardrobe.VornCard");

void VornCard::Close() {
  ActiveHighlightMode(false);
  WornPage::Close();
}

void VornCard::EquipItem(net::EquipmentPart part) {
  Refresh();
  SelectFirst();
  const auto cell = ElementAt(EquipmentCells(), net::InventoryData::GetEquipPartCardIndex(part));
  // The page may have been closed before the card went in, and then there is nothing to play the
  // effect on.
  if (!cell || !IsOpen()) return;
  const auto effect = presentation::ParticleEffectManager::GetParticleEffect(
      presentation::ParticleEffectType::Effect, "P_UI_Fitting Room_Card");
  if (!effect) return;
  // The effect becomes a child of the cell and moves to its origin, so that it plays on the slot
  // that got the card.
  effect->GetObject().SetParent(&cell->GetObject(), false);
  effect->GetObject().SetLocalPosition({});
  effect->On();
}

void VornCard::OnUseItemPointerUp() {
  const Slot card = Selected();
  if (!card) return;
  if (IsWornSelected()) {
    m_OnUnEquip(card, m_Wardrobe->ClassId);
    return;
  }
  // Says why none of the slots would light up.
  const int best = FindFirstEquipSlot(*card);
  // A locked slot is the best one only if every slot that fits is locked. Insert then ends in the
  // message and sends no request. If no slot fits, best is -1 and the mode starts with nothing
  // lit.
  if (best >= 0 && IsLocked(best)) return Insert(best);
  // Has to come before the loop, because it switches every highlight off.
  ActiveHighlightMode(true);
  for (int slot = 0; slot < std::ssize(EquipmentCells()); ++slot) {
    const bool isFree = !IsLocked(slot) && ValidateEquipSlot(*card, slot);
    EquipmentCells()[std::size_t(slot)]->ActiveHighlight(isFree);
  }
}

WornPage::Pocket VornCard::GetPocket() const {
  return {m_Wardrobe->Owned.BackpackCardList,
          battle::InventoryHelper::Unlocked().BackpackUnlockCardCapacity,
          battle::InventoryHelper::Current().BackpackMaxCardCapacity};
}

const economy::Worn& VornCard::WornItems() const {
  return m_Wardrobe->Owned.EquipmentCardDict;
}

net::EquipmentPart VornCard::GetEquipmentPart(int index) const {
  return net::InventoryData::EquipmentCardDictType.at(std::size_t(index));
}

void VornCard::FillCell(BridgeUI& cell, int index) {
  WornPage::FillCell(cell, index);
  cell.Button->IsDropable = false;
  // A cell that is filled while the player is choosing must ignore touches like the others, or it
  // could be tapped in the middle of the choice.
  cell.GetObject().GetComponent<engine::Image>()->TakesTouches = !m_IsInChooseMode;
  cell.Button->OnPointerDoubleClickMode = {this, &VornCard::OnDoubleClickCard};
}

void VornCard::DrawWorn(int index) {
  WornPage::DrawWorn(index);
  BridgeUI& cell = *EquipmentCells()[std::size_t(index)];
  const bool isLocked = IsLocked(index);
  cell.SetItemLock(isLocked);
  if (isLocked) cell.SetItemUnLockText(LevelOf(index));
}

void VornCard::OnItemButtonPointerUp(int index) {
  ActiveHighlightMode(false);
  WornPage::OnItemButtonPointerUp(index);
}

void VornCard::OnClearUI() {
  WornPage::OnClearUI();
  ActiveHighlightMode(false);
}

void VornCard::ShowItemInfo(int index, bool isEquipment) {
  WornPage::ShowItemInfo(index, isEquipment);
  // A card with at least one visible row of statistics shows no description. A card without any
  // keeps it.
  const bool hasStatistics = std::ranges::any_of(
      m_ItemStatus, [](const auto& row) { return row->GetObject().IsActive(); });
  if (hasStatistics) SetText(m_ItemInfo, "");
}

void VornCard::OnEquipItemPointerUp(int index) {
  // In choosing mode the tapped slot is the target for the card from the backpack. Otherwise the
  // tap is handled like on any other page.
  m_IsInChooseMode ? Insert(index) : WornPage::OnEquipItemPointerUp(index);
}

void VornCard::OnEquipItemPointerDragUp(int index, engine::Vector2 position) {
  if (!m_IsInChooseMode) WornPage::OnEquipItemPointerDragUp(index, position);
}

void VornCard::OnDoubleClickCard() {
  const Slot card = Selected();
  // The slot may be taken or even locked. Insert deals with the lock, so a double tap on a card
  // that fits only locked slots shows the reason.
  const int slot = card ? FindFirstEquipSlot(*card) : -1;
  if (slot >= 0) Insert(slot);
}

void VornCard::OnUseItemPointerDropUp(int targetIndex) {
  const Slot card = Selected();
  if (!std::exchange(m_IsDragging, false) || !card) return;
  // For a worn card the target does not matter: a drop takes it off and does not move it to
  // another slot.
  if (IsWornSelected()) {
    m_OnUnEquip(card, m_Wardrobe->ClassId);
    ClearSelectedItem();
  } else if (IsLocked(targetIndex)) {
    OnMessage(data::LocalizeSystem::Get("CARD_LOCK"));
  } else {
    // The lobby checks whether the card fits.
    m_OnEquip(card, int(GetEquipmentPart(targetIndex)), m_Wardrobe->ClassId);
  }
}

bool VornCard::IsLocked(int slot) const {
  const auto& unlocked = data::UserCache()->CurrentCharacterFullData()->Data->UnlockedSlot;
  // A slot without a level is open. Others are open below the unlocked count: with a count of 3,
  // slots 0 to 2 are open and slot 3 is locked. Missing unlock data counts as 0.
  return LevelOf(slot) > 0 && slot >= (unlocked ? unlocked->CardSlot : 0);
}

int VornCard::FindFirstEquipSlot(const net::SlotData& card) const {
  std::vector<int> fitting;
  for (const net::EquipmentPart part : PreferredParts) {
    const int slot = net::InventoryData::GetEquipPartCardIndex(part);
    if (ValidateEquipSlot(card, slot)) fitting.push_back(slot);
  }
  if (fitting.empty()) return -1;
  // Empty slots rank 0, taken ones 1 and locked ones 2, whether or not they hold a card.
  const auto rank = [this](int slot) { return IsLocked(slot) ? 2 : WornAt(slot) ? 1 : 0; };
  // The first of several equal ranks wins, so PreferredParts breaks the tie. If a card fits
  // Head_1, Head_2 and ArmL_1 and only Head_1 is taken, it goes to Head_2.
  return *std::ranges::min_element(fitting, {}, rank);
}

void VornCard::Insert(int slot) {
  // Reads the selection of the backpack and not Selected(), which can also return a worn card.
  const Slot card = ItemAt(m_SelectedButtonIndex);
  if (!card) return;
  // The lock is checked first, so a slot that is locked and also does not fit reports the lock.
  if (IsLocked(slot)) {
    OnMessage(data::LocalizeSystem::Get("CARD_LOCK"));
  } else if (!ValidateEquipSlot(*card, slot)) {
    OnMessage(data::LocalizeSystem::Get("CARD_INVALID_SLOT"));
  } else {
    m_OnEquip(card, int(GetEquipmentPart(slot)), m_Wardrobe->ClassId);
  }
}

void VornCard::ActiveHighlightMode(bool isOn) {
  m_IsInChooseMode = isOn;
  for (const auto& cell : Cells()) {
    if (cell) cell->GetObject().GetComponent<engine::Image>()->TakesTouches = !isOn;
  }
  for (const auto& cell : EquipmentCells()) cell->ActiveHighlight(false);
  SetShown(m_ButtonActionUseItem, !isOn);
  SetShown(m_ButtonActionCancel, isOn);
}

}  // namespace ui
