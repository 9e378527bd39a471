/*
 * Keeps the player's item lists in step with the lobby. A setup fills them, updates replace or
 * extend one inventory, and single items are added, used up or expired. The helpers included from
 * Filing and Wearing sort items into the lists, while this class decides whether a change may
 * happen and which events follow it. UpdateInventory, AddItem and the decreasing methods leave the
 * lists alone while Certainty reports an outdated state. The table Families connects each
 * backpack's group with its inventory type and its two capacities.
 */
#include "economy/inventory/VornInventoryManager.h"

#include "battle/actors/inventory/InventoryHelper.h"
#include "data/localize/LocalizeSystem.h"
#include "data/tables/ItemTables.h"
#include "economy/AccountGuard.h"
#include "economy/inventory/Filing.h"
#include "economy/inventory/Wearing.h"
#include "economy/mail/VornMailboxManager.h"
#include "engine/reflect/Describe.h"
#include "net/protocol/ConvertToEnum.h"
#include "net/protocol/player/UserFullData.h"
#include "net/protocol/social/LeaderboardRecords.h"
#include "online/requests/Requests.h"

namespace economy {
namespace {

using battle::InventoryHelper;
using engine::Shared;
using net::InventoryType;
using Group = net::ItemGroupType;
using Ids = net::User::MessageId;

// A kind of backpack, and the members with its capacities.
struct Family {
  Group Backpack;
  InventoryType Type;
  // Pointers to members let one row of the table select a capacity in the objects that Current()
  // and Unlocked() return.
  int32_t InventoryHelper::Values::*Max;
  int32_t net::InventoryRules::*Unlocked;
};

using Max = InventoryHelper::Values;
using Rules = net::InventoryRules;
// Equipment and Appearance have no row, so FindFamily returns nullptr for them and UpdateInventory
// handles them in branches of their own. A new kind of backpack needs a row here, or it gets no
// capacity and never counts as full.
constexpr Family Families[] = {
    {Group::Fashion, InventoryType::Fashion, &Max::BackpackMaxFashionCapacity,
     &Rules::BackpackUnlockFashionCapacity},
    {Group::Card, InventoryType::Card, &Max::BackpackMaxCardCapacity,
     &Rules::BackpackUnlockCardCapacity},
    {Group::LootBox, InventoryType::LootBox, &Max::BackpackMaxLootBoxCapacity,
     &Rules::BackpackUnlockLootBoxCapacity},
    {Group::Material, InventoryType::Material, &Max::BackpackMaxMaterialCapacity,
     &Rules::BackpackUnlockMaterialCapacity},
    {Group::Utility, InventoryType::Utility, &Max::BackpackMaxUtilityCapacity,
     &Rules::BackpackUnlockUtilityCapacity}};

// Searches by either column, because the member is passed on as the projection: &Family::Type
// compares types and &Family::Backpack compares groups. The result points into the static table
// and stays valid.
template <class Value>
const Family* FindFamily(Value Family::*member, Value value) {
  const auto found = std::ranges::find(Families, value, member);
  return found == std::end(Families) ? nullptr : found;
}

InventoryType TypeOf(const net::UserInventory& inventory) {
  return net::ConvertToEnum::ToInventoryType(inventory.InventoryType);
}

// Sets two values: IsFull compares with the current capacity, and a new InventoryData starts with
// the unlocked one. The setup must therefore call this before it creates its record.
void KeepCapacity(const net::UserInventory& inventory) {
  const Family* family = FindFamily(&Family::Type, TypeOf(inventory));
  if (family == nullptr) return;
  InventoryHelper::Current().*family->Max = inventory.Capacity;
  InventoryHelper::Unlocked().*family->Unlocked = inventory.Capacity;
}

void TakeFrom(const Slots& slots, int32_t itemId, int32_t uid, int32_t quantity) {
  // The loop runs over a clone because emptied slots are removed from the list on the way. Taking
  // 5 from stacks of 3 and 4 removes the first and leaves 2 in the second. If the stacks hold too
  // little, all of them are removed and the rest of the quantity is dropped.
  for (const SlotRef& slot : slots.Clone()) {
    if (slot->ItemId != itemId || slot->UID != uid || quantity <= 0) continue;
    const int32_t taken = std::min(quantity, slot->Quantity);
    quantity -= taken;
    slot->Quantity -= taken;
    if (slot->Quantity < 1) slots.Remove(slot);
  }
}

}  // namespace

REGISTER_CLASS(VornInventoryManager, "Zarn.Vorn.Inventory.VornInventoryManager");

Shared<net::InventoryData> VornInventoryManager::SetupPlayerInventory(
    const net::UserFullData& fullData, const engine::List<Shared<net::UserLoadout>>& loadouts) {
  Clear();
  // Comes before the loop, because UpdateInventory asks the same object whether it may change
  // anything.
  Certainty::Current().OnInventory();
  UserLoadoutList = loadouts ? loadouts : engine::List<Shared<net::UserLoadout>>::New();
  if (fullData.InventoryList) {
    for (const auto& inventory : fullData.InventoryList) {
      // The capacity is set first, so a handler of the warnings that UpdateInventory raises
      // already gets the right answer from IsFull.
      KeepCapacity(*inventory);
      UpdateInventory(*inventory, true);
    }
  }
  const auto record = engine::New<net::InventoryData>();  // New sets the unlocked capacities
  record->UserLoadoutList = UserLoadoutList;
  record->EquipmentFashionDict = EquipmentLoadoutDict;
  record->EquipmentCardDict = EquipmentCardDict;
  record->BackpackFashionList = BackpackFashionList;
  record->BackpackCardList = BackpackCardList;
  record->BackpackLootBoxList = BackpackLootBoxList;
  record->BackpackMaterialList = BackpackMaterialList;
  record->BackpackUtilityList = BackpackUtilityList;
  record->MailInventoryList = MailInventoryList;
  return record;
}

void VornInventoryManager::UpdateInventory(const net::UserInventory& inventory, bool isClear) {
  if (Certainty::Current().IsOutdated()) return;
  const InventoryType type = TypeOf(inventory);
  // The clone keeps the reply's own list unchanged when null entries are erased. A missing list
  // counts as an empty one, so with isClear the backpack simply ends up empty.
  const Items items =
      inventory.BackpackItemList ? inventory.BackpackItemList.Clone() : Items::New();
  std::erase(items.Items(), nullptr);
  if (const Family* family = FindFamily(&Family::Type, type)) {
    if (isClear) ClearBackpack(*this, family->Backpack);
    FileBackpack(*this, items);
    OnUpdateInventory(type);
    RaiseWarnings();
  } else if (type == InventoryType::Equipment) {
    FileEquipped(*this, items);
    // Listeners are told about Fashion, as they are when AddItem extends a rental that is worn.
    OnUpdateInventory(InventoryType::Fashion);
  } else if (type == InventoryType::Appearance) {
    if (isClear) {
      HairstyleList.Clear();
      UniformList.Clear();
    }
    FileSkins(*this, items);
  }
}

void VornInventoryManager::AddItem(const Shared<net::UserItem>& item) {
  // This comes before the check for an outdated state, so the player is told about the mailbox in
  // any case. Expect counts the gift at once, so that VornMailboxManager::Has knows of it before
  // the mail list is loaded again.
  if (!item || item->Amount == 0) {
    if (item) VornMailboxManager::I().Expect(*item);
    return OnSendItemToMailBox(data::LocalizeSystem::Get("SEND_ITEM_TO_MAILBOX"));
  }
  if (Certainty::Current().IsOutdated()) return;
  // A worn rental already has its slot on a class, so only its date changes. Without the return,
  // the item would go on to FileReceived like a new one.
  if (ExtendWornRental(*this, *item)) return OnUpdateInventory(InventoryType::Fashion);
  AddSkin(*this, item);
  if (const auto backpack = FileReceived(*this, *item)) {
    OnUpdateInventory(GetInventoryTypeByItemGroupType(*backpack));
  }
  RaiseWarnings();
}

void VornInventoryManager::DecreaseItemAmount(Group group, int32_t itemId, int32_t uid,
                                              int32_t quantity) {
  const Slots backpack = GetBackpackByItemGroupType(group);
  // A group without a backpack changes nothing and raises no event.
  if (!backpack || Certainty::Current().IsOutdated()) return;
  TakeFrom(backpack, itemId, uid, quantity);
  OnUpdateInventory(GetInventoryTypeByItemGroupType(group));
  RaiseWarnings();
}

void VornInventoryManager::DecreaseItemAmount(const std::string& group, int32_t itemId, int32_t uid,
                                              int32_t quantity) {
  DecreaseItemAmount(net::ConvertToEnum::ToItemGroupType(group), itemId, uid, quantity);
}

void VornInventoryManager::DecreaseItemAmount(const net::SlotData& slot, int32_t quantity) {
  DecreaseItemAmount(slot.ItemType, slot.ItemId, slot.UID, quantity);
}

// Raises no event itself. When a gift is sent, LowerGift calls DecreaseItemAmount right after it,
// and that raises them.
void VornInventoryManager::DecreaseMailCopy(const net::SlotData& slot, int32_t quantity) {
  if (!Certainty::Current().IsOutdated())
    TakeFrom(MailInventoryList, slot.ItemId, slot.UID, quantity);
}

void VornInventoryManager::MailInventoryOnRemoveItem() {
  const auto dropCopy = [this](const net::SlotData& worn) {
    std::erase_if(MailInventoryList.Items(), [&](const SlotRef& copy) {
      return copy->UID == worn.UID && copy->ItemId == worn.ItemId;
    });
  };
  for (const Worn& parts : {EquipmentLoadoutDict, EquipmentCardDict}) {
    for (const auto& [part, classes] : parts) {
      // Each slot is dereferenced, so a part on which nothing is worn must hold an empty slot and
      // not null. TakeOff keeps to this.
      for (const auto& [classId, slot] : classes) dropCopy(*slot);
    }
  }
}

SlotRef VornInventoryManager::GetItemSlot(const net::UserItem& item) const {
  return FindSlot(*this, item);
}

SlotRef VornInventoryManager::GetUtilityItem(data::EffectKey effectKey) const {
  const Slots slots = GetUtilityItemList(effectKey);
  // The list is none if the effect has no row, and empty if the player owns no such item. Both
  // cases end in nullptr.
  return slots.IsNoneOrEmpty() ? nullptr : slots[0];
}

Slots VornInventoryManager::GetUtilityItemList(data::EffectKey effectKey) const {
  const auto row = InventoryHelper::LoadUsableItemData(effectKey);
  if (!row) return nullptr;
  m_UtilityItemList.Clear();
  for (const SlotRef& slot : BackpackUtilityList) {
    if (slot->ItemId == row->Id) m_UtilityItemList.Add(slot);
  }
  return m_UtilityItemList;
}

bool VornInventoryManager::IsFull(Group backpack) const {
  const Family* family = FindFamily(&Family::Backpack, backpack);
  // Slots are counted, not the amounts in them: with a capacity of 50, 50 stacks are full whatever
  // their size. A group that is no backpack is never full.
  return family != nullptr &&
         GetBackpackByItemGroupType(backpack).Count() >= InventoryHelper::Current().*family->Max;
}

InventoryType VornInventoryManager::GetInventoryTypeByItemGroupType(Group group) {
  const Family* family = FindFamily(&Family::Backpack, group);
  return family != nullptr ? family->Type : InventoryType::Empty;
}

void VornInventoryManager::OnClaimRequest(int32_t tierId) {
  net::RankedRewardClaimRequest request;
  request.TierId = tierId;
  m_Guard.Change<net::User::Manager, net::RankedRewardClaimResponse>(
      Ids::RankedClaimRequest, request, {this, &VornInventoryManager::OnClaimResponse});
}

void VornInventoryManager::Init() {
  GetObject().KeepAcrossScenes();
  Clear();
  if (const auto lobby = online::ManagerOf<net::User::Manager>()) {
    lobby->SetCallBack(Ids::ItemExpireBroadcast, this,
                       &VornInventoryManager::OnItemExpireBroadcast);
  }
}

void VornInventoryManager::OnItemExpireBroadcast(
    const Shared<net::ItemExpireBroadcast>& broadcast) {
  const bool isFashion = broadcast->ItemType == "Equipment" || broadcast->ItemType == "Inventory";
  const SlotRef slot = isFashion ? Forget(*this, broadcast->UID) : nullptr;
  // Raised even if no slot was found, because the record also brings the new look. Forget has run
  // by then, but the slot is not in m_Expired yet, so a handler cannot get it from TakeExpired.
  OnItemExpired(*broadcast);
  if (!slot) return;
  // Stored before the next event, so that its listeners can already call TakeExpired.
  m_Expired.push_back(slot);
  OnUpdateInventory(InventoryType::Fashion);
  OnSetFittingRoomWarning();
}

void VornInventoryManager::OnClaimResponse(const Shared<net::RankedRewardClaimResponse>& response) {
  response->Success ? OnRankedClaimed(*response) : OnError(online::ErrorTextOf(*response));
}

void VornInventoryManager::RaiseWarnings() const {
  OnSetInventoryWarning();
  OnSetFittingRoomWarning();
}

}  // namespace economy
