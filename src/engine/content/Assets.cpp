/*
 * Turns paths into shared assets and templates, and keeps them in the store. A load asks the
 * sources for matching files, front source first, then looks for a stored asset of the right type,
 * and only then reads the files, through ReadDataAsset for XML or a registered importer. Failures
 * are remembered by source, path and type, so a bad file is not read again until Refresh.
 * Templates have their own cache and are read by ReadObjects. Reading one file may load others, so
 * entries are marked before reading starts.
 */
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

// Filled before main, and never changed afterwards.
std::vector<AssetImporter>& Importers() {
  static std::vector<AssetImporter> importers;
  return importers;
}

// True in a headless program if the requested type fits an importer that needs a device. A request
// for a mere base such as Asset is not caught here, so Read also checks the type of each importer.
bool IsMissingDevice(const std::type_info& type) {
  if (!Application::Current().IsHeadless()) return false;
  for (const AssetImporter& importer : Importers()) {
    if (importer.NeedsDevice && DerivesFrom(type, *importer.Type)) return true;
  }
  return false;
}

struct LoadedAsset {
  std::string Source;
  std::shared_ptr<Asset> Loaded;
};

// IsWhole turns true when reading has ended, even if it failed. A root without IsWhole is
// therefore still being read, and IsWhole without a root marks a broken file, which is not read
// again before Refresh.
struct LoadedTemplate {
  std::string Source;
  Ref<Object> Root;
  bool IsWhole = false;
};

std::string NameOf(const std::type_info& type) {
  const Class* known = Class::Of(type);
  return known != nullptr ? std::string(known->ShortName()) : Demangle(type);
}

// Finds an asset inside another one, for a path without a file of its own.
std::shared_ptr<Asset> FindPart(std::string_view path, const std::type_info& type) {
  const std::size_t slash = path.rfind('/');
  if (slash == std::string_view::npos) return nullptr;
  std::shared_ptr<Asset> part;
  for (const AssetImporter& importer : Importers()) {
    if (part || !importer.FindPart || !DerivesFrom(*importer.Type, type)) continue;
    Guard([&] { part = importer.FindPart(path.substr(0, slash), path.substr(slash + 1)); });
  }
  return part;
}

}  // namespace

// A search result for one load. It does not own the source, which the store or the caller must
// keep alive.
struct Assets::File {
  const ContentSource* Source;
  std::string Name;
};

// The reason why an asset is none. Without a text, there is nothing more to log.
struct Assets::Problem {
  std::string Text;
  bool IsKnown = false;
  bool IsTold = false;

  // Giving the text to a caller does not count as told, so a later load without a caller's string
  // still logs it.
  void Tell(std::string* caller) {
    if (caller != nullptr) {
      *caller = Text;
    } else if (!Text.empty() && !std::exchange(IsTold, true)) {
      LogError(Text);
    }
  }
};

struct Assets::Store {
  std::vector<std::shared_ptr<ContentSource>> Sources;
  // The key is that of the path.
  std::multimap<std::string, LoadedAsset, std::less<>> Assets;
  std::multimap<std::string, LoadedTemplate, std::less<>> Templates;
  // The key contains the source, so that loading is tried again with a new source.
  std::map<std::pair<std::string, std::type_index>, Problem> Problems;

  // All files for a path, in the order of the sources.
  std::vector<File> FindAll(std::string_view path) const {
    std::vector<File> files;
    for (const auto& source : Sources) {
      for (const std::string& name : source->Find(path)) files.push_back({source.get(), name});
    }
    return files;
  }
  static std::vector<File> FindIn(const ContentSource& source, std::string_view path) {
    std::vector<File> files;
    for (const std::string& name : source.Find(path)) files.push_back({&source, name});
    return files;
  }
  // The file for a path with an extension.
  std::optional<File> FindFile(std::string_view path) const {
    for (const auto& source : Sources) {
      const std::string name = source->FindFile(path);
      if (!name.empty()) return File{source.get(), name};
    }
    return std::nullopt;
  }
  std::shared_ptr<Asset> FindLoaded(const File& file, const std::type_info& type) const {
    // Several entries can share a key: the same path from two sources, or a.png and a.xml from
    // one. So both the source and the actual class must match. Asking for a base class also finds
    // a derived asset.
    const auto [first, last] = Assets.equal_range(PathKey(WithoutEnding(file.Name)));
    for (auto entry = first; entry != last; ++entry) {
      const Asset& asset = *entry->second.Loaded;
      const bool fits = entry->second.Source == file.Source->Name();
      if (fits && DerivesFrom(typeid(asset), type)) return entry->second.Loaded;
    }
    return nullptr;
  }
  void Add(const File& file, const std::shared_ptr<Asset>& asset) {
    const std::string_view path = WithoutEnding(file.Name);
    asset->SetPath(std::string(path));
    Assets.emplace(PathKey(path), LoadedAsset{file.Source->Name(), asset});
  }
  Problem& ProblemOf(const std::vector<File>& files, std::string_view path,
                     const std::type_info& type) {
    const std::string source = files.empty() ? std::string() : files.front().Source->Name();
    // The first use creates an empty entry. Entries are only reset, never erased, so the reference
    // stays valid while nested loads add more.
    return Problems[{source + "|" + PathKey(path), type}];
  }
};

bool AddImporter(AssetImporter importer) {
  Importers().push_back(std::move(importer));
  return true;
}

Assets::Assets() : m_Store(std::make_unique<Store>()) {
  for (const std::string& folder : Application::Current().Options().ContentFolders) {
    m_Store->Sources.push_back(std::make_shared<ContentFolder>(folder));
  }
}

Assets::~Assets() {
  for (const auto& [key, loaded] : m_Store->Templates) {
    if (loaded.Root) loaded.Root->DestroyNow();
  }
  for (const auto& [key, asset] : m_Store->Assets) ReleaseMembers(*asset.Loaded);
}

Assets& Assets::Current() {
  return Local<Assets>();
}

std::shared_ptr<Asset> Assets::Load(std::string_view path, const std::type_info& type) {
  return LoadFirst(m_Store->FindAll(path), path, type, nullptr);
}

std::shared_ptr<Asset> Assets::Load(std::string_view path, const std::type_info& type,
                                    std::string& problem) {
  return LoadFirst(m_Store->FindAll(path), path, type, &problem);
}

std::shared_ptr<Asset> Assets::LoadFrom(const ContentSource& source, std::string_view path,
                                        const std::type_info& type) {
  return LoadFirst(Store::FindIn(source, path), path, type, nullptr);
}

std::shared_ptr<Asset> Assets::LoadFirst(const std::vector<File>& files, std::string_view path,
                                         const std::type_info& type, std::string* problem) {
  for (const File& file : files) {
    if (std::shared_ptr<Asset> known = m_Store->FindLoaded(file, type)) return known;
  }
  // The caller's text stays as it was, because an asset that is none for lack of a device is no
  // problem to log.
  if (IsMissingDevice(type)) return nullptr;
  // A file that could not be read is not tried again.
  Problem& found = m_Store->ProblemOf(files, path, type);
  // The mark is set before reading. A nested load with the same source, path and type that finds
  // no stored asset yet ends here instead of starting over.
  if (!std::exchange(found.IsKnown, true)) {
    found.Text = "there is no " + NameOf(type) + " " + std::string(path);
    for (const File& file : files) {
      if (std::shared_ptr<Asset> asset = Read(file, type, found.Text)) {
        // Success clears the mark. Otherwise the path would give none after DropUnused has removed
        // the asset.
        found = {};
        return asset;
      }
    }
    // Parts come last, so a file that fits wins over them. They are not stored here, so each load
    // asks the importers again.
    if (std::shared_ptr<Asset> part = FindPart(path, type)) {
      found = {};
      return part;
    }
  }
  found.Tell(problem);
  return nullptr;
}

std::shared_ptr<Asset> Assets::Read(const File& file, const std::type_info& type,
                                    std::string& problem) {
  std::string bytes;
  if (!file.Source->Read(file.Name, bytes)) {
    problem = file.Name + " cannot be read";
    return nullptr;
  }
  if (EndsWithIgnoreCase(file.Name, ".xml")) {
    problem.clear();
    // The callback stores the asset from within ReadDataAsset, so loads that follow during the
    // same call already find it, for example from an asset that refers back to it.
    std::shared_ptr<Asset> asset =
        ReadDataAsset(file.Name, bytes, type, problem,
                      [&](std::shared_ptr<Asset> made) { m_Store->Add(file, made); });
    if (asset) return asset;
    if (!problem.empty()) problem += " and no " + NameOf(type);
  }
  for (const AssetImporter& importer : Importers()) {
    const bool hasEnding = std::any_of(
        importer.Endings.begin(), importer.Endings.end(),
        [&](const std::string& ending) { return EndsWithIgnoreCase(file.Name, ending); });
    if (!hasEnding || !DerivesFrom(*importer.Type, type) || IsMissingDevice(*importer.Type)) {
      continue;
    }
    std::shared_ptr<Asset> asset;
    Guard([&] { asset = importer.Import(file.Name, bytes); });
    if (asset) {
      // Storing comes first, so that OnLoaded sees the path and a load inside it finds this asset
      // instead of importing the file again.
      m_Store->Add(file, asset);
      Guard([&] { asset->OnLoaded(); });
      return asset;
    }
    problem = file.Name + " cannot be read as " + NameOf(type);
  }
  return nullptr;
}

Ref<Object> Assets::LoadTemplate(std::string_view path) {
  return LoadFirstTemplate(m_Store->FindAll(path), path, nullptr);
}

Ref<Object> Assets::LoadTemplate(std::string_view path, std::string& problem) {
  return LoadFirstTemplate(m_Store->FindAll(path), path, &problem);
}

Ref<Object> Assets::LoadTemplateFrom(const ContentSource& source, std::string_view path) {
  return LoadFirstTemplate(Store::FindIn(source, path), path, nullptr);
}

Ref<Object> Assets::LoadFirstTemplate(const std::vector<File>& files, std::string_view path,
                                      std::string* problem) {
  // Templates are read from XML only, so a picture with the same path in an earlier source is
  // passed over.
  const auto isXml = [](const File& file) { return EndsWithIgnoreCase(file.Name, ".xml"); };
  const auto file = std::find_if(files.begin(), files.end(), isXml);
  if (file == files.end()) {
    Problem& missing = m_Store->ProblemOf(files, path, typeid(Object));
    missing.Text = "there is no template " + std::string(path);
    missing.Tell(problem);
    return nullptr;
  }
  const std::string source = file->Source->Name();
  const std::string key = PathKey(path);
  const auto [first, last] = m_Store->Templates.equal_range(key);
  auto known =
      std::find_if(first, last, [&](const auto& entry) { return entry.second.Source == source; });
  if (known == last) {
    // The entry is added before reading, so a template that contains itself finds it and gets the
    // root as far as it is known, instead of reading the file without end. Nested loads may add
    // entries, but a multimap keeps the reference valid.
    known = m_Store->Templates.emplace(key, LoadedTemplate{source});
    LoadedTemplate& loaded = known->second;
    std::string text;
    if (file->Source->Read(file->Name, text)) {
      ReadObjects(file->Name, text, [&](Ref<Object> root) { loaded.Root = root; });
    }
    loaded.IsWhole = true;
  }
  return known->second.Root;
}

Ref<Object> Assets::LoadWholeTemplate(std::string_view path, std::string& problem) {
  Ref<Object> root = LoadTemplate(path, problem);
  if (!root && problem.empty()) problem = "the template " + std::string(path) + " is broken";
  for (const auto& [key, loaded] : m_Store->Templates) {
    // An entry with this root that is not whole means that the request came from within its own
    // reading, as when A contains A, or contains a B that contains A.
    if (!root || loaded.Root != root || loaded.IsWhole) continue;
    problem = "the template " + std::string(path) + " is made of itself";
    return nullptr;
  }
  return root;
}

void Assets::AddSource(std::shared_ptr<ContentSource> source) {
  // The newest source goes to the front, so the bundle opened last wins.
  m_Store->Sources.insert(m_Store->Sources.begin(), std::move(source));
}

void Assets::RemoveSource(const ContentSource& source, bool dropsAssets) {
  // The name is taken first, because erasing the source from the list destroys it if nobody else
  // holds it.
  const std::string name = source.Name();
  std::erase_if(m_Store->Sources, [&](const auto& known) { return known.get() == &source; });
  if (!dropsAssets) return;
  std::erase_if(m_Store->Assets, [&](const auto& entry) { return entry.second.Source == name; });
  std::erase_if(m_Store->Templates, [&](const auto& entry) {
    const bool isOfSource = entry.second.Source == name;
    if (isOfSource && entry.second.Root) entry.second.Root->DestroyNow();
    return isOfSource;
  });
}

bool Assets::Exists(std::string_view path) const {
  return !m_Store->FindAll(path).empty() || m_Store->FindFile(path);
}

std::vector<std::string> Assets::List(std::string_view folder) const {
  std::map<std::string, std::string> paths;
  // All sources fill one map, so a key found in several of them is listed once, and the keys give
  // the order.
  for (const auto& source : m_Store->Sources) source->List(folder, paths);
  std::vector<std::string> list;
  for (auto& [key, path] : paths) list.push_back(std::move(path));
  return list;
}

bool Assets::ReadFile(std::string_view path, std::string& bytes) const {
  const std::optional<File> file = m_Store->FindFile(path);
  return file && file->Source->Read(file->Name, bytes);
}

void Assets::DropUnused() {
  // Removing an asset may leave others without a user.
  const auto isUnused = [](const auto& entry) { return entry.second.Loaded.use_count() == 1; };
  // A count of 1 is the store's own pointer. If b is the only user of a, the first pass keeps a,
  // whose count is 2, and removes b. The second removes a, and the third finds nothing and ends.
  while (std::erase_if(m_Store->Assets, isUnused) > 0) {
  }
}

void Assets::Refresh() {
  for (const auto& source : m_Store->Sources) source->Refresh();
  // Resetting lets failed paths be tried again. The entries themselves stay, as a load in progress
  // may hold a reference to one.
  for (auto& [key, problem] : m_Store->Problems) problem = {};
  // Broken templates are dropped so that they are read again. Those still being read must stay,
  // since LoadFirstTemplate holds a reference to them.
  std::erase_if(m_Store->Templates,
                [](const auto& entry) { return entry.second.IsWhole && !entry.second.Root; });
}

void Assets::Later(std::function<void()> load) {
  Application::Current().Post(std::move(load));
}

}  // namespace engine
