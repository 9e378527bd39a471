#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Enum.h"
#include "framework/core/ZarnBaseSystem.h"

namespace framework {

// These are bit flags. All stands for everything that is worn on the body.
ENUM(UserItemType, int32_t, TopWear = 1, MiddleWear = 2, LowerWear = 4, Costume = 8, Special = 16,
     Card = 32, All = 456142432);
ENUM(ItemRarity, int32_t, Standard = 1, Epic = 2, Legendary = 4, Ultimate = 8);
ENUM(GenderItemWearable, int32_t, Male = 1, Female = 2, Both = 4);
ENUM(ItemSortType, int32_t, Name, Type, Rarity, Order);

class ZarnBaseUserItemAsset : public engine::Asset {
 public:
  engine::Shared<engine::Sprite> Icon;
  engine::Shared<engine::Sprite> MiniIcon;
  engine::Ref<engine::Object> Template;
  FIELDS(Icon, MiniIcon, Template)
};

struct CacheUserItemData {
  int32_t ItemId = 0;
  bool IsLock = false;
  bool IsUse = false;
  bool IsSelected = false;
  std::string Name;
  std::string Date;
  engine::Shared<ZarnBaseUserItemAsset> BaseUserItem;
  ItemRarity Rarity = ItemRarity(0);
  UserItemType Type = UserItemType(0);
  GenderItemWearable WearableGender = GenderItemWearable(0);
};

struct CacheUserItemFilterFormat {
  UserItemType ItemType = UserItemType::All;
  ItemSortType SortType = ItemSortType::Name;
  bool IsReverse = false;
};

// The player's items, and copies of those that a list shows, filtered and sorted.
class ZarnInventoryMemoryCache {
 public:
  int32_t MaxItemInventory = 150;
  std::vector<CacheUserItemData> CacheUserItemStorageList;
  std::vector<CacheUserItemData> CurrentUserItemListView;
  UserItemType DisplayUserItemType = UserItemType(0);

  void SetListView(const CacheUserItemFilterFormat& format);
  // Sorts the list view and reverses it if asked. An unknown sort order changes nothing.
  void SortListView(const CacheUserItemFilterFormat& format);
  CacheUserItemData GetCurrentUserItemByIndex(int index) const;
};

class ZarnInventorySystem : public ZarnBaseSystem {
 public:
  void OnCreate() override { m_SystemName = "ZarnInventorySystem"; }
  void Init(engine::Shared<ZarnBaseConfig> config) override;
  void Shutdown() override;
  // Returns null before the service has started and after it has shut down.
  ZarnInventoryMemoryCache* MemoryCache() { return m_MemoryCache ? &*m_MemoryCache : nullptr; }

 private:
  std::optional<ZarnInventoryMemoryCache> m_MemoryCache;
};

// A service that starts and shuts down with the others but has no behaviour.
class ZarnQuestSystem : public ZarnBaseSystem {
 public:
  void Init(engine::Shared<ZarnBaseConfig> config) override {
    ZarnBaseSystem::Init(config);
    m_SystemName = "QuestSystem";
  }
};

}  // namespace framework
