/*
 * Checks how the character and item caches turn their storage into the list that is shown. Each
 * test fills the storage list directly, calls SetListView with a format for filter, order and
 * direction, and joins the one-letter names of the result, so a whole order is compared as one
 * short string.
 */
#include <gtest/gtest.h>

#include "framework/actor/ZarnActorMemoryCache.h"
#include "framework/inventory/ZarnInventorySystem.h"

namespace framework {
namespace {

TEST(ListViewTest, CharactersAreFilteredByFlagsAndSortedWithTies) {
  ZarnActorMemoryCache cache;
  const auto add = [&](int32_t id, const char* name, int32_t classFlag, Rarity rarity, int hp) {
    auto character = std::make_shared<CacheTumbetCharacterData>();
    character->UserCharacterId = id;
    character->Name = name;
    character->ClassType = ClassType(classFlag);
    character->Rarity = rarity;
    character->MaxHP = hp;
    cache.CacheTumbetStorageList.push_back(character);
  };
  add(1, "b", 1, Rarity::R, 100);
  add(2, "a", 2, Rarity::R, 100);
  add(3, "c", 2, Rarity::N, 100);
  add(4, "d", 4, Rarity::N, 200);
  const auto show = [&](CacheCharacterFilterFormat format) {
    cache.SetListView(format);
    std::string names;
    for (const auto& character : cache.CurrentCharacterListView) names += character->Name;
    return names;
  };
  // b, a and c tie at 100 HP. The N character comes before the two R ones, and a comes before b
  // although b was stored first. Reversing turns the ties round as well.
  EXPECT_EQ(show({.SortType = SortCharacterType::MaxHP}), "cabd");
  EXPECT_EQ(show({.SortType = SortCharacterType::MaxHP, .IsReverse = true}), "dbac");
  // The filter is a set of bits: 3 admits the flags 1 and 2, so d with flag 4 drops out.
  EXPECT_EQ(show({.SortType = SortCharacterType::Name, .ClasstypeResult = 3}), "abc");
  // Takes a out of the storage; 99 matches nobody. The list shown still begins with a until
  // SetListView builds it again.
  cache.ExtractCharacter({2, 99});
  EXPECT_EQ(cache.GetCurrentCharacterByIndex(0)->Name, "a");
  EXPECT_EQ(show({.SortType = SortCharacterType::Name}), "bcd");
}

TEST(ListViewTest, ItemsAreReversedAsAWhole) {
  ZarnInventoryMemoryCache cache;
  const auto add = [&](const char* name, UserItemType type) {
    CacheUserItemData item;
    item.Name = name;
    item.Type = type;
    cache.CacheUserItemStorageList.push_back(item);
  };
  add("b", UserItemType::TopWear);
  add("a", UserItemType::TopWear);
  add("c", UserItemType::Costume);
  add("d", UserItemType::LowerWear);
  const auto show = [&](CacheUserItemFilterFormat format) {
    cache.SetListView(format);
    std::string names;
    for (const auto& item : cache.CurrentUserItemListView) names += item.Name;
    return names;
  };
  // Forwards the order is a, b, d, with the tie of a and b settled by name. The costume c is not
  // part of All.
  EXPECT_EQ(show({UserItemType::All, ItemSortType::Type, true}), "dba");
  EXPECT_EQ(show({UserItemType(40), ItemSortType::Name, false}), "c");
  // This sort value leaves the items in the order of the storage.
  EXPECT_EQ(show({UserItemType::All, ItemSortType(7), false}), "bad");
}

}  // namespace
}  // namespace framework
