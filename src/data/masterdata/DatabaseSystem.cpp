#include "data/masterdata/DatabaseSystem.h"

#include <filesystem>
#include <stdexcept>

#include "data/masterdata/Decrypt.h"
#include "data/tables/ItemTables.h"
#include "engine/content/Json.h"
#include "engine/core/Application.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"
#include "engine/device/Files.h"
#include "engine/http/HttpRequest.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Base64.h"
#include "engine/text/Format.h"
#include "framework/core/ZarnFrameWorkStatic.h"
#include "net/protocol/inventory/InventoryRules.h"

namespace data {

REGISTER_CLASS(DatabaseConfig, "Zarn.Core.Database.DatabaseConfig");
REGISTER_CLASS(DatabaseSystem, "Zarn.Core.Database.DatabaseSystem");

namespace {

constexpr int SilentSeconds = 30;

std::string Join(std::string left, const std::string& right) {
  if (!left.ends_with('/')) left += '/';
  return left + right;
}

// Runs on a worker thread, because tables are large and decryption is slow.
void ReadText(const engine::ValueType& type, void* value, std::string_view text,
              const std::string& publicKey,
              std::function<void(const engine::JsonMisfit&)> onMisfit = nullptr) {
  std::string decrypted;
  if (!publicKey.empty()) text = decrypted = Decrypt(text, publicKey);
  if (!engine::ReadJson(text, type, value,
                        {.KeepsDefaults = true, .OnMisfit = std::move(onMisfit)})) {
    throw std::runtime_error("master data that is no JSON");
  }
}

// A table that is newer than the program may have further columns. Each is logged once.
void LogMisfits(const std::string& table, const RowList& rows,
                const std::vector<engine::JsonMisfit>& misfits) {
  std::set<std::string> columns;
  for (const engine::JsonMisfit& misfit : misfits) {
    if (misfit.Kind.empty() && !columns.insert(misfit.Column).second) continue;
    engine::LogWarning(engine::Format("the table {0}, row {1}: {2}", table, (*rows)[misfit.Row]->Id,
                                      misfit.Describe()));
  }
}

engine::Task<DatabaseSystem::Versions> ReadVersions(std::string text, std::string publicKey) {
  return engine::StartTask([text = std::move(text), publicKey = std::move(publicKey)] {
    DatabaseSystem::Versions versions;
    ReadText(engine::TypeOf<DatabaseSystem::Versions>(), &versions, text, publicKey);
    if (!versions) throw std::runtime_error("a version file that lists no tables");
    return versions;
  });
}

std::shared_ptr<engine::HttpRequest> Get(const std::string& address) {
  return engine::HttpRequest::Send({.Address = address, .SilentSeconds = SilentSeconds});
}

// Encrypted answers are stored as Base64, in the cache too.
std::string TextOf(const engine::HttpRequest& request, bool isEncrypted) {
  return isEncrypted ? engine::EncodeBase64(request.Bytes()) : request.Text();
}

std::string TableName(const std::type_info& row) {
  const engine::Class* known = engine::Class::Of(row);
  if (known == nullptr) throw std::logic_error("the class of a table's rows is not registered");
  return std::string(known->ShortName());
}

// None if the versions are not loaded, or if the table is missing.
const std::string* FindVersion(const DatabaseSystem::Versions& versions, const std::string& table) {
  return versions ? versions.Find(table) : nullptr;
}

std::string ModeFolder(const std::string& folder) {
  return Join(folder, engine::EnumText(framework::ZarnFrameWorkStatic::Current().ModeBuild));
}

std::string TableFile(const std::string& folder, const std::string& table,
                      const std::string& lang) {
  return Join(Join(ModeFolder(folder), lang), table + ".txt");
}

void RemoveOtherLanguages(const std::string& folder, const std::string& table,
                          const std::string& lang) {
  std::error_code error;
  for (const auto& entry : std::filesystem::directory_iterator(ModeFolder(folder), error)) {
    const std::filesystem::path copy = entry.path() / (table + ".txt");
    if (entry.path().filename() != lang) std::filesystem::remove(copy, error);
  }
}

}  // namespace

void DatabaseSystem::Init(engine::Shared<framework::ZarnBaseConfig> config) {
  ZarnBaseSystem::Init(config);
  m_SystemName = "DatabaseSystem";
  m_Config = config.As<DatabaseConfig>();
  if (m_Config) UpdateConfigData();

  using Kind = net::InventoryRules::EquipmentKind;
  net::InventoryRules::Current().FindEquipment = [self = engine::Ref(this)](int32_t itemId) {
    const auto row = self->GetMasterData<Equipment>(itemId);
    return row->Id != 0 ? std::optional(Kind{row->Type, row->SubType}) : std::nullopt;
  };
}

void DatabaseSystem::UpdateConfigData() {
  UpdateConfigData(m_Config->Url);
}

void DatabaseSystem::UpdateConfigData(const std::string& url) {
  m_BaseUrl = url;
  m_IsForceLoadData = m_Config->IsForceLoadData;
}

DatabaseSystem::Rows DatabaseSystem::GetMasterDataDict(const std::type_info& type) const {
  const auto table = m_MasterDataDict.find(type);
  return table != m_MasterDataDict.end() ? table->second : nullptr;
}

engine::Routine DatabaseSystem::LoadLocalVersionFile() {
  const std::string file = Join(ModeFolder(CacheFolder()), m_Config->VersionFileName);
  LocalVersionDict = Versions::New();
  const std::optional<std::string> text = engine::ReadWholeFile(file);
  if (!text) co_return;
  const engine::Task<Versions> versions = ReadVersions(*text, {});
  co_await versions;
  engine::Guard([&] { LocalVersionDict = versions->Result(); });
}

engine::Routine DatabaseSystem::LoadServerVersionFile() {
  const std::string address = Join(m_BaseUrl, m_Config->VersionFileName);
  const std::shared_ptr<engine::HttpRequest> request = Get(address);
  co_await request;
  if (request->HasFailed()) {
    // The server may tell what is wrong with the tables.
    engine::LogMessage(request->Error() + " " + address + " " + request->Text().substr(0, 2000));
    co_return;
  }
  const std::string publicKey = PublicKey();
  const engine::Task<Versions> versions =
      ReadVersions(TextOf(*request, !publicKey.empty()), publicKey);
  co_await versions;
  engine::Guard([&] { ServerVersionDict = versions->Result(); });
}

std::set<std::string> DatabaseSystem::GetOutdatedMetadata() const {
  std::set<std::string> outdated;
  if (!ServerVersionDict) return outdated;
  for (const auto& [table, version] : ServerVersionDict) {
    if (!IsUpToDate(table)) outdated.insert(table);
  }
  return outdated;
}

bool DatabaseSystem::IsUpToDate(const std::string& table) const {
  const std::string* local = FindVersion(LocalVersionDict, table);
  const std::string* server = FindVersion(ServerVersionDict, table);
  return local != nullptr && server != nullptr && *local == *server;
}

engine::Routine DatabaseSystem::ReadTable(const engine::ValueType& rowList, std::string lang) {
  const std::string table = TableName(*rowList.Type);
  const auto isStored = std::make_shared<bool>(false);
  if (!m_IsForceLoadData && IsUpToDate(table)) {
    const std::optional<std::string> cached =
        engine::ReadWholeFile(TableFile(CacheFolder(), table, lang));
    if (cached) {
      co_await StoreTable(rowList, *cached, isStored);
      if (*isStored) co_return;
      DropFromCache(table, lang);
    }
  }

  struct Answer {
    std::string Text;
    std::string Language;
  };
  const auto answer = std::make_shared<Answer>();
  co_await LoadJsonFromServer(table, {}, lang,
                              [answer](const std::string& text, const std::string& language) {
                                *answer = {text, language};
                              });
  // Only valid text is written to the cache, because a copy with the right version is never
  // downloaded again.
  if (!answer->Text.empty()) co_await StoreTable(rowList, answer->Text, isStored);
  if (*isStored) {
    co_await WriteToCache(CacheFolder(), table, answer->Language, answer->Text);
  } else {
    m_MasterDataDict.erase(*rowList.Type);
    engine::LogError("the table " + table + " cannot be loaded");
  }
}

engine::Routine DatabaseSystem::StoreTable(const engine::ValueType& rowList, std::string text,
                                           std::shared_ptr<bool> isStored) {
  const engine::Task<Rows> table =
      engine::StartTask([&rowList, text = std::move(text), publicKey = PublicKey()] {
        RowList list;
        std::vector<engine::JsonMisfit> misfits;
        ReadText(rowList, &list, text, publicKey,
                 [&](const engine::JsonMisfit& misfit) { misfits.push_back(misfit); });
        if (!list) throw std::runtime_error("a table that is no list of rows");
        LogMisfits(TableName(*rowList.Type), list, misfits);
        Rows rows = Rows::New();
        for (const engine::Shared<ZarnDataModel>& row : *list) rows.Set(row->Id, row);
        return rows;
      });
  co_await table;
  const bool isRead =
      engine::Guard([&] { m_MasterDataDict[*rowList.Type] = std::move(table->Result()); });
  if (isStored) *isStored = isRead;
}

engine::Routine DatabaseSystem::ReadRecord(const engine::ValueType& type,
                                           std::shared_ptr<void> record, std::string text,
                                           std::function<void()> whenRead) {
  const engine::Task<bool> reading =
      engine::StartTask([&type, record, text = std::move(text), publicKey = PublicKey()] {
        ReadText(type, record.get(), text, publicKey);
        return true;
      });
  co_await reading;
  if (engine::Guard([&] { reading->Result(); })) whenRead();
}

engine::Routine DatabaseSystem::LoadJsonFromServer(std::string fileName, std::string filePath,
                                                   std::string lang, TextCallback callback) {
  const std::string* version = FindVersion(ServerVersionDict, fileName);
  if (version == nullptr) {
    engine::LogError("the server has no table " + fileName);
    co_return;
  }
  std::string folder = Join(m_BaseUrl, *version);
  if (!lang.empty()) folder = Join(folder, lang);
  co_await LoadJsonFromServerUri(Join(folder, fileName + ".json"), fileName, filePath, lang,
                                 callback);
}

engine::Routine DatabaseSystem::LoadJsonFromServerUri(std::string uri, std::string fileName,
                                                      std::string filePath, std::string lang,
                                                      TextCallback callback) {
  const std::shared_ptr<engine::HttpRequest> request = Get(uri);
  co_await request;
  if (request->HasFailed()) {
    engine::LogMessage(request->Error() + " " + uri);
    if (lang == "th") co_await LoadJsonFromServer(fileName, filePath, "en", callback);
    if (lang == "en") co_await LoadJsonFromServer(fileName, filePath, "", callback);
    co_return;
  }
  const std::string text = TextOf(*request, !PublicKey().empty());
  // A table without a language counts as the English one.
  if (lang.empty()) lang = "en";
  if (!filePath.empty()) co_await WriteToCache(filePath, fileName, lang, text);
  if (callback) callback(text, lang);
}

std::string DatabaseSystem::PublicKey() const {
  return m_Config && m_Config->PublicKey ? m_Config->PublicKey->Text : std::string();
}

std::string DatabaseSystem::CacheFolder() const {
  return Join(engine::Application::Current().PersistentFolder(), m_Config->LocalPath);
}

engine::Routine DatabaseSystem::WriteToCache(std::string folder, std::string table,
                                             std::string lang, std::string text) {
  const std::string* found = FindVersion(ServerVersionDict, table);
  // Without a version, nobody could tell when the copy is outdated.
  if (found == nullptr) co_return;
  const std::string version = *found;
  const std::string file = TableFile(folder, table, lang);
  ++m_Writes;
  const engine::Task<bool> writing =
      engine::StartTask([=] { return engine::ReplaceFile(file, text); });
  co_await writing;
  --m_Writes;
  if (writing->Result()) {
    // The version is the same for all languages.
    if (!IsUpToDate(table)) RemoveOtherLanguages(folder, table, lang);
    if (!LocalVersionDict) LocalVersionDict = Versions::New();
    LocalVersionDict.Set(table, version);
  } else {
    engine::LogWarning("the table " + table + " cannot be kept in " + file);
  }
  if (m_Writes == 0) SaveLocalVersions();
}

void DatabaseSystem::DropFromCache(const std::string& table, const std::string& lang) {
  std::error_code error;
  std::filesystem::remove(TableFile(CacheFolder(), table, lang), error);
  LocalVersionDict.Remove(table);
  SaveLocalVersions();
}

void DatabaseSystem::SaveLocalVersions() const {
  const std::string file = Join(ModeFolder(CacheFolder()), m_Config->VersionFileName);
  if (!engine::ReplaceFile(file, engine::WriteJson(LocalVersionDict))) {
    engine::LogWarning("the versions of the master data cannot be kept in " + file);
  }
}

}  // namespace data
