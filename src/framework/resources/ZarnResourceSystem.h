#pragma once

#include <map>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "engine/content/BundleManifest.h"
#include "engine/reflect/List.h"
#include "framework/core/ZarnBaseSystem.h"
#include "framework/resources/AnyAsset.h"
#include "framework/resources/ZarnLoadedAssetBundle.h"
#include "framework/resources/ZarnPatcherConfig.h"
#include "framework/resources/ZarnResourceProgress.h"

namespace framework {

class ZarnAssetBundleDownloadOperation;
class ZarnAssetBundleLoadAssetOperation;
class ZarnAssetBundleLoadLevelOperation;
class ZarnAssetBundleLoadManifestOperation;
class ZarnBaseResourceAccess;

// Opens asset bundles and their dependencies on first use, and closes them when the last user has
// released them. Screens, pools and all other code load through Loader().
// Every request adds a reference, even if it fails. One UnloadAssetBundle with the same name
// releases it. Names of bundles are lower case. "ui" finds "ui.hd" or "ui.sd", whichever is active.
class ZarnResourceSystem : public ZarnBaseSystem {
 public:
  // In order of preference: "hd", "sd".
  std::vector<std::string> ActiveVariants;

  engine::Ref<ZarnBaseResourceAccess> Loader() const { return m_Loader; }
  ZarnResourceProgress& Progress() { return m_Progress; }

  // Loads the list of all bundles. Without it, no bundle is opened in the background.
  std::shared_ptr<ZarnAssetBundleLoadManifestOperation> InitManifest(std::string bundleName);
  void SetAssetBundleManifest(engine::Shared<engine::BundleManifest> manifest);

  std::shared_ptr<ZarnAssetBundleLoadAssetOperation> LoadAssetAsync(const std::string& bundleName,
                                                                    std::string assetName,
                                                                    const AssetKind& kind);
  std::shared_ptr<ZarnAssetBundleLoadLevelOperation> LoadSceneAsync(const std::string& bundleName,
                                                                    std::string levelName,
                                                                    bool isAdditive);
  // Loads synchronously from a bundle on this device.
  AnyAsset LoadAssetImmediately(const std::string& bundleName, const std::string& assetName,
                                const AssetKind& kind);
  // Returns none while the bundle is loading, and none with an error if it has failed.
  engine::Shared<ZarnLoadedAssetBundle> GetLoadedAssetBundle(const std::string& bundleName,
                                                             std::string& error) const;
  void UnloadAssetBundle(const std::string& bundleName);
  // Removes every asset that nobody uses any more.
  void ClearMemory();
  // Closes all bundles and destroys the assets that were loaded from them.
  void Reset();

  // These list the lower-case asset names of the files in a folder, which is below the patch
  // folder, below the streaming folder, or given in full.
  std::vector<std::string> LoadAllLocalAssetFileFromPath(const std::string& path) const;
  std::vector<std::string> LoadAllStreamingAssetFileFromPath(const std::string& path) const;
  std::vector<std::string> LoadAllAssetFileFromPath(const std::string& fullPath) const;
  // Lists the names in their original letter case; returns none if the folder does not exist.
  static engine::List<std::string> AssetNamesIn(const std::string& folder);

  // These give the locations of bundles.
  virtual std::string GetLocalAssetUrl(const std::string& name) const {
    return "file:///" + GetLocalAssetPath(name);
  }
  virtual std::string GetLocalAssetPath(const std::string& name) const { return name; }
  virtual std::string GetAssetBundlePath(const std::string& name) const { return name; }
  virtual uint32_t GetAssetBundleCrc(const std::string& /*name*/) const { return 0; }  // unchecked
  virtual std::string GetStreamingAssetPath(const std::string& name) const;

  void Init(engine::Shared<ZarnBaseConfig> config) override;
  void Shutdown() override;
  void OnUpdate() override;

 private:
  std::string RemapVariantName(const std::string& bundleName) const;
  // The name under which this request was counted.
  std::string FindRequested(const std::string& bundleName) const;
  // Counts one more use of the bundle. Returns the bundles that it needs, which are counted once
  // while it is in use.
  const std::vector<std::string>& Use(const std::string& bundleName);
  ZarnLoadedAssetBundle& CountOne(const std::string& bundleName);
  void Release(const std::string& bundleName);
  void LoadAssetBundle(const std::string& bundleName);
  void Fetch(const std::string& bundleName, uint32_t checksum);
  void ProcessFinishedOperation(const ZarnAssetBundleDownloadOperation& download);
  std::shared_ptr<engine::Bundle> OpenNow(const std::string& bundleName);

  engine::Ref<ZarnBaseResourceAccess> m_Loader;
  ZarnResourceProgress m_Progress;
  CacheMode m_ModeCache = CacheMode::Patch;
  engine::Shared<engine::BundleManifest> m_AssetBundleManifest;
  std::vector<std::string> m_BundlesWithVariant;
  std::map<std::string, engine::Shared<ZarnLoadedAssetBundle>> m_LoadedAssetBundles;
  std::map<std::string, std::string> m_DownloadingErrors;
  std::set<std::string> m_DownloadingBundles;
  std::vector<std::shared_ptr<ZarnAssetBundleLoadOperation>> m_InProgressOperations;
  std::map<std::string, std::vector<std::string>> m_Dependencies;
};

}  // namespace framework
