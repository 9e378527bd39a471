/*
 * Loads the classes once and then answers lookups by class id. The constructor makes one pass over
 * the class table and fills two maps, one with rows and one with loaded assets; the getters just
 * read them. A sub-class icon is reached through the asset of its parent class. The destructor
 * walks the rows again to unload the bundles by path.
 */
#include "ui/wardrobe/classroom/ClassCatalogue.h"

#include <algorithm>

#include "data/masterdata/Rows.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace ui {
namespace {

using engine::Shared;

engine::Ref<framework::ZarnResourceSystem> Resources() {
  return framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>();
}

template <class Map>
typename Map::mapped_type FindOrNone(const Map& map, int32_t key) {
  const auto found = map.find(key);
  return found == map.end() ? nullptr : found->second;
}

}  // namespace

ClassCatalogue::ClassCatalogue() {
  data::Tables().ForEachRow<data::CharacterClass>([this](const auto& row) {
    // Monsters get neither a row nor an asset here, so lookups for that id return none.
    if (row->Id == int32_t(net::ClassType::Monster)) return;
    // The row is stored before the asset is tried, so a class can have a row but no asset.
    m_CharacterClassDict[row->Id] = row;
    if (row->AssetPath.empty()) return;
    if (const auto asset =
            Resources()->Loader()->template LoadAssetBundleAsset<data::VornActorCharacterObject>(
                row->AssetPath, true)) {
      m_ClassObjectDict[row->Id] = asset;
    }
  });
}

ClassCatalogue::~ClassCatalogue() {
  // The resource system may already be gone when this object is destroyed.
  if (!Resources()) return;
  for (const auto& [classId, row] : m_CharacterClassDict) {
    if (!row->AssetPath.empty()) Resources()->UnloadAssetBundle(row->AssetPath);
  }
}

Shared<data::CharacterClass> ClassCatalogue::GetCharacterClassData(int32_t classId) const {
  return FindOrNone(m_CharacterClassDict, classId);
}

Shared<data::VornActorCharacterObject> ClassCatalogue::GetClassObject(int32_t classId) const {
  return FindOrNone(m_ClassObjectDict, classId);
}

Shared<engine::Sprite> ClassCatalogue::IconOf(const data::CharacterSubClass& subClass) const {
  const auto asset = GetClassObject(subClass.CharacterClassId);
  if (!asset) return nullptr;
  const auto icon = std::ranges::find(asset->SubClassIconList, subClass.SubClassNumber,
                                      &data::SubClassIcon::SubClassId);
  return icon == asset->SubClassIconList.end() ? nullptr : icon->SubClassSprite;
}

}  // namespace ui
