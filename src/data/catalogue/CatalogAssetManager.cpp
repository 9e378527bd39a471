/*
 * Finds the asset path of a table row and keeps assets by path.
 */
#include "data/catalogue/CatalogAssetManager.h"

#include <map>

#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace data {
namespace {

// A std::map leaves its entries in place when others are added, so references from Kept stay
// valid.
struct Catalogue {
  std::map<std::string, engine::Shared<engine::Asset>> ByPath;
};

}  // namespace

// Rows of other types give an empty path.
std::string CatalogAssetManager::GetAssetPath(const ZarnDataModel& data) {
  if (const auto* monster = dynamic_cast<const CharacterMonster*>(&data)) return monster->AssetPath;
  if (const auto* equipment = dynamic_cast<const Equipment*>(&data)) return equipment->AssetPath;
  if (const auto* color = dynamic_cast<const ObjectColor*>(&data)) return color->AssetPath;
  return "";
}

engine::Ref<framework::ZarnBaseResourceAccess> CatalogAssetManager::Loader() {
  return framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader();
}

// An unknown path gets an empty entry, which the caller can fill through the reference.
engine::Shared<engine::Asset>& CatalogAssetManager::Kept(const std::string& path) {
  return engine::Local<Catalogue>().ByPath[path];
}

}  // namespace data
