#pragma once

#include <functional>
#include <span>
#include <string>

#include "data/catalogue/VornActorObjects.h"
#include "data/tables/ItemTables.h"
#include "net/protocol/gacha/MarketplaceItem.h"
#include "net/protocol/inventory/InventoryData.h"
#include "net/protocol/inventory/InventoryRules.h"
#include "net/protocol/item/UserInventory.h"

namespace net {
enum class TicketType : int32_t;
}

namespace battle {

// Turns the id and group of an item into what rules and screens need: its row, its display record
// and its pictures. Everything is loaded when it is first asked for.
class InventoryHelper {
 public:
  template <class T>
  using Shared = engine::Shared<T>;
  using SpriteRef = Shared<engine::Sprite>;
  // Called exactly once, at once or later, with the error icon where the picture is missing.
  using OnSprite = std::function<void(SpriteRef)>;
  using ItemReplacer = std::function<Shared<net::UserItem>(Shared<net::UserItem> cached,
                                                           Shared<net::UserItem> received)>;
  using ItemCreator = std::function<Shared<net::UserItem>(Shared<net::UserItem> received)>;

  static constexpr int32_t DEFAULT_WEAPON_ID = 101;

  // The local player's. The server never writes them: there each player's record has its own.
  struct Values {
    int32_t BackpackMaxCapacity = 40;
    int32_t BackpackMaxFashionCapacity = 10;
    int32_t BackpackMaxCardCapacity = 10;
    int32_t BackpackMaxLootBoxCapacity = 10;
    int32_t BackpackMaxMaterialCapacity = 10;
    int32_t BackpackMaxUtilityCapacity = 10;
    int32_t MailInventoryUnlocCapacity = 100;
    int32_t MailInventoryMaxCapacity = 100;
    int32_t PlayerLevel = 1;  // picks the level row of equipment in GetData
  };
  static Values& Current();
  // The usable slots, BackpackUnlockCapacity and its like, which new inventories copy.
  static net::InventoryRules& Unlocked() { return net::InventoryRules::Current(); }
  static void PlayerLevelUp(int32_t level) { Current().PlayerLevel = level; }

  // None, and logged, where there is no such row.
  static Shared<data::Item> GetItem(int32_t itemId);
  static Shared<data::Equipment> GetEquipment(int32_t equipmentId);
  static Shared<data::Reward> GetReward(int32_t rewardId);
  static Shared<data::VirtualCurrency> GetCurrency(int32_t currencyId);
  static Shared<data::ObjectColor> GetObjectColor(int32_t objectColorId);
  static net::ClassType GetWeaponClassType(int32_t equipmentId);
  // The first item that has such an effect, or none.
  static Shared<data::Item> LoadUsableItemData(data::EffectKey effectKey);

  // A new record; none, and logged, where the row is missing.
  static Shared<net::BridgeItem> GetData(int32_t itemId, net::ItemGroupType itemType);
  static Shared<net::BridgeItem> GetData(const net::SlotData& item);
  static Shared<net::MarketplaceItem> GetMarketplaceData(int32_t itemId,
                                                         net::ItemGroupType itemType);
  static Shared<net::MarketplaceItem> GetMarketplaceData(const net::SlotData& item);

  // Removes the slot at a position, and renumbers those behind it.
  static void RemoveItemById(const net::InventoryData::SlotList& itemList, int32_t slotId);
  // What the first slot holds and where, into the second.
  static void CopyItem(const net::SlotData& item1, net::SlotData& item2);
  static int32_t GetUnlockCapacity(const net::InventoryData& inv, net::InventorySource src);
  // Worn equipment counts as the backpack; none for a source without a list.
  static net::InventoryData::SlotList GetSource(const net::InventoryData& inv,
                                                net::InventorySource src);
  // Merges received items into the inventories of the character who is logged in.
  static void AddOrUpdateItemInCacheInventory(
      std::span<const Shared<net::UserInventory>> updateInventorys,
      const ItemReplacer& replacer = nullptr, const ItemCreator& createNew = nullptr);

  static net::ItemGroupType ConvertMaterialTypeToItemGroupType(data::MaterialType type);
  static net::ItemGroupType ConvertRewardObjectToItemGroupType(data::RewardObject type);
  // The card part; -1 for a sub type that takes no cards.
  static int32_t GetEquipmentSubTypeToTab(net::EquipmentSubType subType);

  // Catalogue assets.
  static Shared<data::VornActorItemObject> GetItemObject(const std::string& assetPath);
  // Calls back only when there is one.
  static void GetItemObjectAsync(const std::string& assetPath,
                                 std::function<void(Shared<data::VornActorItemObject>)> callback);
  static Shared<data::VornActorItemObject> GetCurrencyObj(int32_t currencyId);

  // Icons.
  static SpriteRef ErrorSprite();
  static SpriteRef LoadSprite(const std::string& path);
  static SpriteRef GetCurrencySprite(int32_t currencyId);
  static SpriteRef GetEquipmentSubTypeSprite(net::EquipmentSubType subType);
  static void GetItemSprite(const std::string& assetPath, OnSprite callback);
  static void GetItemSpriteAsync(const std::string& assetPath, OnSprite callback);
  static void GetItemSpriteByGender(const std::string& assetPath, net::CharacterGender gender,
                                    OnSprite callback);
  // The id is a currency's or an item's, by the ticket's type.
  static void GetTicketSprite(net::TicketType ticketType, int32_t currencyId, OnSprite callback);
  static std::string GetTicketName(net::TicketType ticketType, int32_t currencyId);
  // None, without a call, for a class or sub class that has no icon.
  static SpriteRef GetItemSubClassSpriteByClassId(int32_t classId, int32_t subClassId,
                                                  OnSprite callback = nullptr);
  static SpriteRef GetItemSubClassSpriteByEquipmentId(int32_t equipmentId,
                                                      OnSprite callback = nullptr);

  // Frames, from the item's own rarity catalogue or else the common one.
  static SpriteRef GetItemRaritySprite(net::ItemRarity rarity);
  static void GetItemRaritySprite(const std::string& assetPath, OnSprite callback,
                                  net::ItemRarity rarity);
  static void GetItemLargeRaritySprite(const std::string& assetPath, OnSprite callback,
                                       net::ItemRarity rarity);
  static void GetItemRarityQuickSlotSprite(const std::string& assetPath, OnSprite callback,
                                           net::ItemRarity rarity);
  static void GetCardDetailRaritySprite(const std::string& assetPath, OnSprite callback,
                                        net::ItemRarity rarity);
  static void GetCardRaritySprite(const std::string& assetPath, OnSprite callback,
                                  net::ItemRarity rarity);
  static void GetCardPartSprite(const std::string& assetPath, OnSprite callback,
                                net::EquipmentSubType equipmentSubType);

  // The art of a rank tier; none where its asset is missing.
  static SpriteRef GetRankIcon(const std::string& assetPath);
  static SpriteRef GetLeaderboardSprite(const std::string& assetPath);
  static SpriteRef GetRankMiniIcon(const std::string& assetPath);
  static SpriteRef GetRankedLevel(const std::string& assetPath);
  static engine::Ref<engine::Object> GetRankedEffect(const std::string& assetPath);
};

}  // namespace battle
