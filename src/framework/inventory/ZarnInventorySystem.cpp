/*
 * Filters and sorts copies of the player's items for display. SetListView picks items from the
 * storage list by their type flags and hands the result to SortListView, which can also reorder an
 * existing view. The cache exists only between Init and Shutdown, which discards it with its
 * items.
 */
#include "framework/inventory/ZarnInventorySystem.h"

#include <algorithm>

#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"

namespace framework {

REGISTER_CLASS(ZarnBaseUserItemAsset, "Zarn.Core.Inventory.ZarnBaseUserItemAsset");
REGISTER_CLASS(ZarnInventorySystem, "Zarn.Core.Inventory.ZarnInventorySystem");
REGISTER_CLASS(ZarnQuestSystem, "Zarn.Core.Quest.ZarnQuestSystem");

namespace {

using Item = CacheUserItemData;

template <class T>
int Compare(T a, T b) {
  return a < b ? -1 : b < a;
}

// The second key decides only when the first one ties: two Epic items sorted by rarity give 0, so
// their names are compared. Order has no second key.
int CompareBy(ItemSortType type, const Item& a, const Item& b) {
  const int byName = engine::CompareNames(a.Name, b.Name);
  const int byRarity = Compare(a.Rarity, b.Rarity);
  int first = 0, second = byName;
  switch (type) {
    case ItemSortType::Name:
      first = byName, second = byRarity;
      break;
    case ItemSortType::Type:
      first = Compare(a.Type, b.Type);
      break;
    case ItemSortType::Rarity:
      first = byRarity;
      break;
    case ItemSortType::Order:
      first = engine::CompareNames(a.Date, b.Date), second = 0;
      break;
  }
  return first != 0 ? first : second;
}

}  // namespace

void ZarnInventoryMemoryCache::SetListView(const CacheUserItemFilterFormat& format) {
  constexpr int32_t worn = int32_t(UserItemType::TopWear) | int32_t(UserItemType::MiddleWear) |
                           int32_t(UserItemType::LowerWear);
  // All is not used as a mask itself. It becomes 1 | 2 | 4 = 7, so LowerWear passes (4 & 7 = 4)
  // and Costume does not (8 & 7 = 0).
  const int32_t wanted = format.ItemType == UserItemType::All ? worn : int32_t(format.ItemType);
  CurrentUserItemListView.clear();
  for (const Item& item : CacheUserItemStorageList) {
    if (int32_t(item.Type) & wanted) CurrentUserItemListView.push_back(item);
  }
  SortListView(format);
}

void ZarnInventoryMemoryCache::SortListView(const CacheUserItemFilterFormat& format) {
  if (!EnumTableOf(format.SortType).NameOf(int64_t(format.SortType))) return;
  auto& view = CurrentUserItemListView;
  std::stable_sort(view.begin(), view.end(), [&](const Item& a, const Item& b) {
    return CompareBy(format.SortType, a, b) < 0;
  });
  // This also reverses items that compare as equal, which the stable sort had left in their
  // previous order.
  if (format.IsReverse) std::reverse(view.begin(), view.end());
}

Item ZarnInventoryMemoryCache::GetCurrentUserItemByIndex(int index) const {
  // A negative index turns into a huge unsigned one, so at() throws for it as it does past the
  // end.
  return CurrentUserItemListView.at(std::size_t(index));
}

void ZarnInventorySystem::Init(engine::Shared<ZarnBaseConfig>) {
  m_MemoryCache.emplace();
  m_IsInit = true;
}

void ZarnInventorySystem::Shutdown() {
  m_IsInit = false;
  m_MemoryCache.reset();
}

}  // namespace framework
