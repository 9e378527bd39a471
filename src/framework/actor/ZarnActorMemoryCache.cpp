/*
 * Filters the stored characters into a list view and sorts it. SetListView rebuilds the view from
 * the storage list and then calls SortListView, which can also be used alone to reorder the
 * present view. Both lists share the same character objects, so a change to a character shows in
 * both.
 */
#include "framework/actor/ZarnActorMemoryCache.h"

#include <algorithm>

#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"

namespace framework {

REGISTER_CLASS(BaseCharacterTumbetAsset, "Zarn.Core.Actor.BaseCharacterTumbetAsset");

namespace {

using Character = CacheTumbetCharacterData;

template <class T>
int Compare(T a, T b) {
  // Gives -1, 0 or 1: 3 and 5 give -1, 5 and 3 give 1 because true converts to 1, and equal values
  // give 0.
  return a < b ? -1 : b < a;
}

int CompareBy(SortCharacterType type, const Character& a, const Character& b) {
  switch (type) {
    case SortCharacterType::Rarity:
      return 0;  // The caller breaks ties by rarity anyway.
    case SortCharacterType::ClassType:
      return Compare(a.ClassType, b.ClassType);
    case SortCharacterType::RaceType:
      return Compare(a.RaceType, b.RaceType);
    case SortCharacterType::Name:
      return engine::CompareNames(a.Name, b.Name);
    case SortCharacterType::MaxHP:
      return Compare(a.MaxHP, b.MaxHP);
    case SortCharacterType::PAtk:
      return Compare(a.PAtk, b.PAtk);
    case SortCharacterType::MAtk:
      return Compare(a.MAtk, b.MAtk);
    case SortCharacterType::Flee:
      return Compare(a.Flee, b.Flee);
    case SortCharacterType::CritRate:
      return Compare(a.CritRate, b.CritRate);
    case SortCharacterType::CritDmg:
      return Compare(a.CritDmg, b.CritDmg);
    case SortCharacterType::SkillRange:
      return Compare(a.SkillRange, b.SkillRange);
    case SortCharacterType::HandSize:
      return Compare(a.HandSize, b.HandSize);
  }
  return 0;
}

// A mask of 5 holds Fighter (1) and Mage (4): a Mage passes since 5 & 4 is 4, a Ranger (2) fails
// since 5 & 2 is 0. A character without flags passes just the empty mask.
bool Passes(int32_t mask, int32_t flags) {
  return mask == 0 || (mask & flags) != 0;
}

}  // namespace

bool ZarnActorMemoryCache::CheckFilter(const Character& character,
                                       const CacheCharacterFilterFormat& format) {
  // All three filters must match, while within one filter a single shared bit is enough.
  return Passes(format.ClasstypeResult, int32_t(character.ClassType)) &&
         Passes(format.RarityResult, int32_t(character.Rarity)) &&
         Passes(format.RaceTypeResult, int32_t(character.RaceType));
}

void ZarnActorMemoryCache::SetListView(const CacheCharacterFilterFormat& format) {
  CurrentCharacterListView.clear();
  for (const CharacterRef& character : CacheTumbetStorageList) {
    if (CheckFilter(*character, format)) CurrentCharacterListView.push_back(character);
  }
  SortListView(format);
}

void ZarnActorMemoryCache::SortListView(const CacheCharacterFilterFormat& format) {
  // A sort type without a name in the enum leaves the order as it is.
  if (!EnumTableOf(format.SortType).NameOf(int64_t(format.SortType))) return;
  const int direction = format.IsReverse ? -1 : 1;
  std::stable_sort(CurrentCharacterListView.begin(), CurrentCharacterListView.end(),
                   [&](const CharacterRef& a, const CharacterRef& b) {
                     int order = CompareBy(format.SortType, *a, *b);
                     if (order == 0) order = Compare(a->Rarity, b->Rarity);
                     if (order == 0) order = engine::CompareNames(a->Name, b->Name);
                     // The direction turns the tie-breakers round too. Full ties give 0 and so
                     // false both ways, as the sort requires; negating the result instead would
                     // put equal characters before each other. Stable sorting then keeps their
                     // present sequence.
                     return direction * order < 0;
                   });
}

void ZarnActorMemoryCache::SetCellSelected(int32_t userCharacterId, bool isSelected) {
  // The view may still hold characters that ExtractCharacter has taken out of storage, so both
  // lists are searched. Setting a shared character twice does no harm.
  for (const auto* list : {&CacheTumbetStorageList, &CurrentCharacterListView}) {
    for (const CharacterRef& character : *list) {
      if (character->UserCharacterId == userCharacterId) character->IsSelected = isSelected;
    }
  }
}

const ZarnActorMemoryCache::CharacterRef& ZarnActorMemoryCache::GetCurrentCharacterByIndex(
    int index) const {
  // An index outside the view throws std::out_of_range, also a negative one, which becomes a huge
  // unsigned number. The returned reference points into the view and does not outlive its next
  // rebuild.
  return CurrentCharacterListView.at(std::size_t(index));
}

void ZarnActorMemoryCache::ExtractCharacter(const std::vector<int32_t>& userCharacterIds) {
  for (int32_t id : userCharacterIds) {
    const auto found = std::find_if(
        CacheTumbetStorageList.begin(), CacheTumbetStorageList.end(),
        [id](const CharacterRef& character) { return character->UserCharacterId == id; });
    // Unknown ids are skipped, and each id removes the first match. The view's shared pointers
    // keep a removed character alive until the view is rebuilt.
    if (found != CacheTumbetStorageList.end()) CacheTumbetStorageList.erase(found);
  }
}

}  // namespace framework
