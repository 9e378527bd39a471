/*
 * Lists loot within reach, and picks it up on a tap or automatically after a delay. Generate turns
 * search results and objects on the ground into entries, and Add gives each a pooled cell. Removal
 * leaves a blank cell in place, and SortItem later returns the blanks to the pool and orders the
 * rows once touches have rested. OnUpdate drives that tidying and the countdown for automatic
 * pick-up. Taps, the countdown and TakeGains all end in OnItemClick, which sends the request,
 * while entries leave the list through RemoveWhere.
 */
#include "ui/hud/items/VornLayerDropList.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/BattleTypes.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/Backpack.h"
#include "battle/actors/inventory/InventoryHelper.h"
#include "battle/client/items/OwnInventory.h"
#include "data/cache/VornUserCache.h"
#include "data/config/GameConfigModel.h"
#include "data/tables/ItemTables.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/Describe.h"
#include "engine/ui/ScrollRect.h"
#include "framework/resources/ObjectType.h"
#include "framework/resources/VornObjectPool.h"
#include "net/protocol/appearance/EquipmentType.h"
#include "net/protocol/gameplay/GameplayEnums.h"
#include "net/protocol/inventory/BridgeItem.h"
#include "net/protocol/inventory/MatchInventoryRecords.h"
#include "net/protocol/spawn/SpawnRecords.h"
#include "ui/hud/items/LootCell.h"
#include "ui/widgets/Elements.h"
#include "ui/widgets/items/InteractiveItemButton.h"

namespace ui {

using battle::InventoryHelper;
using net::ItemGroupType;

namespace {

// How long after the last press the rows stay in place.
constexpr double SecondsToRest = 0.5;
// A row that moved less than this long ago does not accept a press.
constexpr double SecondsToLook = 0.3;
constexpr double SecondsToLand = 3;  // until what was dropped is listed, on a slow line

bool IsOwnCharacterReady() {
  const battle::CharacterRef self = battle::LocalCharacter();
  return self && self->IsReady();
}

// None if the item cannot be picked up or is missing in the tables.
engine::Shared<net::BridgeItem> DescriptionOf(const net::SlotData& loot) {
  using enum ItemGroupType;
  const ItemGroupType group = loot.ItemType == VirtualCurrency ? Currency : loot.ItemType;
  const bool isLoot = group == Weapon || group == Equipment || group == Material || group == Item ||
                      group == Currency;
  return isLoot ? InventoryHelper::GetData(loot.ItemId, group) : nullptr;
}

// The spawn data does not tell weapons from other equipment, or materials from other items, so the
// tables decide. An id without a row counts as plain Equipment or Item.
ItemGroupType GroupOf(const net::SpawnData& onGround) {
  if (onGround.ObjectType == framework::ObjectType::Equipment) {
    const auto row = InventoryHelper::GetEquipment(onGround.ID);
    const bool isWeapon = row && row->SubType == net::EquipmentSubType::Weapon;
    return isWeapon ? ItemGroupType::Weapon : ItemGroupType::Equipment;
  }
  // Empty has no description, so Add ignores objects of other kinds.
  if (onGround.ObjectType != framework::ObjectType::Item) return ItemGroupType::Empty;
  const auto row = InventoryHelper::GetItem(onGround.ID);
  return row && row->Type == net::ItemType::Material ? ItemGroupType::Material
                                                     : ItemGroupType::Item;
}

}  // namespace

REGISTER_CLASS(VornLayerDropList, "Zarn.Vorn.Layer.VornLayerDropList");

void VornLayerDropList::Setup(battle::client::OwnInventory& inventory,
                              const battle::client::PickUpSettings& settings) {
  m_Inventory = &inventory;
  m_SettingData = &settings;
  inventory.OnChanged.Add(this, &VornLayerDropList::UpdateGrid);
  inventory.OnDropped.Add(this, &VornLayerDropList::OnDropped);
}

void VornLayerDropList::HideButtons() {
  SetShown(RecommendButton, false);
  SetShown(CloseWindowButton, false);
}

void VornLayerDropList::Generate(
    const engine::List<engine::Shared<net::ItemSearchResponse>>& found) {
  if (!found) return;
  for (const auto& result : found) {
    if (!result) continue;
    net::SlotData loot;
    loot.UID = result->UID;
    loot.ItemId = result->Id;
    loot.ItemType = result->ItemGroupType;
    loot.Quantity = result->Quantity;
    loot.SpecialDropType = result->SpecialDropType;
    loot.ParentUID = result->ParentUID;
    Add(loot);
  }
}

void VornLayerDropList::Generate(const net::SpawnData& onGround) {
  net::SlotData loot;
  loot.UID = onGround.UID;
  loot.ItemId = onGround.ID;
  loot.ItemType = GroupOf(onGround);
  loot.Quantity = onGround.Quantity;
  // Loot on the ground belongs to no bag.
  loot.ParentUID = -1;
  Add(loot);
}

void VornLayerDropList::Add(const net::SlotData& loot) {
  // The uid and the item id together identify an entry, so reporting the same loot again adds
  // nothing.
  const bool isListed = std::ranges::any_of(m_Items, [&](const Entry& entry) {
    return entry.Loot.UID == loot.UID && entry.Loot.ItemId == loot.ItemId;
  });
  const auto description = isListed ? nullptr : DescriptionOf(loot);
  if (!description) return;

  Entry& entry = m_Items.emplace_back();
  entry.Loot = loot;  // an assignment keeps the uid, unlike the copy constructor
  entry.Rarity = description->Rarity;
  // Left empty for anything not worn. Choose keeps one entry per place, and TakeGains uses it to
  // tell gear from the rest.
  if (battle::Backpack::IsWearable(loot.ItemType)) entry.Place = description->SubType;
  entry.Cell = m_ItemTemplatePool->GetObject<LootCell>();
  entry.Cell->GetObject().SetParent(m_Container, false);
  entry.Row = entry.Cell->GetObject().SiblingIndex();
  entry.MovedAt = engine::Time::UnscaledNow();
  // Something the player has just dropped is not picked up again automatically. Dropped at 100 s,
  // it counts as discarded if it is listed before 103 s. An id without a record yields 0 and is
  // not discarded.
  entry.IsDiscarded = entry.MovedAt < m_LandsUntil[loot.ItemId];
  // The button carries the uid and not the row, because rows move.
  entry.Cell->Button->Setup(loot.UID);
  entry.Cell->Button->OnPointerClickMode = {this, &VornLayerDropList::OnItemClick};
  entry.Cell->Button->OnInventorySlotEmpty = {this, &VornLayerDropList::OnPress};
  entry.Cell->Show(loot, *m_Inventory);
  entry.Cell->ShowDelay(0);
  m_IsUntidy = true;
  // While the player touches the list, it must not scroll away under the finger.
  if (!IsTouched()) ScrollToTop();
}

void VornLayerDropList::LootItem(int32_t uid, int32_t itemId) {
  RemoveWhere([&](const net::SlotData& loot) { return loot.UID == uid && loot.ItemId == itemId; });
}

void VornLayerDropList::RemoveItems() {
  RemoveWhere([](const net::SlotData&) { return true; });
}

void VornLayerDropList::RemoveItemsOf(int32_t bagUid) {
  RemoveWhere([&](const net::SlotData& loot) { return loot.ParentUID == bagUid; });
}

// The cells do not go back to the pool at once. They stay as blank gaps, so the rows below do not
// slide under a finger that is about to tap. SortItem closes the gaps.
void VornLayerDropList::RemoveWhere(const std::function<bool(const net::SlotData&)>& isRemoved) {
  std::erase_if(m_Items, [&](const Entry& entry) {
    if (!isRemoved(entry.Loot)) return false;
    // The countdown must let go of the cell before it is blanked and reused.
    if (entry.Cell == m_Picking.Cell) StopPicking();
    m_LandsUntil.erase(entry.Loot.ItemId);  // The player may have walked on, to another one.
    entry.Cell->Clear();
    m_Gaps.push_back(entry.Cell);
    m_IsUntidy = true;
    return true;
  });
  if (m_Items.empty()) DialogHide();
}

void VornLayerDropList::OnDropped(int32_t itemId) {
  // Covers copies that are listed later, while the loop below marks those already in the list.
  m_LandsUntil[itemId] = engine::Time::UnscaledNow() + SecondsToLand;
  for (Entry& entry : m_Items) entry.IsDiscarded |= entry.Loot.ItemId == itemId;
}

void VornLayerDropList::UpdateGrid() {
  // A change in the inventory can alter the comparison with worn gear in any row.
  for (const Entry& entry : m_Items) entry.Cell->Show(entry.Loot, *m_Inventory);
}

void VornLayerDropList::OnPress(int uid) {
  const double now = engine::Time::UnscaledNow();
  // Set even if no entry matches, so touching a blank gap also keeps the rows in place.
  m_StillUntil = now + SecondsToRest;
  const auto entry = std::ranges::find(m_Items, uid, [](const Entry& e) { return e.Loot.UID; });
  // Such a press was probably aimed at what stood there before. If a row moved at 10.0 s, a press
  // at 10.2 s is ended and one at 10.4 s counts.
  if (entry != m_Items.end() && now < entry->MovedAt + SecondsToLook)
    entry->Cell->Button->EndGesture();
}

bool VornLayerDropList::IsTouched() const {
  return engine::Time::UnscaledNow() < m_StillUntil;
}

void VornLayerDropList::SortItem() {
  m_IsUntidy = false;
  for (const auto& gap : std::exchange(m_Gaps, {})) m_ItemTemplatePool->Pool(&gap->GetObject());
  // Pointers are sorted instead of the entries, so m_Items stays in order of arrival and switching
  // the recommendation off restores it.
  std::vector<Entry*> order;
  for (Entry& entry : m_Items) order.push_back(&entry);
  // The rarest come first. The stable sort keeps equal rarities in order of arrival.
  if (m_IsRecommend) std::ranges::stable_sort(order, std::greater(), &Entry::Rarity);
  for (int row = 0; row < std::ssize(order); ++row) {
    Entry& entry = *order[row];
    // Moving each cell to the end in turn leaves them in the sorted order.
    entry.Cell->GetObject().SetAsLastSibling();
    // Only rows that really changed place restart the time in which presses are refused.
    if (std::exchange(entry.Row, row) != row) entry.MovedAt = engine::Time::UnscaledNow();
  }
}

void VornLayerDropList::ScrollToTop() {
  m_ScrollRect->StopMovement();
  // Already at the top, nothing moves, so presses stay valid.
  if (m_ScrollRect->Content->AnchoredPosition() == engine::Vector2()) return;
  m_ScrollRect->Content->SetAnchoredPosition({});
  for (Entry& entry : m_Items) entry.MovedAt = engine::Time::UnscaledNow();
}

void VornLayerDropList::SetForceHide(bool isForced) {
  m_ForceHide = isForced;
  // Ending the forced hiding does not reopen a list that the player has closed.
  if (!m_IsClosed) ShowIfFilled();
}

void VornLayerDropList::ShowIfFilled() {
  // Unlike SetForceHide, a direct call overrides an earlier closing by the player.
  m_IsClosed = false;
  if (m_Items.empty()) {
    DialogHide();
  } else {
    DialogShow();
  }
}

void VornLayerDropList::DialogShow() {
  const battle::CharacterRef self = battle::LocalCharacter();
  const bool isOver = data::UserCache()->TimeState == net::MatchTimeState::MatchEnd;
  // A request to show turns into hiding while hiding is forced, after the match, or when the
  // character is dead.
  if (m_ForceHide || isOver || (self && self->GetIsDead())) {
    DialogHide();
    return;
  }
  // Only on becoming visible: the order and scroll position start fresh, and an old countdown does
  // not carry over.
  if (!IsVisible()) {
    StopPicking();
    SortItem();
    ScrollToTop();
  }
  ZarnBaseDialog::DialogShow();
}

void VornLayerDropList::OnUpdate() {
  if (!m_Inventory) return;
  const engine::RectTransform& view = engine::RectOf(m_ScrollRect->GetObject());
  const auto isInView = [&](const Entry& entry) {
    return view.Contains(entry.Cell->GetObject().Position().XY());
  };
  // Tidying waits until touches have rested, unless no entry is in view and there is nothing to
  // tap by mistake.
  if (m_IsUntidy && (!IsTouched() || std::ranges::none_of(m_Items, isInView))) SortItem();
  FindItemForAutoLoot();
  if (!m_Picking.Cell) return;
  // The panel and the character are checked only before the countdown starts. OnItemClick checks
  // the character again at the end.
  const bool hasBegun = m_Picking.Waited > 0;
  if (!hasBegun && (!m_DropListPanel->IsActive() || !IsOwnCharacterReady())) return;

  const float delay = data::GameConfigModel::I().PickUpDelay;
  m_Picking.Waited += engine::Time::Delta();
  // With a delay of 0.5 s, 0.2 s of waiting fills the bar to 0.4. A delay of 0 never enters this
  // branch, so there is no division by zero.
  if (m_Picking.Waited < delay) {
    m_Picking.Cell->ShowDelay(m_Picking.Waited / delay);
    return;
  }
  m_Picking.Cell->ShowDelay(0);
  // The cell stays chosen, so if the loot remains listed and wanted, a full delay passes before
  // the next request.
  m_Picking.Waited = 0;
  OnItemClick(m_Picking.Cell->Button->Index());
}

void VornLayerDropList::FindItemForAutoLoot() {
  const std::vector<const Entry*> wanted = Choose([this](const Entry& entry) {
    return !entry.IsDiscarded &&
           battle::client::IsWantedForAutoLoot(entry.Loot, *m_Inventory, *m_SettingData);
  });
  const engine::Ref<LootCell> cell = wanted.empty() ? nullptr : wanted.front()->Cell;
  // The same choice keeps the time already waited. A different one starts from 0.
  if (cell == m_Picking.Cell) return;
  StopPicking();
  m_Picking.Cell = cell;
}

void VornLayerDropList::StopPicking() {
  if (m_Picking.Cell) m_Picking.Cell->ShowDelay(0);
  m_Picking = {};
}

std::vector<const VornLayerDropList::Entry*> VornLayerDropList::Choose(
    const std::function<bool(const Entry&)>& isWanted) const {
  std::vector<const Entry*> chosen;
  for (const Entry& entry : m_Items) {
    if (!isWanted(entry)) continue;
    // Wearable entries for the same place compete, and only the rarest stays. It takes over the
    // position of its rival: a helmet, a potion and a rarer helmet give the rarer helmet, then the
    // potion. On equal rarity the earlier one stays. Entries without a place never compete.
    const auto rival = std::ranges::find_if(
        chosen, [&](const Entry* other) { return entry.Place && entry.Place == other->Place; });
    if (rival == chosen.end()) {
      chosen.push_back(&entry);
    } else if (entry.Rarity > (*rival)->Rarity) {
      *rival = &entry;
    }
  }
  return chosen;
}

void VornLayerDropList::TakeGains() {
  const auto isGain = [this](const Entry& entry) {
    return entry.Place ? battle::client::IsUpgrade(entry.Loot, *m_Inventory)
                       : battle::client::HasRoomFor(entry.Loot, *m_Inventory);
  };
  // The uids are collected first, because a click can remove entries at once and leave the chosen
  // pointers dangling.
  std::vector<int> uids;
  for (const Entry* entry : Choose(isGain)) uids.push_back(entry->Loot.UID);
  for (const int uid : uids) OnItemClick(uid);
  const auto isWearable = [](const Entry& entry) { return entry.Place.has_value(); };
  // The message appears only if nothing was requested and the list holds something other than
  // gear. Gear that is no upgrade, or an empty list, causes none.
  if (uids.empty() && !std::ranges::all_of(m_Items, isWearable))
    m_Inventory->OnRefused(net::InventoryResponseCode::InventoryFull);
}

void VornLayerDropList::OnItemClick(int uid) {
  const auto entry = std::ranges::find(m_Items, uid, [](const Entry& e) { return e.Loot.UID; });
  // The uid may belong to loot that has already gone.
  if (entry == m_Items.end() || battle::IsObserving() || !IsOwnCharacterReady()) return;
  // A copy, because an offline match answers within the call, which removes the entry.
  m_LootItemCallback(*entry->Loot.Clone());
}

void VornLayerDropList::ToggleDropList() {
  const bool isExpanded = !m_DropListPanel->IsActive();
  m_DropListPanel->SetActive(isExpanded);
  // A negative width mirrors the icon while the panel is collapsed.
  m_ToggleIcon->SetLocalScale({isExpanded ? 1.0f : -1.0f, 1, 1});
}

void VornLayerDropList::OnRecommendPointerUp() {
  m_IsRecommend = !m_IsRecommend;
  RecommendSign->SetActive(m_IsRecommend);
  // Sorts at once, without waiting for touches to rest.
  SortItem();
  ScrollToTop();
}

void VornLayerDropList::OnCloseWindowButtonClick() {
  // Remembered so that SetForceHide leaves the list closed.
  m_IsClosed = true;
  DialogHide();
}

}  // namespace ui
