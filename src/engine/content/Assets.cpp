#include "engine/content/Assets.h"

#include <algorithm>
#include <map>
#include <optional>
#include <typeindex>

#include "engine/content/ContentSource.h"
#include "engine/content/DataAsset.h"
#include "engine/content/TemplateReader.h"
#include "engine/core/Application.h"
#include "engine/core/Demangle.h"
#include "engine/core/Guard.h"
#include "engine/core/Log.h"
#include "engine/reflect/Class.h"
#include "engine/text/Strings.h"

namespace engine {
namespace {

// Filled before main and never changed after.
std::vector<AssetImporter>& Importers() {
  static std::vector<AssetImporter> importers;
  return importers;
}

bool NeedsDevice(const std::type_info& type) {
  for (const AssetImporter& importer : Importers()) {
    if (importer.NeedsDevice && DerivesFrom(*importer.Type, type)) return true;
  }
  return false;
}

struct LoadedTemplate {
  Ref<Object> Root;
  bool IsWhole = false;
};

struct Problem {
  std::string Text;  // empty: the log has it already
  bool IsTold = false;
};

struct FoundFile {
  const ContentSource* Source;
  std::string Name;
};

}  // namespace

struct Assets::Store {
  std::vector<std::unique_ptr<ContentSource>> Sources;
  // By the key of the path.
  std::multimap<std::string, std::shared_ptr<Asset>, std::less<>> Loaded;
  std::map<std::string, LoadedTemplate, std::less<>> Templates;
  std::map<std::pair<std::string, std::type_index>, Problem> Problems;

  // All files at a path, those of earlier folders first.
  std::vector<FoundFile> FindAll(std::string_view path) const {
    std::vector<FoundFile> files;
    for (const auto& source : Sources) {
      for (const std::string& name : source->Find(path)) files.push_back({source.get(), name});
    }
    return files;
  }
  // One file at a path with its ending.
  std::optional<FoundFile> FindFile(std::string_view path) const {
    for (const auto& source : Sources) {
      const std::string name = source->FindFile(path);
      if (!name.empty()) return FoundFile{source.get(), name};
    }
    return std::nullopt;
  }
  void Add(const std::string& key, const FoundFile& file, const std::shared_ptr<Asset>& asset) {
    asset->SetPath(std::string(WithoutEnding(file.Name)));
    Loaded.emplace(key, asset);
  }
};

bool AddImporter(AssetImporter importer) {
  Importers().push_back(std::move(importer));
  return true;
}

Assets::Assets() : m_Store(std::make_unique<Store>()) {
  for (const std::string& folder : Application::Current().Options().ContentFolders) {
    m_Store->Sources.push_back(std::make_unique<ContentFolder>(folder));
  }
}

Assets::~Assets() {
  for (const auto& [key, loaded] : m_Store->Templates) {
    if (loaded.Root) loaded.Root->DestroyNow();
  }
  for (const auto& [key, asset] : m_Store->Loaded) ReleaseMembers(*asset);
}

Assets& Assets::Current() {
  return Local<Assets>();
}

std::shared_ptr<Asset> Assets::Load(std::string_view path, const std::type_info& type) {
  std::string problem;
  std::shared_ptr<Asset> asset = Load(path, type, problem);
  if (!problem.empty() && !std::exchange(m_Store->Problems[{PathKey(path), type}].IsTold, true)) {
    LogError(problem);
  }
  return asset;
}

std::shared_ptr<Asset> Assets::Load(std::string_view path, const std::type_info& type,
                                    std::string& problem) {
  const std::string key = PathKey(path);
  const auto [first, last] = m_Store->Loaded.equal_range(key);
  for (auto known = first; known != last; ++known) {
    const Asset& asset = *known->second;
    if (DerivesFrom(typeid(asset), type)) return known->second;
  }
  if (Application::Current().IsHeadless() && NeedsDevice(type)) return nullptr;
  // What could not be read is not tried again.
  const auto failed = m_Store->Problems.find({key, type});
  if (failed != m_Store->Problems.end()) {
    problem = failed->second.Text;
    return nullptr;
  }
  std::shared_ptr<Asset> asset = Read(key, type, problem);
  if (!asset) m_Store->Problems[{key, type}].Text = problem;
  return asset;
}

std::shared_ptr<Asset> Assets::Read(const std::string& key, const std::type_info& type,
                                    std::string& problem) {
  const Class* wanted = Class::Of(type);
  const std::string wantedName(wanted ? std::string(wanted->ShortName()) : Demangle(type));
  problem = "there is no " + wantedName + " " + key;
  for (const FoundFile& file : m_Store->FindAll(key)) {
    std::string bytes;
    if (!file.Source->Read(file.Name, bytes)) continue;
    std::shared_ptr<Asset> asset;
    if (EndsWithIgnoreCase(file.Name, ".xml")) {
      const auto made = [&](std::shared_ptr<Asset> early) { m_Store->Add(key, file, early); };
      std::string other;
      asset = ReadDataAsset(file.Name, bytes, type, other, made);
      if (asset) problem.clear();
      if (asset) return asset;
      problem = other.empty() ? other : other + " and no " + wantedName;
    }
    for (const AssetImporter& importer : Importers()) {
      const auto hasEnding = [&](const std::string& ending) {
        return EndsWithIgnoreCase(file.Name, ending);
      };
      if (asset || !DerivesFrom(*importer.Type, type) ||
          std::none_of(importer.Endings.begin(), importer.Endings.end(), hasEnding)) {
        continue;
      }
      Guard([&] { asset = importer.Import(file.Name, bytes); });
      if (!asset) problem = file.Name + " cannot be read as " + wantedName;
    }
    if (!asset) continue;
    problem.clear();
    m_Store->Add(key, file, asset);
    Guard([&] { asset->OnLoaded(); });
    return asset;
  }
  return nullptr;
}

Ref<Object> Assets::LoadTemplate(std::string_view path) {
  std::string problem;
  Ref<Object> root = LoadTemplate(path, problem);
  if (!problem.empty() &&
      !std::exchange(m_Store->Problems[{PathKey(path), typeid(Object)}].IsTold, true)) {
    LogError(problem);
  }
  return root;
}

Ref<Object> Assets::LoadTemplate(std::string_view path, std::string& problem) {
  const std::string key = PathKey(path);
  const auto [entry, isNew] = m_Store->Templates.try_emplace(key);
  LoadedTemplate& loaded = entry->second;
  if (isNew) {
    for (const FoundFile& file : m_Store->FindAll(key)) {
      std::string text;
      if (!EndsWithIgnoreCase(file.Name, ".xml") || !file.Source->Read(file.Name, text)) continue;
      ReadObjects(file.Name, text, [&](Ref<Object> root) { loaded.Root = root; });
      break;
    }
    loaded.IsWhole = true;
  }
  if (!loaded.Root) problem = "there is no template " + key;
  return loaded.Root;
}

Ref<Object> Assets::LoadWholeTemplate(std::string_view path, std::string& problem) {
  Ref<Object> root = LoadTemplate(path, problem);
  if (!root || m_Store->Templates[PathKey(path)].IsWhole) return root;
  problem = "the template " + std::string(path) + " is made of itself";
  return nullptr;
}

bool Assets::Exists(std::string_view path) const {
  return !m_Store->FindAll(path).empty() || m_Store->FindFile(path);
}

std::vector<std::string> Assets::List(std::string_view folder) const {
  std::map<std::string, std::string> paths;
  for (const auto& source : m_Store->Sources) source->List(folder, paths);
  std::vector<std::string> list;
  for (auto& [key, path] : paths) list.push_back(std::move(path));
  return list;
}

bool Assets::ReadFile(std::string_view path, std::string& bytes) const {
  const std::optional<FoundFile> file = m_Store->FindFile(path);
  return file && file->Source->Read(file->Name, bytes);
}

std::string Assets::FindFile(std::string_view path) const {
  const std::optional<FoundFile> file = m_Store->FindFile(path);
  return file ? file->Source->PathOnDisk(file->Name) : std::string();
}

void Assets::DropUnused() {
  // Dropping one may leave others that only it held.
  while (std::erase_if(m_Store->Loaded,
                       [](const auto& entry) { return entry.second.use_count() == 1; })) {
  }
}

void Assets::Refresh() {
  for (const auto& source : m_Store->Sources) source->Refresh();
  m_Store->Problems.clear();
  std::erase_if(m_Store->Templates, [](const auto& entry) { return !entry.second.Root; });
}

void Assets::Later(std::function<void()> load) {
  Application::Current().Post(std::move(load));
}

}  // namespace engine
