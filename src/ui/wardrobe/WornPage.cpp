/*
 * Shared behaviour of a wardrobe page that has a backpack beside a row of worn items. One item is
 * selected at a time, through an index into either the backpack or the worn buttons, and the
 * pointer handlers switch between the two and set the action button to match. Refresh finds the
 * selection again by its uid, since indexes change when items move. Init must come before Open,
 * because the worn items are looked up by the class in the Wardrobe.
 */
#include "ui/wardrobe/WornPage.h"

#include <algorithm>

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/cache/VornUserCache.h"
#include "data/localize/LocalizeSystem.h"
#include "data/localize/LocalizedLabel.h"
#include "economy/inventory/Filing.h"
#include "engine/core/Time.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/InteractiveItemButton.h"
#include "ui/widgets/items/ItemFacts.h"

namespace ui {

REGISTER_CLASS(WornPage, "Zarn.Vorn.Wardrobe.WornPage");

void WornPage::Init(Wardrobe& wardrobe) {
  m_Wardrobe = &wardrobe;
  IsNewItem = [](int32_t uid) { return std::ranges::count(economy::NewItems(), uid) > 0; };
}

void WornPage::Open() {
  IVornInventory::Open();
  // Gender is set before anything is drawn, because the cells need it.
  Gender = net::CharacterGender(data::UserCache()->CurrentCharacterFullData()->Data->Gender);
  const Pocket pocket = GetPocket();
  SetupBackpack(pocket.Items, true, pocket.UnlockSlot, pocket.MaxSlot);
  m_TypeToggle->Children().front()->GetComponent<engine::Toggle>()->SetSilently(true);
  // The first toggle was switched on silently, so the tab has to be set by hand. SelectFirst then
  // uses it.
  m_CurrentTab = ZarnInventoryTabBar::All;
  Refresh();
  SelectFirst();
}

// A closed page is not redrawn, because that would mark its selected item as seen.
void WornPage::Refresh() {
  if (!IsOpen()) return;
  // An item that was just put on has left the backpack. If uid 7 is now worn at index 2, the loop
  // below finds it there, selects it and offers UNEQUIP.
  const int32_t selected = m_SelectedUid;
  UpdateInventory();
  for (int index = 0; index < std::ssize(m_EquipItemButtons); ++index) {
    DrawWorn(index);
    const Slot worn = WornAt(index);
    if (worn && worn->UID == selected) OnEquipItemPointerUp(index);
  }
  // It may be missing for a moment, because the backpack is loaded before what is worn.
  m_SelectedUid = selected;
}

void WornPage::SelectFirst() {
  if (IsOpen()) OnClickTypeTab(m_CurrentTab);
}

bool WornPage::IsSettled() const {
  constexpr double Seconds = 0.4;
  // The clock is unscaled, so a slowed or paused game does not delay this. After a change at 10.0
  // the answer is still false at 10.3 and true at 10.5.
  return engine::Time::UnscaledNow() - m_ChangedAt > Seconds;
}

IVornInventory::Slot WornPage::WornAt(int index) const {
  // The index is that of the button and also gives the equipment part. An index of -1, meaning no
  // selection, yields null.
  if (index < 0 || index >= std::ssize(m_EquipItemButtons)) return nullptr;
  const Slot slot =
      economy::HallInventory::WornBy(WornItems(), GetEquipmentPart(index), m_Wardrobe->ClassId);
  // A slot that exists but holds nothing also becomes null, so callers have a single case to test.
  return slot && !slot->IsNull() ? slot : nullptr;
}

void WornPage::DrawWorn(int index) {
  BridgeUI& cell = *m_EquipItemButtons[std::size_t(index)];
  if (const Slot slot = WornAt(index)) {
    cell.UpdateGridItem(*slot, {.Gender = Gender});
  } else {
    cell.ShowEmpty();
  }
}

IVornInventory::Slot WornPage::Selected() const {
  return IsWornSelected() ? WornAt(m_EquipmentSelectedButtonIndex) : ItemAt(m_SelectedButtonIndex);
}

void WornPage::ClearSelectedItem() {
  // With both at -1, neither list has a selection.
  m_SelectedButtonIndex = m_EquipmentSelectedButtonIndex = -1;
  OnClearUI();
  ShowInfoIfAvailable(false);
}

void WornPage::OnClearUI() {
  IVornInventory::OnClearUI();
  // The filter text appears only if a tab hides items that do exist. On the All tab or with an
  // empty inventory, the label's own key is used.
  const bool isFiltered = m_CurrentTab != ZarnInventoryTabBar::All && !IsInventoryEmpty();
  const std::string& key = m_EmptyText->GetObject().GetComponent<data::LocalizedLabel>()->Key;
  m_EmptyText->Text = data::LocalizeSystem::Get(isFiltered ? "WARDROBE_FILTER_EMPTY" : key);
}

void WornPage::OnItemButtonPointerUp(int index) {
  if (IsSlotEmpty(index)) return ClearSelectedItem();
  m_SelectedButtonIndex = index;
  // Resetting the other index keeps the two exclusive, which Selected relies on.
  // OnEquipItemPointerUp does the same the other way round.
  m_EquipmentSelectedButtonIndex = -1;
  ShowItemInfo(index, false);
  SetToSelectedItem(index, true);
  ShowAction("EQUIP", "Button");
}

void WornPage::OnEquipItemPointerUp(int index) {
  if (!WornAt(index)) return ClearSelectedItem();
  m_SelectedButtonIndex = -1;
  m_EquipmentSelectedButtonIndex = index;
  ShowItemInfo(index, true);
  SetToSelectedEquipItem(index, true);
  // Refresh looks for this uid among the worn items.
  m_SelectedUid = WornAt(index)->UID;
  ShowAction("UNEQUIP", "ButtonPale");
}

void WornPage::ShowAction(const char* key, const char* shape) const {
  SetText(m_ButtonActionUseItemText, data::LocalizeSystem::Get(key));
  m_ButtonActionUseItem->GetObject().GetComponent<engine::Image>()->Shape = shape;
}

void WornPage::OnItemButtonPointerDragUp(int index, engine::Vector2 position) {
  if (IsSlotEmpty(index)) return;
  // The item is selected before it is dragged, so the information and the action button belong to
  // what is under the pointer.
  OnItemButtonPointerUp(index);
  ShowDragGhost(*ItemAt(index), position);
  SetShown(m_ItemDraggingBlockInventory, true);
}

void WornPage::OnEquipItemPointerDragUp(int index, engine::Vector2 position) {
  // An empty place cannot be dragged and, unlike a plain press on it, leaves the selection alone.
  const Slot item = WornAt(index);
  if (!item) return;
  OnEquipItemPointerUp(index);
  ShowDragGhost(*item, position);
  SetShown(m_ItemDraggingBlockEquiped, true);
}

void WornPage::ShowItemInfo(int index, bool isEquipment) {
  const Slot item = isEquipment ? WornAt(index) : ItemAt(index);
  const auto facts = item ? battle::InventoryHelper::GetData(*item) : nullptr;
  // Without an item or its data, the information stays as it is and nothing is marked as seen.
  if (!facts) return;
  if (!isEquipment) {
    // Showing a backpack item counts as seeing it. The cell is already drawn, so its mark must be
    // removed separately. Worn items skip this.
    economy::RemoveNewItem(item->UID);
    if (const auto cell = ElementAt(Cells(), index)) cell->SetNew(false);
  }
  Describe(*facts);
  ShowStatRows(m_ItemStatus, *facts, true);
  if (m_InfoCell) m_InfoCell->UpdateGridItem(*item, {.Gender = Gender});
  ShowUI();
}

}  // namespace ui
