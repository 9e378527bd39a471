/*
 * Runs the common part of an inventory panel: it holds the item list, decides in which order the
 * grid shows the slots, and tracks the selection. An index means a position in Items, not a place
 * on the screen; the grid keeps the display order separately. The grid calls FillCell for its
 * cells, which also connects the gestures to virtual methods that a derived panel overrides. The
 * selection is held as an index and as a UID, because an index may mean another item after the
 * list changes. SetupBackpack has to run first, since it gives the grid its fill callback.
 */
#include "ui/widgets/items/IVornInventory.h"

#include <algorithm>
#include <array>
#include <numeric>
#include <tuple>
#include <utility>

#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "data/catalogue/VornActorObjects.h"
#include "data/masterdata/Rows.h"
#include "data/tables/CharacterTables.h"
#include "engine/core/Object.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/SlotData.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/BridgeUI.h"
#include "ui/widgets/items/InteractiveItemButton.h"
#include "ui/widgets/items/ItemDragHandle.h"
#include "ui/widgets/items/ItemFacts.h"
#include "ui/widgets/items/ItemGrid.h"
#include "ui/widgets/items/PanelPlayerStat.h"

namespace ui {

using net::EquipmentSubType;

REGISTER_CLASS(IVornInventory, "Zarn.Vorn.Inventory.IVornInventory");

void IVornInventory::SetupBackpack(Slots backpackItems, bool isPreAllocateSlot, int unlockSlot,
                                   int maxSlot) {
  Items = std::move(backpackItems);
  m_IsPreAllocateSlot = isPreAllocateSlot;
  UnlockSlot = unlockSlot;
  MaxSlot = maxSlot;
  m_Grid->OnFill = {this, &IVornInventory::FillCell};
  // Starts with an empty order. The items appear with the next SortingItem or DrawCells, for
  // example through OpenBackpack.
  m_Grid->Show({}, 0);
  WireEquipmentCells();
  ResetItemText();
  UpdateSlotAmount();
}

void IVornInventory::OpenBackpack() {
  // The tab does not select anything here, because the next call does, and that call also passes
  // on -1 when the first cell is empty.
  OnClickTabInventory(ZarnInventoryTabBar::All, false);
  OnItemButtonPointerUp(GetFirstIndexFound());
  UpdateSlotAmount();
}

void IVornInventory::Open() {
  GetObject().SetActive(true);
}

void IVornInventory::Close() {
  // Ends a drag that is still going on. Otherwise the dragged picture would remain and the buttons
  // would still be unusable when the panel opens again.
  OnPointerDragUp();
  GetObject().SetActive(false);
}

void IVornInventory::Active(bool isActive) {
  if (isActive) SwitchTab();
  GetObject().SetActive(isActive);
}

bool IVornInventory::IsOpen() const {
  return GetObject().IsActive();
}

bool IVornInventory::CheckBackpackAvailable() const {
  // Compares with UnlockSlot and not with MaxSlot: 30 items in 30 unlocked slots leave no room,
  // even if MaxSlot is 50. A missing list counts as having room.
  if (!Items || Items.Count() < UnlockSlot) return true;
  OnBackpackFull();
  return false;
}

IVornInventory::Slot IVornInventory::ItemAt(int index) const {
  return Items && index >= 0 && index < Items.Count() ? Items[index] : nullptr;
}

// A slot id redraws that cell in place and leaves the order alone, so a change that affects
// sorting or the current tab needs -1. ignoreSelectFirstSlot matters only for -1.
void IVornInventory::UpdateGrid(int slotId, bool ignoreSelectFirstSlot) {
  if (slotId >= 0) {
    m_Grid->Refresh(slotId);
    if (slotId == m_SelectedButtonIndex && ItemAt(slotId)) ShowItemInfo(slotId, false);
    return;
  }
  SortingItem();
  if (!ignoreSelectFirstSlot) OnItemButtonPointerUp(GetFirstIndexFound());
}

void IVornInventory::UpdateInventory() {
  SortingItem();
  UpdateSlotAmount();
  // The UID finds the item even if its index has changed: when the item at index 3 is removed, a
  // selected item moves from index 5 to 4, and 4 is passed on.
  const auto same =
      std::ranges::find(Items, m_SelectedUid, [](const Slot& item) { return item->UID; });
  OnItemButtonPointerUp(same == Items.end() ? -1 : int(same - Items.begin()));
}

// A list may hold more items than its capacity, and all of them must be reachable.
int IVornInventory::CellCount() const {
  // With MaxSlot 50, a pre-allocated grid gets 50 cells for 10 items and 60 cells for 60 items.
  // Any other grid gets 10 and 60.
  return std::max(Items ? Items.Count() : 0, m_IsPreAllocateSlot ? MaxSlot : 0);
}

void IVornInventory::DrawCells() {
  std::vector<int> slots(CellCount());
  std::iota(slots.begin(), slots.end(), 0);
  // The second argument equals the number of cells, so tabs and IsShown leave nothing out here,
  // unlike in SortingItem.
  m_Grid->Show(std::move(slots), CellCount());
}

void IVornInventory::FillCell(BridgeUI& cell, int index) {
  // Set before the check for an item, because an empty cell must accept drops as well.
  cell.Button->OnPointerDropUp = {this, &IVornInventory::OnUseItemPointerDropUp};
  cell.Button->OnInventorySlotEmpty = {this, &IVornInventory::OnInventorySlotEmpty};
  // An item that the tab or IsShown leaves out is not listed, so its cell is drawn empty although
  // Items still holds it.
  const Slot item = m_Grid->IsListed(index) ? ItemAt(index) : nullptr;
  if (!item) {
    cell.ClearGridItem();
    return;
  }
  // Only a pre-allocated grid marks locked cells: with UnlockSlot 30, index 29 is usable and index
  // 30 is locked.
  cell.UpdateGridItem(*item, {.IsLocked = m_IsPreAllocateSlot && index >= UnlockSlot,
                              .IsNew = IsNewItem && IsNewItem(item->UID),
                              .Gender = Gender});
  WireGridCell(*cell.Button);
}

const std::vector<engine::Ref<BridgeUI>>& IVornInventory::Cells() const {
  return m_Grid->Cells();
}

void IVornInventory::WireGridCell(InteractiveItemButton& button) {
  button.OnPointerClickMode = {this, &IVornInventory::OnItemButtonPointerUp};
  button.OnPointerDoubleClickMode = {this, &IVornInventory::OnUseItemPointerUp};
  button.OnPointerDragMode = {this, &IVornInventory::OnItemButtonPointerDragUp};
  WireDragging(button);
}

void IVornInventory::WireEquipmentCells() {
  for (int index = 0; const engine::Ref<BridgeUI>& cell : m_EquipItemButtons) {
    InteractiveItemButton& button = *cell->Button;
    // Setup gets the position in m_EquipItemButtons, the same numbering that
    // SetToSelectedEquipItem uses, so the order of the cells in the template matters. FillCell
    // does not handle these cells, which is why they are connected during setup.
    button.Setup(index++);
    button.OnPointerClickMode = {this, &IVornInventory::OnEquipItemPointerUp};
    button.OnPointerDoubleClickMode = {this, &IVornInventory::OnUseItemPointerUp};
    button.OnPointerDragMode = {this, &IVornInventory::OnEquipItemPointerDragUp};
    button.OnPointerDropUp = {this, &IVornInventory::OnUseItemPointerDropUp};
    WireDragging(button);
  }
}

void IVornInventory::WireDragging(InteractiveItemButton& button) {
  button.OnPointerDraging = {this, &IVornInventory::OnPointerDraging};
  button.OnPointerDragUp = {this, &IVornInventory::OnPointerDragUp};
  button.OnPointerEndDrag = {this, &IVornInventory::OnPointerEndDrag};
  button.OnPointerClearDragUp = {this, &IVornInventory::OnPointerClearUp};
}

void IVornInventory::ShowDragGhost(const net::SlotData& item, engine::Vector2 position) {
  m_IsDragging = false;
  // The buttons are disabled even if no picture can be shown below, so OnPointerDragUp has to
  // follow in either case to enable them again.
  SetButtonsUsable(false);
  const auto description = battle::InventoryHelper::GetData(item.ItemId, item.ItemType);
  if (!m_ItemImageDrag || !description) return;
  m_ItemImageDrag->SetActive(true);
  m_ItemImageDrag->Setup(IconOf(*description), position);
}

void IVornInventory::OnPointerDraging(engine::Vector2 position) {
  m_IsDragging = true;
  if (m_ItemImageDrag) m_ItemImageDrag->MoveTo(position);
}

void IVornInventory::OnPointerDragUp() {
  SetButtonsUsable(true);
  SetShown(m_ItemImageDrag, false);
  SetShown(m_ItemDraggingBlockEquiped, false);
  SetShown(m_ItemDraggingBlockInventory, false);
}

void IVornInventory::SetButtonsUsable(bool isUsable) {
  for (const auto& button : {m_ButtonActionUseItem, m_ButtonActionCloseWindow}) {
    if (button) button->IsInteractable = isUsable;
  }
}

// Splits the slot indices into those to list and all others, sorts the first group and appends the
// second in slot order. Empty slots, items without a description and items outside the tab go into
// the second group. The grid gets every index, together with the number of listed ones.
void IVornInventory::SortingItem() {
  std::vector<std::pair<engine::Shared<net::BridgeItem>, int>> listed;
  std::vector<int> others;
  for (int index = 0; index < CellCount(); ++index) {
    const Slot item = ItemAt(index);
    const auto facts = item && IsShown(*item) ? battle::InventoryHelper::GetData(*item) : nullptr;
    // All must skip the comparison, because GetEquipmentSubTypeWithTab returns UpperHead for it
    // too.
    const bool isInTab = m_CurrentTab == ZarnInventoryTabBar::All ||
                         (facts && facts->SubType == GetEquipmentSubTypeWithTab(m_CurrentTab));
    if (facts && isInTab) {
      listed.emplace_back(facts, index);
    } else {
      others.push_back(index);
    }
  }
  std::ranges::stable_sort(listed, [](const auto& left, const auto& right) {
    const net::BridgeItem& a = *left.first;
    const net::BridgeItem& b = *right.first;
    // BattlePoint is taken from the opposite side to sort it downwards: within one sub-type, 300
    // comes before 200. Items equal in all four values stay in slot order, because the sort is
    // stable.
    return std::tie(a.SlotType, a.SubType, b.BattlePoint, a.Name) <
           std::tie(b.SlotType, b.SubType, a.BattlePoint, b.Name);
  });
  std::vector<int> slots;
  for (const auto& [facts, index] : listed) slots.push_back(index);
  slots.insert(slots.end(), others.begin(), others.end());
  m_Grid->Show(std::move(slots), int(listed.size()));
}

void IVornInventory::OnClickTabInventory(ZarnInventoryTabBar tab, bool selectsFirst) {
  m_CurrentTab = tab;
  m_Grid->ScrollToTop();
  SortingItem();
  if (!selectsFirst) return;
  if (const int first = GetFirstIndexFound(); first >= 0) {
    OnItemButtonPointerUp(first);
    return;
  }
  // OnItemButtonPointerUp is not called on this path, so the indices are cleared here. Otherwise
  // OnClickSell would still act on the item selected in the previous tab.
  m_SelectedButtonIndex = m_EquipmentSelectedButtonIndex = -1;
  OnClearUI();
  ShowInfoIfAvailable(false);
}

bool IVornInventory::SelectItem(int32_t itemId) {
  const std::vector<int>& order = m_Grid->Order();
  // IsSlotEmpty is tested first, so that ItemAt is not none when its ItemId is read. It also skips
  // items that the current tab leaves out, so these are not found.
  const auto found = std::ranges::find_if(
      order, [&](int index) { return !IsSlotEmpty(index) && ItemAt(index)->ItemId == itemId; });
  OnItemButtonPointerUp(found != order.end() ? *found : -1);
  return found != order.end();
}

EquipmentSubType IVornInventory::GetEquipmentSubTypeWithTab(ZarnInventoryTabBar tab) {
  using enum EquipmentSubType;
  // Indexed by the number of the tab, so the order must follow ZarnInventoryTabBar: Arm is number
  // 4 and finds Arm here, while Body finds UpperBody.
  static constexpr std::array ByTab{UpperHead, UpperHead,  UpperBody, Back, Arm,
                                    Leg,       MiddleHead, LowerHead, Tail, LowerBody};
  // A negative tab becomes a huge std::size_t, so this one comparison catches values on both sides
  // of the range.
  return std::size_t(tab) < ByTab.size() ? ByTab[std::size_t(tab)] : UpperHead;
}

int IVornInventory::GetFirstIndexFound() const {
  const std::vector<int>& order = m_Grid->Order();
  // After SortingItem the listed slots come first, so an empty first slot means that nothing is
  // listed.
  return order.empty() || IsSlotEmpty(order.front()) ? -1 : order.front();
}

void IVornInventory::UpdateSlotAmount() {
  if (!m_SlotAmountText || !Items) return;
  m_SlotAmountText->Text = engine::Format("{0}/{1}", Items.Count(), MaxSlot);
  // 49 items of 50 take color 1, and 50 of 50 take color 0. If the template has too few colors,
  // the label keeps its present one.
  const std::size_t color = Items.Count() < MaxSlot ? 1 : 0;
  if (color < m_SlotAmountColorArray.size())
    m_SlotAmountText->Color = m_SlotAmountColorArray[color];
}

void IVornInventory::UpdatePlayerStat(const battle::VornActorCharacter& actor, int32_t classId) {
  const auto row = data::FindRow<data::CharacterClass>(classId);
  if (!PlayerStat || !row) return;
  const auto resources = framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
  const auto asset = resources->Loader()->LoadAssetBundleAsset<data::VornActorCharacterObject>(
      row->AssetPath, true);
  const auto& now = actor.Dynamic();
  const auto& numbers = actor.Static();
  PanelPlayerStat& panel = *PlayerStat;
  panel.SetName(actor.UserDetail->Data->UserName, now.Level);
  panel.SetEXP(int32_t(now.ExperiencePoint), int32_t(now.ExperienceNext));
  panel.SetClass(row->Name);
  // Without the class asset the panel gets no icon, but all other values are still shown.
  panel.SetClassIcon(asset ? asset->BigClassIconWithBg : nullptr);
  panel.SetHP(engine::Format("{0:n0}/{1:n0}", now.HitPoint, numbers.HitPoint));
  panel.SetAttack(numbers.PhysicalAttack, 0);
  panel.SetMAttack(numbers.MagicAttack, 0);
  panel.SetDef(numbers.PhysicalDefence, 0);
  panel.SetMDef(numbers.MagicDefence, 0);
  panel.SetDodge(numbers.Dodge, 0);
  panel.SetCritical(numbers.CriticalRate, 0);
  panel.SetMoveSpeed(numbers.MovementSpeed, 0);
  panel.SetRegenRate(numbers.HitPointRegeneration, 0);
  panel.SetASPD(numbers.AttackSpeed, 0);
}

int IVornInventory::EquippedCount(
    const engine::Dict<net::EquipmentPart, engine::Dict<int32_t, Slot>>& equippedItems) {
  int count = 0;
  for (const auto& [part, byClass] : equippedItems) count += byClass.Count();
  return count;
}

bool IVornInventory::IsItemSellable(int index) const {
  const Slot item = ItemAt(index);
  // An ExpireDate of 0 counts as not rented. Any positive date prevents the sale, even one that
  // has passed.
  const auto facts =
      item && item->ExpireDate < 1 ? battle::InventoryHelper::GetData(*item) : nullptr;
  return facts && facts->SellPrice > 0;
}

// Goes by what the grid lists: an item left out by the tab counts as empty here, while ItemAt
// still returns it.
bool IVornInventory::IsSlotEmpty(int index) const {
  return !m_Grid->IsListed(index) || !ItemAt(index);
}

int IVornInventory::ValidateSlotIndex(int index) const {
  // Without items the upper bound would be -1, which std::clamp does not allow below 0. With 5
  // items, 7 becomes 4 and -2 becomes 0.
  return IsInventoryEmpty() ? 0 : std::clamp(index, 0, Items.Count() - 1);
}

bool IVornInventory::ValidateEquipSlot(const net::SlotData& slot, int equipmentSlot) {
  const auto card = battle::InventoryHelper::GetData(slot.ItemId, slot.ItemType);
  if (!card) return false;
  using enum net::EquipmentPart;
  // The four Arm parts accept the same cards, and so do the four Leg parts. A part without a case
  // accepts none.
  switch (net::InventoryData::GetEquipmentPartCard(equipmentSlot)) {
    case Head_1:
    case Head_2:
      return card->SubType == EquipmentSubType::UpperHead;
    case ArmL_1:
    case ArmR_1:
    case ArmL_2:
    case ArmR_2:
      return card->SubType == EquipmentSubType::Arm;
    case Chest:
      return card->SubType == EquipmentSubType::UpperBody;
    case Waist:
      return card->SubType == EquipmentSubType::LowerBody;
    case LegL_1:
    case LegR_1:
    case LegL_2:
    case LegR_2:
      return card->SubType == EquipmentSubType::Leg;
    default:
      return false;
  }
}

// Leaves m_SelectedButtonIndex as it is, so code that wants no selection at all must reset that
// index too.
void IVornInventory::ResetSelectedItem() {
  m_SelectedUid = -1;
  m_Grid->SetSelected(-1);
}

void IVornInventory::SetToSelectedItem(int index, bool isSelected) {
  ResetSelectedItem();
  if (index < 0 || !isSelected || IsInventoryEmpty()) return;
  index = ValidateSlotIndex(index);
  m_SelectedUid = Items[index]->UID;
  m_Grid->SetSelected(index);
  // Unmarks the equipment cells. The index must be -1, because a valid one would go on to clear
  // the grid selection made just above.
  SetToSelectedEquipItem(-1, true);
  SetShown(m_SellButton, IsItemSellable(index));
}

void IVornInventory::SetToSelectedEquipItem(int index, bool isSelected) {
  for (const engine::Ref<BridgeUI>& cell : m_EquipItemButtons) cell->SetSelected(false);
  if (index < 0) return;
  // An index past the last equipment cell makes at() throw.
  m_EquipItemButtons.at(index)->SetSelected(isSelected);
  ResetSelectedItem();
  OnResetSelectedItem();
  // OnClickSell takes its item from the grid's index, so the button must not be offered for a
  // selected piece of equipment.
  SetShown(m_SellButton, false);
}

// Does not touch the stat rows, so the caller has to fill them or call HideStatRows.
void IVornInventory::Describe(const net::BridgeItem& item) {
  SetItemName(item.Name);
  SetText(m_ItemType, KindText(item));
  SetText(m_ItemInfo, item.Info);
  ShowSprite(m_InfoIcon, IconOf(item));
  ShowSprite(m_InfoIconFrame, FrameOf(item));
  ShowInfoIfAvailable(true);
}

void IVornInventory::SetItemName(const std::string& name) {
  SetText(m_ItemName, name);
  SetShown(m_ItemNamePanel, !name.empty());
  // The guide needs both an empty name and an empty first cell, so it stays hidden if there are
  // items but none is selected.
  SetShown(m_GuideText, name.empty() && GetFirstIndexFound() < 0);
}

void IVornInventory::ResetItemText() {
  SetItemName("");
  SetText(m_ItemType, "");
  SetText(m_ItemInfo, "");
  SetShown(m_InfoIcon, false);
  SetShown(m_InfoIconFrame, false);
  HideStatRows();
}

void IVornInventory::HideStatRows() {
  for (const engine::Ref<engine::Label>& row : m_ItemStatus) SetShown(row, false);
}

void IVornInventory::OnClearUI() {
  ResetItemText();
  ResetSelectedItem();
  SetToSelectedEquipItem(-1, false);
  HideUI();
  SetShown(m_SellButton, false);
}

void IVornInventory::ShowInfoIfAvailable(bool isAvailable) {
  SetShown(m_GroupSelected, isAvailable);
  SetShown(m_GroupUnselected, !isAvailable);
}

void IVornInventory::ShowUI() {
  SetShown(m_GroupButton, true);
}

void IVornInventory::HideUI() {
  SetShown(m_GroupButton, false);
}

void IVornInventory::OnClickSell() {
  // ItemAt returns none for -1, so a click without a selection does nothing.
  if (const Slot item = ItemAt(m_SelectedButtonIndex)) {
    OnSell(item, InventoryType(), {this, &IVornInventory::OnSellConfirm});
  }
}

// Nothing is selected, so that nobody goes on and sells the next item.
void IVornInventory::OnSellConfirm() {
  OnItemButtonPointerUp(-1);
}

}  // namespace ui
