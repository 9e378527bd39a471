#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/animation/AnimatorController.h"
#include "engine/content/Asset.h"
#include "engine/core/Object.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Enum.h"
#include "engine/reflect/Fields.h"

namespace framework {

// These are bit flags, so that a filter can hold several.
ENUM(ClassType, int32_t, Fighter = 1, Ranger = 2, Mage = 4, Healer = 8, Trader = 16, Rogue = 32);
ENUM(Rarity, int32_t, N = 1, R = 2, SR = 4, SSR = 8);
ENUM(RaceType, int32_t, MainClass = 1, Beast = 2, Plant = 4, Insect = 8, Fish = 16, Slime = 32,
     Ghost = 64, Demon = 128, Spirit = 256, Dragon = 512, Golem = 1024);
ENUM(SortCharacterType, int32_t, Rarity = 1, ClassType, RaceType, Name, MaxHP, PAtk, MAtk, Flee,
     CritRate, CritDmg, SkillRange, HandSize);
ENUM(FilterType, int32_t, ClassType, Rarity, RaceType);

// The pictures for one kind of character.
class BaseCharacterTumbetAsset : public engine::Asset {
 public:
  engine::Shared<engine::Sprite> Icon;
  engine::Shared<engine::Sprite> MiniIcon;
  engine::Ref<engine::Object> Template;
  engine::Shared<engine::AnimatorController> AnimatorCommunity;
  engine::Shared<engine::AnimatorController> AnimatorBattle;
  FIELDS(Icon, MiniIcon, Template, AnimatorCommunity, AnimatorBattle)
};

// One character that the player owns.
struct CacheTumbetCharacterData {
  int32_t CharacterId = 0;
  int32_t UserCharacterId = 0;  // Identifies the user's own character.
  bool IsLock = false;
  bool IsUse = false;
  bool IsSelected = false;
  engine::Shared<BaseCharacterTumbetAsset> BaseCharacter;
  int32_t Level = 0;
  std::string Name;
  int32_t FromId = 0;
  int32_t GroupId = 0;
  framework::ClassType ClassType = framework::ClassType(0);
  framework::Rarity Rarity = framework::Rarity(0);
  framework::RaceType RaceType = framework::RaceType(0);
  int32_t MaxHP = 0, PAtk = 0, MAtk = 0, Flee = 0;
  int32_t CritRate = 0, CritDmg = 0, SkillRange = 0, HandSize = 0;
};

// The filter and sort order of a character list. Each filter is a bit mask; 0 matches everything.
struct CacheCharacterFilterFormat {
  SortCharacterType SortType = SortCharacterType::Rarity;
  int32_t ClasstypeResult = 0;
  int32_t RarityResult = 0;
  int32_t RaceTypeResult = 0;
  bool IsReverse = false;
};

// The player's characters, and those of them that a list shows, filtered and sorted.
class ZarnActorMemoryCache {
 public:
  using CharacterRef = std::shared_ptr<CacheTumbetCharacterData>;
  std::vector<CharacterRef> CacheTumbetStorageList;
  std::vector<CharacterRef> CurrentCharacterListView;

  void SetListView(const CacheCharacterFilterFormat& format);
  // Sorts by the chosen value, then by rarity and name.
  void SortListView(const CacheCharacterFilterFormat& format);
  void SetCellSelected(int32_t userCharacterId, bool isSelected);
  const CharacterRef& GetCurrentCharacterByIndex(int index) const;
  // Removes characters. The list view shows this after the next SetListView.
  void ExtractCharacter(const std::vector<int32_t>& userCharacterIds);
  static bool CheckFilter(const CacheTumbetCharacterData& character,
                          const CacheCharacterFilterFormat& format);
};

}  // namespace framework
