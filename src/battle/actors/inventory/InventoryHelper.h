#pragma once

#include <functional>
#include <span>
#include <string>

#include "battle/actors/inventory/ItemPictures.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/gacha/MarketplaceItem.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/InventoryRules.h"
#include "net/protocol/item/UserInventory.h"

namespace battle {

// Finds what rules and screens need about an item by its id and group: its row, its display record
// and, through the base class, its pictures.
class InventoryHelper : public ItemPictures {
 public:
  using ItemReplacer = std::function<Shared<net::UserItem>(Shared<net::UserItem> cached,
                                                           Shared<net::UserItem> received)>;
  using ItemCreator = std::function<Shared<net::UserItem>(Shared<net::UserItem> received)>;

  static constexpr int32_t DEFAULT_WEAPON_ID = 101;

  // The values of the local player. On the server each player's record has its own.
  struct Values {
    int32_t BackpackMaxCapacity = 40;
    int32_t BackpackMaxFashionCapacity = 10;
    int32_t BackpackMaxCardCapacity = 10;
    int32_t BackpackMaxLootBoxCapacity = 10;
    int32_t BackpackMaxMaterialCapacity = 10;
    int32_t BackpackMaxUtilityCapacity = 10;
    int32_t MailInventoryUnlocCapacity = 100;
    int32_t MailInventoryMaxCapacity = 100;
  };
  static Values& Current();
  // The usable slots, such as BackpackUnlockCapacity. New inventories copy them.
  static net::InventoryRules& Unlocked() { return net::InventoryRules::Current(); }

  // None if there is no such row, which is logged.
  static Shared<data::Item> GetItem(int32_t itemId);
  static Shared<data::Equipment> GetEquipment(int32_t equipmentId);
  static Shared<data::Reward> GetReward(int32_t rewardId);
  static Shared<data::VirtualCurrency> GetCurrency(int32_t currencyId);
  static Shared<data::ObjectColor> GetObjectColor(int32_t objectColorId);
  static net::ClassType GetWeaponClassType(int32_t equipmentId);
  // The row for the local character's level. None if the equipment has no levels.
  static Shared<data::EquipmentLevel> GetOwnLevel(const data::Equipment& equipment);
  // The first item that has such an effect, or none.
  static Shared<data::Item> LoadUsableItemData(data::EffectKey effectKey);

  // A new record. None if there is no such row, which is logged.
  static Shared<net::BridgeItem> GetData(int32_t itemId, net::ItemGroupType itemType);
  static Shared<net::BridgeItem> GetData(const net::SlotData& item);
  static Shared<net::MarketplaceItem> GetMarketplaceData(int32_t itemId,
                                                         net::ItemGroupType itemType);
  static Shared<net::MarketplaceItem> GetMarketplaceData(const net::SlotData& item);

  // Removes the slot at a position, and renumbers those behind it.
  static void RemoveItemById(const net::InventoryData::SlotList& itemList, int32_t slotId);
  // Copies the content and the place of the first slot to the second.
  static void CopyItem(const net::SlotData& item1, net::SlotData& item2);
  static int32_t GetUnlockCapacity(const net::InventoryData& inv, net::InventorySource src);
  // The source for worn equipment gives the backpack. None for a source without a list.
  static net::InventoryData::SlotList GetSource(const net::InventoryData& inv,
                                                net::InventorySource src);
  // Merges received items into the inventories of the character who is logged in.
  static void AddOrUpdateItemInCacheInventory(
      std::span<const Shared<net::UserInventory>> updateInventorys,
      const ItemReplacer& replacer = nullptr, const ItemCreator& createNew = nullptr);

  static net::ItemGroupType ConvertMaterialTypeToItemGroupType(data::MaterialType type);
  static net::ItemGroupType ConvertRewardObjectToItemGroupType(data::RewardObject type);
  // The tab of the card part; -1 for a sub type that takes no cards.
  static int32_t GetEquipmentSubTypeToTab(net::EquipmentSubType subType);
};

}  // namespace battle
