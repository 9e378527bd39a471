#include "data/catalogue/CatalogAssetManager.h"

#include <map>
#include <typeindex>
#include <utility>

#include "data/tables/CharacterTables.h"
#include "data/tables/ItemTables.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace data {
namespace {

struct Catalogue {
  std::map<std::pair<std::type_index, int32_t>, engine::Shared<engine::Asset>> Assets;
};

}  // namespace

std::string CatalogAssetManager::GetAssetPath(const ZarnDataModel& data) {
  if (const auto* monster = dynamic_cast<const CharacterMonster*>(&data)) return monster->AssetPath;
  if (const auto* equipment = dynamic_cast<const Equipment*>(&data)) return equipment->AssetPath;
  if (const auto* color = dynamic_cast<const ObjectColor*>(&data)) return color->AssetPath;
  return "";
}

void CatalogAssetManager::ForgetMissing() {
  std::erase_if(engine::Local<Catalogue>().Assets, [](const auto& entry) { return !entry.second; });
}

engine::Ref<framework::ZarnBaseResourceAccess> CatalogAssetManager::Loader() {
  return framework::ZarnFramework::GetSystem<framework::ZarnResourceSystem>()->Loader();
}

const engine::Shared<engine::Asset>* CatalogAssetManager::Find(const std::type_info& type,
                                                               int32_t id) {
  const auto& assets = engine::Local<Catalogue>().Assets;
  const auto found = assets.find({type, id});
  return found == assets.end() ? nullptr : &found->second;
}

void CatalogAssetManager::Keep(const std::type_info& type, int32_t id,
                               engine::Shared<engine::Asset> asset) {
  engine::Local<Catalogue>().Assets[{type, id}] = std::move(asset);
}

}  // namespace data
