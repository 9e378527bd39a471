/*
 * Counts the users of each bundle by name and brings the bundles in, either through download
 * operations that OnUpdate drives or at once from local files. An asset or scene request maps the
 * name to a variant and counts the bundle, whose entry can exist long before the bundle itself is
 * open. The entries, errors, dependencies and running downloads must agree, because
 * GetLoadedAssetBundle judges from them whether a bundle is usable, pending or failed. The
 * manifest has to be set before asynchronous loads, which fetch nothing without it.
 */
#include "framework/resources/ZarnResourceSystem.h"

#include <algorithm>
#include <filesystem>
#include <stdexcept>

#include "engine/core/Guard.h"
#include "engine/device/Files.h"
#include "engine/reflect/Describe.h"
#include "engine/text/Format.h"
#include "engine/text/Strings.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnAssetBundleContentOperation.h"
#include "framework/resources/ZarnAssetBundleDownloadOperation.h"
#include "framework/resources/ZarnBaseResourceAccess.h"

namespace framework {

using engine::Shared;

REGISTER_CLASS(ZarnResourceSystem, "Zarn.Core.Resource.ZarnResourceSystem");

namespace {

// The result is a view into the argument, which must outlive it. A name without a dot is its own
// base, so "ui" and "ui.hd" both give "ui".
std::string_view BaseOf(std::string_view bundleName) {
  return bundleName.substr(0, bundleName.find('.'));
}

}  // namespace

void ZarnResourceSystem::Init(Shared<ZarnBaseConfig> config) {
  m_SystemName = "ResourceSystem";
  m_Loader = GetObject().AddComponent<ZarnBaseResourceAccess>();
  // Without a patcher config the mode stays Patch, in which Fetch uses only the local path.
  if (const auto patches = ZarnFramework::GetConfig<ZarnPatcherConfig>()) {
    m_ModeCache = patches->modeCache;
  }
  ZarnBaseSystem::Init(config);
}

void ZarnResourceSystem::Shutdown() {
  ZarnBaseSystem::Shutdown();
  m_Loader = nullptr;
  Reset();
}

void ZarnResourceSystem::OnUpdate() {
  for (std::size_t i = 0; i < m_InProgressOperations.size();) {
    // This copy keeps the operation alive after it leaves the vector. Removal moves the next
    // operation to index i, so i grows only for those that go on. An index also stays valid if an
    // update appends to the vector.
    const auto operation = m_InProgressOperations[i];
    // Stays false if the update never gets to the assignment, so such an operation is removed
    // instead of being tried again every frame.
    bool goesOn = false;
    engine::Guard([&] { goesOn = operation->Update(); });
    if (goesOn) {
      ++i;
      continue;
    }
    if (m_Progress.Watch() == ZarnWatch::On) m_Progress.Add(operation);
    std::erase(m_InProgressOperations, operation);
    if (auto* download = dynamic_cast<ZarnAssetBundleDownloadOperation*>(operation.get())) {
      ProcessFinishedOperation(*download);
    }
  }
  // While paused, finished operations are not added, but the percentage of those already recorded
  // is still refreshed.
  if (m_Progress.Watch() != ZarnWatch::Off) m_Progress.Update();
}

std::shared_ptr<ZarnAssetBundleLoadManifestOperation> ZarnResourceSystem::InitManifest(
    std::string bundleName) {
  Fetch(bundleName, 0);
  // Counts with CountOne and not with Use, so no dependencies are looked up for this bundle.
  CountOne(bundleName);
  auto operation = std::make_shared<ZarnAssetBundleLoadManifestOperation>(*this, bundleName);
  m_InProgressOperations.push_back(operation);
  return operation;
}

void ZarnResourceSystem::SetAssetBundleManifest(Shared<engine::BundleManifest> manifest) {
  // The manifest must not be none, since it is read right away.
  m_AssetBundleManifest = std::move(manifest);
  m_BundlesWithVariant = m_AssetBundleManifest->AllWithVariant();
}

std::shared_ptr<ZarnAssetBundleLoadAssetOperation> ZarnResourceSystem::LoadAssetAsync(
    const std::string& bundleName, std::string assetName, const AssetKind& kind) {
  const std::string name = RemapVariantName(bundleName);
  // Downloads enter the vector before the operation that needs them, so OnUpdate can store a
  // finished bundle and then update this operation in the same pass.
  LoadAssetBundle(name);
  auto operation =
      std::make_shared<ZarnAssetBundleLoadAssetOperation>(*this, name, std::move(assetName), kind);
  m_InProgressOperations.push_back(operation);
  return operation;
}

std::shared_ptr<ZarnAssetBundleLoadLevelOperation> ZarnResourceSystem::LoadSceneAsync(
    const std::string& bundleName, std::string levelName, bool isAdditive) {
  const std::string name = RemapVariantName(bundleName);
  LoadAssetBundle(name);
  auto operation = std::make_shared<ZarnAssetBundleLoadLevelOperation>(
      *this, name, std::move(levelName),
      isAdditive ? engine::SceneMode::Additive : engine::SceneMode::Single);
  m_InProgressOperations.push_back(operation);
  return operation;
}

AnyAsset ZarnResourceSystem::LoadAssetImmediately(const std::string& bundleName,
                                                  const std::string& assetName,
                                                  const AssetKind& kind) {
  // Leaves before anything is counted. Past this point the reference stays, even if the bundle
  // cannot be opened.
  if (bundleName.empty() || assetName.empty()) return {};
  const std::string name = RemapVariantName(bundleName);
  // Use has to run before OpenNow, which expects an entry for each name.
  for (const std::string& needed : Use(name)) OpenNow(needed);
  const std::shared_ptr<engine::Bundle> bundle = OpenNow(name);
  return bundle ? kind.LoadFrom(*bundle, assetName) : AnyAsset();
}

// A pending bundle gives none and an empty error. A usable bundle can come together with an error,
// that of the first failed dependency, so the error alone does not mean that there is no bundle.
Shared<ZarnLoadedAssetBundle> ZarnResourceSystem::GetLoadedAssetBundle(
    const std::string& bundleName, std::string& error) const {
  const std::string wanted = FindRequested(bundleName);
  const auto errorOf = [&](const std::string& name) {
    const auto found = m_DownloadingErrors.find(name);
    return found == m_DownloadingErrors.end() ? std::string() : found->second;
  };
  error = errorOf(wanted);
  if (!error.empty()) return nullptr;
  const auto found = m_LoadedAssetBundles.find(wanted);
  if (found == m_LoadedAssetBundles.end() || !found->second->m_AssetBundle) {
    if (!m_DownloadingBundles.contains(wanted)) {
      error = engine::Format("the bundle {0} is neither open nor on its way", wanted);
    }
    return nullptr;
  }
  const auto needed = m_Dependencies.find(wanted);
  if (needed == m_Dependencies.end()) return found->second;
  // A dependency that fails to load does not keep the others from being used.
  for (const std::string& name : needed->second) {
    error = errorOf(name);
    if (!error.empty()) break;
    if (m_DownloadingBundles.contains(name)) return nullptr;
  }
  return found->second;
}

void ZarnResourceSystem::UnloadAssetBundle(const std::string& bundleName) {
  Release(FindRequested(bundleName));
}

void ZarnResourceSystem::ClearMemory() {
  engine::Assets::Current().DropUnused();
}

void ZarnResourceSystem::Reset() {
  for (const auto& [name, loaded] : m_LoadedAssetBundles) {
    if (loaded->m_AssetBundle) loaded->m_AssetBundle->Close(true);
  }
  // Clearing comes before the updates below: a lookup then finds neither a bundle nor a download,
  // and reports an error instead of a pending load. The manifest and its variants are kept.
  m_LoadedAssetBundles.clear();
  m_DownloadingErrors.clear();
  m_DownloadingBundles.clear();
  m_Dependencies.clear();
  // Routines that wait for these operations are told that they have failed.
  for (const auto& operation : std::exchange(m_InProgressOperations, {})) {
    engine::Guard([&] { operation->Update(); });
  }
}

std::vector<std::string> ZarnResourceSystem::LoadAllLocalAssetFileFromPath(
    const std::string& path) const {
  return LoadAllAssetFileFromPath(GetLocalAssetPath(engine::ToLower(path)));
}

std::vector<std::string> ZarnResourceSystem::LoadAllStreamingAssetFileFromPath(
    const std::string& path) const {
  return LoadAllAssetFileFromPath(GetStreamingAssetPath(engine::ToLower(path)));
}

std::vector<std::string> ZarnResourceSystem::LoadAllAssetFileFromPath(
    const std::string& fullPath) const {
  const engine::List<std::string> names = AssetNamesIn(fullPath);
  if (!names) return {};
  for (std::string& name : names) name = engine::ToLower(name);
  return names.Items();
}

engine::List<std::string> ZarnResourceSystem::AssetNamesIn(const std::string& folder) {
  std::error_code error;
  if (!std::filesystem::is_directory(folder, error)) return nullptr;
  auto names = engine::List<std::string>::New();
  for (const auto& entry : std::filesystem::directory_iterator(folder, error)) {
    const std::filesystem::path file = entry.path().filename();
    if (!entry.is_regular_file(error) || file.string().find(".meta") != std::string::npos) continue;
    // Only the last extension is dropped: "ui.hd.bundle" is listed as "ui.hd".
    names.Add(file.stem().string());
  }
  return names;
}

std::string ZarnResourceSystem::GetStreamingAssetPath(const std::string& name) const {
  return engine::StreamingFolder() + "/" + name;
}

// The rank is the position in ActiveVariants, and the lowest wins. With "hd", "sd" active, "ui.sd"
// has rank 1 and "ui.hd" rank 0, so "ui" becomes "ui.hd", and so does a request for "ui.sd". An
// inactive variant has rank 2, still below the starting value 3, so the first one serves when no
// active variant exists. A name without variants comes back unchanged.
std::string ZarnResourceSystem::RemapVariantName(const std::string& bundleName) const {
  const std::string* best = &bundleName;
  std::size_t bestRank = ActiveVariants.size() + 1;
  for (const std::string& name : m_BundlesWithVariant) {
    const std::string_view base = BaseOf(name);
    if (base != BaseOf(bundleName)) continue;
    const auto active = std::find(ActiveVariants.begin(), ActiveVariants.end(),
                                  std::string_view(name).substr(base.size() + 1));
    const auto rank = std::size_t(active - ActiveVariants.begin());
    if (rank >= bestRank) continue;
    bestRank = rank;
    best = &name;
  }
  return *best;
}

// Goes from the exact name to looser matches. If "UI" was counted as "ui.hd" and "sd" is now
// preferred, the mapped "ui.sd" has no entry, but the last loop still finds "ui.hd". With no
// match, the lower-case name is returned and the caller's own lookup fails.
std::string ZarnResourceSystem::FindRequested(const std::string& bundleName) const {
  if (m_LoadedAssetBundles.contains(bundleName)) return bundleName;
  const std::string name = engine::ToLower(bundleName);
  if (m_LoadedAssetBundles.contains(name)) return name;
  const std::string remapped = RemapVariantName(name);
  if (m_LoadedAssetBundles.contains(remapped)) return remapped;
  // The player may have chosen other variants since.
  for (const std::string& variant : m_BundlesWithVariant) {
    if (BaseOf(variant) == BaseOf(name) && m_LoadedAssetBundles.contains(variant)) return variant;
  }
  return name;
}

const std::vector<std::string>& ZarnResourceSystem::Use(const std::string& bundleName) {
  static const std::vector<std::string> nothing;
  CountOne(bundleName);
  if (!m_AssetBundleManifest) return nothing;
  const auto [entry, isNew] = m_Dependencies.try_emplace(bundleName);
  // Dependencies are counted only when the list is first made. Two uses of a bundle give it a
  // count of 2 but add just 1 to each dependency, which matches Release, where they are let go
  // once, with the last use.
  if (isNew) {
    for (const std::string& name : m_AssetBundleManifest->AllDependencies(bundleName)) {
      entry->second.push_back(RemapVariantName(name));
      CountOne(entry->second.back());
    }
  }
  return entry->second;
}

// Creates the entry on first use, with the bundle itself to be filled in later by
// ProcessFinishedOperation or OpenNow.
ZarnLoadedAssetBundle& ZarnResourceSystem::CountOne(const std::string& bundleName) {
  auto& loaded = m_LoadedAssetBundles[bundleName];
  if (!loaded) loaded = engine::New<ZarnLoadedAssetBundle>();
  ++loaded->m_ReferencedCount;
  return *loaded;
}

void ZarnResourceSystem::Release(const std::string& bundleName) {
  const auto found = m_LoadedAssetBundles.find(bundleName);
  if (found == m_LoadedAssetBundles.end() || --found->second->m_ReferencedCount > 0) return;
  // Holds the object past the erase so that OnUnload can still run. The entry and its dependency
  // list leave the maps first, and the extracted list is not affected when the recursion changes
  // m_Dependencies.
  const Shared<ZarnLoadedAssetBundle> loaded = found->second;
  m_LoadedAssetBundles.erase(found);
  const auto needed = m_Dependencies.extract(bundleName);
  loaded->OnUnload();
  if (needed.empty()) return;
  for (const std::string& name : needed.mapped()) Release(name);
}

// Without a manifest nothing is fetched, but the use is still counted and has to be released.
void ZarnResourceSystem::LoadAssetBundle(const std::string& bundleName) {
  if (m_AssetBundleManifest) Fetch(bundleName, GetAssetBundleCrc(bundleName));
  for (const std::string& needed : Use(bundleName)) Fetch(needed, GetAssetBundleCrc(needed));
}

void ZarnResourceSystem::Fetch(const std::string& bundleName, uint32_t checksum) {
  const auto found = m_LoadedAssetBundles.find(bundleName);
  // An entry without a bundle is not enough to stop here: after a failed download, the next
  // request tries again.
  if (found != m_LoadedAssetBundles.end() && found->second->m_AssetBundle) return;
  if (m_DownloadingBundles.contains(bundleName)) return;
  // Files on the device were checked when they came, and may be older than the manifest.
  const bool isLocal =
      m_ModeCache == CacheMode::Patch || std::filesystem::exists(GetLocalAssetPath(bundleName));
  const std::string address =
      isLocal ? GetLocalAssetUrl(bundleName) : GetAssetBundlePath(bundleName);
  for (const std::string_view scheme : {"odr://", "res://"}) {
    if (!engine::StartsWithIgnoreCase(address, scheme)) continue;
    throw std::runtime_error(engine::Format(
        "the bundle {0} cannot be loaded: this build knows no {1}", bundleName, scheme));
  }
  // Local files get checksum 0, which means unchecked. The exception above comes before any
  // download is recorded, so it leaves no bundle marked as pending.
  m_InProgressOperations.push_back(std::make_shared<ZarnAssetBundleDownloadOperation>(
      bundleName, engine::BundleRequest::Get(address, isLocal ? 0 : checksum)));
  m_DownloadingBundles.insert(bundleName);
  // Forgets an earlier failure, which GetLoadedAssetBundle would otherwise report while the new
  // attempt is running.
  m_DownloadingErrors.erase(bundleName);
}

void ZarnResourceSystem::ProcessFinishedOperation(
    const ZarnAssetBundleDownloadOperation& download) {
  const std::string& name = download.BundleName();
  m_DownloadingBundles.erase(name);
  const auto found = m_LoadedAssetBundles.find(name);
  // The bundle may have been released in the meantime, or opened by a synchronous load.
  if (found == m_LoadedAssetBundles.end() || found->second->m_AssetBundle) return;
  if (download.Error().empty()) {
    found->second->m_AssetBundle = download.Result();
  } else {
    m_DownloadingErrors[name] = engine::Format("Failed downloading bundle {0} from {1}: {2}", name,
                                               download.GetSourceURL(), download.Error());
  }
}

std::shared_ptr<engine::Bundle> ZarnResourceSystem::OpenNow(const std::string& bundleName) {
  // A reference into the entry, so the assignment below also stores the bundle for later users.
  // The name must have been counted already, or at() throws.
  std::shared_ptr<engine::Bundle>& bundle = m_LoadedAssetBundles.at(bundleName)->m_AssetBundle;
  if (bundle) return bundle;
  const std::string path = GetLocalAssetPath(bundleName);
  std::string problem = "File does not exist: " + path;
  std::error_code error;
  if (std::filesystem::exists(path, error)) bundle = engine::Bundle::Open(path, problem);
  if (bundle) {
    m_DownloadingErrors.erase(bundleName);
  } else if (!m_DownloadingBundles.contains(bundleName)) {
    m_DownloadingErrors[bundleName] = problem;
  }
  return bundle;
}

}  // namespace framework
