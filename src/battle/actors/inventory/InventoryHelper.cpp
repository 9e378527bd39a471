/*
 * Looks up rows of the master data, builds display records from them, edits slot lists and merges
 * received items into the cached inventories. The lookups by id share RowOrLog, and
 * GetMarketplaceData picks the table by item group before it fills a record. GetData hands out
 * that same record as a plainer type. AddOrUpdateItemInCacheInventory pairs inventories by type
 * and leaves the single items to Merge.
 */
#include "battle/actors/inventory/InventoryHelper.h"

#include <algorithm>

#include "battle/actors/ActorRegistry.h"
#include "battle/actors/VornActorCharacter.h"
#include "battle/actors/inventory/ItemRecords.h"
#include "data/cache/VornUserCache.h"
#include "data/masterdata/Rows.h"
#include "engine/core/Log.h"
#include "net/protocol/ConvertToEnum.h"

namespace battle {
namespace {

using engine::Shared;
using net::InventorySource;
using net::ItemGroupType;

template <class Row>
Shared<Row> RowOrLog(int32_t id, const char* kind) {
  const Shared<Row> row = data::FindRow<Row>(id);
  if (!row) {
    engine::LogError(std::string("Can't find ") + kind + " data with id: " + std::to_string(id));
  }
  return row;
}

// Matches items by Id: a known one is replaced and an unknown one is appended, so cached items
// that were not received stay. The replacer and createNew may supply the record to store; without
// them the received one is used. The search runs afresh for each item, so an Id received twice
// meets its own first entry. The cached list is created even if nothing was received.
void Merge(net::UserInventory& cached, const net::UserInventory& received,
           const InventoryHelper::ItemReplacer& replacer,
           const InventoryHelper::ItemCreator& createNew) {
  if (!cached.BackpackItemList) cached.BackpackItemList = decltype(cached.BackpackItemList)::New();
  if (!received.BackpackItemList) return;
  auto& items = cached.BackpackItemList.Items();
  for (const Shared<net::UserItem>& item : received.BackpackItemList.Clone()) {
    const auto known = std::ranges::find(items, item->Id, [](const auto& own) { return own->Id; });
    if (known == items.end()) {
      items.push_back(createNew ? createNew(item) : item);
    } else {
      *known = replacer ? replacer(*known, item) : item;
    }
  }
}

}  // namespace

InventoryHelper::Values& InventoryHelper::Current() {
  return engine::Local<Values>();
}

Shared<data::Item> InventoryHelper::GetItem(int32_t itemId) {
  return RowOrLog<data::Item>(itemId, "item");
}

Shared<data::Equipment> InventoryHelper::GetEquipment(int32_t equipmentId) {
  return RowOrLog<data::Equipment>(equipmentId, "equipment");
}

Shared<data::Reward> InventoryHelper::GetReward(int32_t rewardId) {
  return RowOrLog<data::Reward>(rewardId, "reward");
}

Shared<data::VirtualCurrency> InventoryHelper::GetCurrency(int32_t currencyId) {
  return RowOrLog<data::VirtualCurrency>(currencyId, "virtualCurrency");
}

Shared<data::ObjectColor> InventoryHelper::GetObjectColor(int32_t objectColorId) {
  return RowOrLog<data::ObjectColor>(objectColorId, "objectColor");
}

// Searches the table directly, so a missing row is not logged and gives the class type with the
// value 0.
net::ClassType InventoryHelper::GetWeaponClassType(int32_t equipmentId) {
  const auto equipment = data::FindRow<data::Equipment>(equipmentId);
  return net::ClassType(equipment ? equipment->CharacterClassId : 0);
}

Shared<data::EquipmentLevel> InventoryHelper::GetOwnLevel(const data::Equipment& equipment) {
  // Has to come first, because the clamp below needs an upper bound of at least 1.
  if (equipment.EquipmentLevels.IsNoneOrEmpty()) return nullptr;
  const CharacterRef self = LocalCharacter();
  const int32_t level = self ? self->Dynamic().Level : 1;
  // Levels count from 1 and the list from 0, and levels beyond the list use its last row. With 10
  // rows, level 3 reads index 2 and level 12 reads index 9. Without a local character, level 1
  // applies.
  return equipment.EquipmentLevels[std::clamp(level, 1, equipment.EquipmentLevels.Count()) - 1];
}

Shared<data::Item> InventoryHelper::LoadUsableItemData(data::EffectKey effectKey) {
  return data::FindRowWhere<data::Item>([effectKey](const data::Item& item) {
    // Items without effects, and entries whose effect is missing, are passed over instead of being
    // dereferenced.
    return item.Effects && std::ranges::any_of(item.Effects, [effectKey](const auto& entry) {
             return entry->Effect && entry->Effect->Key == effectKey;
           });
  });
}

Shared<net::MarketplaceItem> InventoryHelper::GetMarketplaceData(int32_t itemId,
                                                                 ItemGroupType itemType) {
  // Generic because the tables have different row types; the call to DescribeItem is resolved for
  // the type at hand. A missing row, already logged by the lookup, gives no record.
  const auto describe = [&](const auto& row) -> Shared<net::MarketplaceItem> {
    if (!row) return nullptr;
    const auto record = Shared<net::MarketplaceItem>::New();
    record->SlotType = itemType;
    DescribeItem(*row, *record);
    return record;
  };
  switch (itemType) {
    case ItemGroupType::Weapon:
    case ItemGroupType::Equipment:
    case ItemGroupType::Card:
      return describe(GetEquipment(itemId));
    case ItemGroupType::LootBox:
    case ItemGroupType::Reward:
      return describe(GetReward(itemId));
    case ItemGroupType::Currency:
      return describe(GetCurrency(itemId));
    default:
      // Consumables and materials end up here, and so does a group that has no case of its own.
      return describe(GetItem(itemId));
  }
}

Shared<net::MarketplaceItem> InventoryHelper::GetMarketplaceData(const net::SlotData& item) {
  return GetMarketplaceData(item.ItemId, item.ItemType);
}

Shared<net::BridgeItem> InventoryHelper::GetData(int32_t itemId, ItemGroupType itemType) {
  return GetMarketplaceData(itemId, itemType);
}

Shared<net::BridgeItem> InventoryHelper::GetData(const net::SlotData& item) {
  return GetData(item.ItemId, item.ItemType);
}

// The number is a position, and one outside the list is ignored. Removing position 1 of four slots
// turns the SlotIds 2 and 3 into 1 and 2, so they equal the index again, provided they did before.
void InventoryHelper::RemoveItemById(const net::InventoryData::SlotList& itemList, int32_t slotId) {
  if (slotId < 0 || slotId >= itemList.Count()) return;
  itemList.RemoveAt(slotId);
  for (int32_t later = slotId; later < itemList.Count(); ++later) --itemList[later]->SlotId;
}

// Copies just these six fields; others, such as ParentUID, keep their value in the second slot.
void InventoryHelper::CopyItem(const net::SlotData& item1, net::SlotData& item2) {
  item2.Source = item1.Source;
  item2.SlotId = item1.SlotId;
  item2.ItemId = item1.ItemId;
  item2.ItemType = item1.ItemType;
  item2.Quantity = item1.Quantity;
  item2.Cooldown = item1.Cooldown;
}

// Sources other than materials and backpack have 0 usable slots here, the cart included.
int32_t InventoryHelper::GetUnlockCapacity(const net::InventoryData& inv, InventorySource src) {
  if (src == InventorySource::Material) return inv.BackpackUnlockMaterialCapacity;
  return src == InventorySource::Backpack ? inv.BackpackUnlockCapacity : 0;
}

net::InventoryData::SlotList InventoryHelper::GetSource(const net::InventoryData& inv,
                                                        InventorySource src) {
  if (src == InventorySource::Backpack || src == InventorySource::Equipment)
    return inv.BackpackList;
  if (src == InventorySource::Cart) return inv.CartList;
  return src == InventorySource::Material ? inv.BackpackMaterialList : nullptr;
}

void InventoryHelper::AddOrUpdateItemInCacheInventory(
    std::span<const Shared<net::UserInventory>> updateInventorys, const ItemReplacer& replacer,
    const ItemCreator& createNew) {
  const auto cache = data::UserCache();
  // Without a cache or a character in it, the received items are dropped.
  if (!cache || !cache->CurrentCharacterFullData()) return;
  auto& inventories = cache->CurrentCharacterFullData()->InventoryList;
  if (!inventories) inventories = engine::List<Shared<net::UserInventory>>::New();
  const auto typeOf = [](const Shared<net::UserInventory>& inventory) {
    return net::ConvertToEnum::ToInventoryType(inventory->InventoryType);
  };
  for (const Shared<net::UserInventory>& received : updateInventorys) {
    // Both sides go through the same conversion, so the comparison is between inventory types and
    // not between the raw values of the field.
    const auto cached = std::ranges::find(inventories, typeOf(received), typeOf);
    if (cached == inventories.end()) {
      // An inventory of a new type is taken over whole as a clone, so the replacer and createNew
      // are not called for its items. A later one of the same type in this call is merged into it.
      inventories.Add(received.Clone());
    } else {
      Merge(**cached, *received, replacer, createNew);
    }
  }
}

ItemGroupType InventoryHelper::ConvertMaterialTypeToItemGroupType(data::MaterialType type) {
  switch (type) {
    case data::MaterialType::Item:
      return ItemGroupType::Item;
    case data::MaterialType::Equipment:
      return ItemGroupType::Equipment;
    case data::MaterialType::VirtualCurrency:
      return ItemGroupType::Currency;
    case data::MaterialType::Reward:
      return ItemGroupType::Reward;
    default:
      return ItemGroupType::Empty;
  }
}

ItemGroupType InventoryHelper::ConvertRewardObjectToItemGroupType(data::RewardObject type) {
  if (type == data::RewardObject::Item) return ItemGroupType::Item;
  if (type == data::RewardObject::Equipment) return ItemGroupType::Equipment;
  if (type != data::RewardObject::VirtualCurrency) {
    engine::LogError("Can't convert reward object type: " + engine::EnumText(type));
  }
  // Virtual currency comes here without a message; other unknown types are logged and count as
  // currency too.
  return ItemGroupType::Currency;
}

// The result also serves GetCardPartSprite as an index, so the numbers must follow the order of
// the card part sprites. The three head types share tab 0, LowerBody and Back share tab 2, and a
// weapon gives -1.
int32_t InventoryHelper::GetEquipmentSubTypeToTab(net::EquipmentSubType subType) {
  using enum net::EquipmentSubType;
  if (subType == UpperHead || subType == MiddleHead || subType == LowerHead) return 0;
  if (subType == UpperBody) return 1;
  if (subType == LowerBody || subType == Back) return 2;
  return subType == Arm ? 3 : subType == Leg ? 4 : -1;
}

}  // namespace battle
