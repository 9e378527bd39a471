#pragma once

#include <functional>
#include <set>
#include <string>
#include <typeindex>
#include <unordered_map>

#include "data/masterdata/RowList.h"
#include "engine/content/TextAsset.h"
#include "engine/reflect/Dict.h"
#include "framework/core/ZarnBaseSystem.h"

namespace data {

class DatabaseConfig : public framework::ZarnBaseConfig {
 public:
  bool IsForceLoadData = false;  // downloads every table, even if the cache has it
  std::string LocalPath;         // folder of the cache, below the persistent folder
  std::string VersionFileName;   // the same on the server and in the cache
  // The public key as PEM text. If it is set, all files on the server must be encrypted with the
  // private key.
  engine::Shared<engine::TextAsset> PublicKey;
  std::string Url;
  FIELDS(BASE(ZarnBaseConfig), IsForceLoadData, LocalPath, VersionFileName, PublicKey, Url)
};

// The game's design tables. They are published by version and language, and kept in a local cache.
// A table has the short name of its row class. Everybody gets the same rows, so copy a row before
// you change it.
class DatabaseSystem : public framework::ZarnBaseSystem {
 public:
  using Rows = engine::Dict<int32_t, engine::Shared<ZarnDataModel>>;
  using Versions = engine::Dict<std::string, std::string>;
  // Gets the text of a table and its language.
  using TextCallback = std::function<void(const std::string& text, const std::string& lang)>;

  // The stored row, or a new one with Id 0 if there is none.
  template <class T>
  engine::Shared<T> GetMasterData(int32_t index) const;
  // A new dictionary with all rows in the table's order. None while the table is not loaded.
  template <class T>
  engine::Dict<int32_t, engine::Shared<T>> GetMasterDataDict() const;
  // Calls the function for every row in the table's order, without creating a new dictionary. Does
  // nothing while the table is not loaded.
  template <class T, class Each>
  void ForEachRow(Each each) const;
  // The stored table.
  Rows GetMasterDataDict(const std::type_info& type) const;
  template <class T>
  bool IsDataReady() const {
    return m_MasterDataDict.contains(typeid(T));
  }

  void Init(engine::Shared<framework::ZarnBaseConfig> config) override;
  void UpdateConfigData();
  void UpdateConfigData(const std::string& url);
  bool IsForceLoadData() const { return m_IsForceLoadData; }

  // Call both before loading the first table.
  engine::Routine LoadLocalVersionFile();
  engine::Routine LoadServerVersionFile();
  // The tables on the server whose cached copy is missing or has another version.
  std::set<std::string> GetOutdatedMetadata() const;

  // Reads the table from the cache or else from the server. A failure is only logged, and removes
  // the rows that were loaded before, which may be in another language. Call IsDataReady
  // afterwards.
  template <class T>
  engine::Routine ReadMasterData(std::string lang) {
    return ReadTable(RowListType<T>(), std::move(lang));
  }
  template <class T>
  engine::Routine ReadMasterDataFromString(std::string jsonDataString) {
    return StoreTable(RowListType<T>(), std::move(jsonDataString), nullptr);
  }
  // Reads one record of a registered class. The callback is not called if the text is invalid.
  template <class T>
  engine::Routine DeserializeObject(std::string jsonDataString, std::function<void(T&)> callback) {
    auto record = std::make_shared<T>();
    return ReadRecord(RecordType<T>(), record, std::move(jsonDataString),
                      [record, callback = std::move(callback)] { callback(*record); });
  }

  // If the table does not exist in Thai, the English one is requested, and then the one without a
  // language. If filePath is set, the text is stored below it.
  engine::Routine LoadJsonFromServer(std::string fileName, std::string filePath,
                                     std::string lang = {}, TextCallback callback = nullptr);
  engine::Routine LoadJsonFromServerUri(std::string uri, std::string fileName, std::string filePath,
                                        std::string lang = {}, TextCallback callback = nullptr);

  // Versions by table name. None until loaded.
  Versions LocalVersionDict;
  Versions ServerVersionDict;

 private:
  engine::Routine ReadTable(const engine::ValueType& rowList, std::string lang);
  engine::Routine StoreTable(const engine::ValueType& rowList, std::string text,
                             std::shared_ptr<bool> isStored);
  engine::Routine ReadRecord(const engine::ValueType& type, std::shared_ptr<void> record,
                             std::string text, std::function<void()> whenRead);

  std::string PublicKey() const;
  std::string CacheFolder() const;
  bool IsUpToDate(const std::string& table) const;
  engine::Routine WriteToCache(std::string folder, std::string table, std::string lang,
                               std::string text);
  void DropFromCache(const std::string& table, const std::string& lang);
  void SaveLocalVersions() const;

  std::string m_BaseUrl;
  bool m_IsForceLoadData = false;
  int m_Writes = 0;  // unfinished writes to the cache
  engine::Shared<DatabaseConfig> m_Config;
  std::unordered_map<std::type_index, Rows> m_MasterDataDict;
};

template <class T>
engine::Shared<T> DatabaseSystem::GetMasterData(int32_t index) const {
  const auto table = m_MasterDataDict.find(typeid(T));
  if (table != m_MasterDataDict.end()) {
    if (const auto* row = table->second.Find(index)) {
      return std::static_pointer_cast<T>(row->Pointer());
    }
  }
  return engine::New<T>();
}

template <class T>
engine::Dict<int32_t, engine::Shared<T>> DatabaseSystem::GetMasterDataDict() const {
  if (!IsDataReady<T>()) return nullptr;
  auto copy = engine::Dict<int32_t, engine::Shared<T>>::New();
  ForEachRow<T>([&](const engine::Shared<T>& row) { copy.Add(row->Id, row); });
  return copy;
}

template <class T, class Each>
void DatabaseSystem::ForEachRow(Each each) const {
  const auto table = m_MasterDataDict.find(typeid(T));
  if (table == m_MasterDataDict.end()) return;
  for (const auto& [id, row] : table->second) {
    each(engine::Shared<T>(std::static_pointer_cast<T>(row.Pointer())));
  }
}

}  // namespace data
