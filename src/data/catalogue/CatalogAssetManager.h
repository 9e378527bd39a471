#pragma once

#include <functional>
#include <string>

#include "data/masterdata/DatabaseSystem.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"

namespace data {

// Finds the asset that shows what a table row describes. Each asset is loaded once and then kept:
//   CatalogAssetManager::Get<CharacterMonster, VornActorMonsterObject>(monsterId)
// Returns none if the row or the asset is missing. A missing asset may arrive with a patch.
class CatalogAssetManager {
 public:
  template <class TData, class TObject>
  static engine::Shared<TObject> Get(int32_t id) {
    return Load<TData, TObject>(id);
  }
  template <class TData, class TObject>
  static engine::Shared<TObject> Load(int32_t id) {
    const engine::Shared<TData> row = RowOf<TData>(id);
    if (!row) return nullptr;
    const std::string path = GetAssetPath(*row);
    engine::Shared<engine::Asset>& asset = Kept(path);
    if (!asset) asset = Loader()->template LoadAssetBundleAsset<TObject>(path, true);
    return asset.As<TObject>();
  }

  // The callback runs once, when the asset is loaded or known to be missing.
  template <class TData, class TObject>
  static engine::Routine GetAsync(int32_t id,
                                  std::function<void(engine::Shared<TObject>)> callback = {}) {
    return LoadAsync<TData, TObject>(id, std::move(callback));
  }
  template <class TData, class TObject>
  static engine::Routine LoadAsync(int32_t id,
                                   std::function<void(engine::Shared<TObject>)> callback = {}) {
    const engine::Shared<TData> row = RowOf<TData>(id);
    if (!row) {
      if (callback) callback(nullptr);
      co_return;
    }
    co_await LoadAsync<TObject>(row, std::move(callback));
  }
  template <class TObject>
  static engine::Routine LoadAsync(engine::Shared<ZarnDataModel> row,
                                   std::function<void(engine::Shared<TObject>)> callback = {}) {
    const std::string path = GetAssetPath(*row);
    if (!Kept(path)) {
      co_await Loader()->template LoadAssetBundleAssetAsync<TObject>(
          path, true, [path](engine::Shared<TObject> asset) { Kept(path) = asset; });
    }
    if (callback) callback(Kept(path).As<TObject>());
  }

  // The path for a monster or a piece of equipment; empty for other rows.
  static std::string GetAssetPath(const ZarnDataModel& data);

 private:
  template <class TData>
  static engine::Shared<TData> RowOf(int32_t id) {
    const auto database = framework::ZarnFramework::GetSystem<DatabaseSystem>();
    const engine::Shared<TData> row = database ? database->GetMasterData<TData>(id) : nullptr;
    return row && row->Id != 0 ? row : nullptr;
  }
  static engine::Ref<framework::ZarnBaseResourceAccess> Loader();
  // The asset with this path, or none until it was found.
  static engine::Shared<engine::Asset>& Kept(const std::string& path);
};

}  // namespace data
