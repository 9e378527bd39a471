#pragma once

#include <functional>
#include <string>
#include <typeinfo>

#include "data/masterdata/DatabaseSystem.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"

namespace data {

// Finds the asset that shows what a table row describes. Each asset is loaded once and then kept:
//   CatalogAssetManager::Get<CharacterMonster, VornActorMonsterObject>(monsterId)
// Returns none if the row or the asset is missing. A missing asset may arrive with a patch; call
// ForgetMissing to have it searched for again.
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
    if (const engine::Shared<engine::Asset>* known = Find(typeid(TData), id)) {
      return known->As<TObject>();
    }
    engine::Shared<TObject> asset =
        Loader()->template LoadAssetBundleAsset<TObject>(GetAssetPath(*row), true);
    Keep(typeid(TData), id, asset);
    return asset;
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
    co_await LoadAsync<TObject>(typeid(TData), row, std::move(callback));
  }
  template <class TObject>
  static engine::Routine LoadAsync(const std::type_info& type, engine::Shared<ZarnDataModel> data,
                                   std::function<void(engine::Shared<TObject>)> callback = {}) {
    if (const engine::Shared<engine::Asset>* known = Find(type, data->Id)) {
      if (callback) callback(known->As<TObject>());
      co_return;
    }
    co_await Loader()->template LoadAssetBundleAssetAsync<TObject>(
        GetAssetPath(*data), true, [&type, data, callback](engine::Shared<TObject> asset) {
          Keep(type, data->Id, asset);
          if (callback) callback(asset);
        });
  }

  // The path for a monster or a piece of equipment; empty for other rows.
  static std::string GetAssetPath(const ZarnDataModel& data);
  static void ForgetMissing();

 private:
  template <class TData>
  static engine::Shared<TData> RowOf(int32_t id) {
    const auto database = framework::ZarnFramework::GetSystem<DatabaseSystem>();
    const engine::Shared<TData> row = database ? database->GetMasterData<TData>(id) : nullptr;
    return row && row->Id != 0 ? row : nullptr;
  }
  static engine::Ref<framework::ZarnBaseResourceAccess> Loader();
  // None if the asset was never searched for.
  static const engine::Shared<engine::Asset>* Find(const std::type_info& type, int32_t id);
  static void Keep(const std::type_info& type, int32_t id, engine::Shared<engine::Asset> asset);
};

}  // namespace data
