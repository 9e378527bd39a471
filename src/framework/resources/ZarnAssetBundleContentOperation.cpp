#include "framework/resources/ZarnAssetBundleContentOperation.h"

#include "engine/content/BundleManifest.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace framework {

ZarnAssetBundleContentOperation::ZarnAssetBundleContentOperation(ZarnResourceSystem& system,
                                                                 std::string bundleName)
    : m_System(&system), m_BundleName(std::move(bundleName)) {}

bool ZarnAssetBundleContentOperation::Update() {
  if (m_HasEnded) return false;
  const auto loaded = m_System->GetLoadedAssetBundle(m_BundleName, m_DownloadingError);
  m_HasEnded = loaded || !m_DownloadingError.empty();
  if (loaded) Take(*loaded->m_AssetBundle);
  return !m_HasEnded;
}

ZarnAssetBundleLoadAssetOperation::ZarnAssetBundleLoadAssetOperation(ZarnResourceSystem& system,
                                                                     std::string bundleName,
                                                                     std::string assetName,
                                                                     const AssetKind& kind)
    : ZarnAssetBundleContentOperation(system, std::move(bundleName)),
      m_AssetName(std::move(assetName)),
      m_Kind(kind) {}

void ZarnAssetBundleLoadAssetOperation::Take(engine::Bundle& bundle) {
  m_Asset = m_Kind.LoadFrom(bundle, m_AssetName);
}

ZarnAssetBundleLoadManifestOperation::ZarnAssetBundleLoadManifestOperation(
    ZarnResourceSystem& system, std::string bundleName)
    : ZarnAssetBundleLoadAssetOperation(system, std::move(bundleName), "AssetBundleManifest",
                                        AssetKind::Of<engine::BundleManifest>()) {}

bool ZarnAssetBundleLoadManifestOperation::Update() {
  if (ZarnAssetBundleLoadAssetOperation::Update()) return true;
  if (const auto manifest = GetAsset().As<engine::BundleManifest>()) {
    m_System->SetAssetBundleManifest(manifest);
  }
  // The bundle is no longer needed, and closing it lets a later manifest be read afresh.
  m_System->UnloadAssetBundle(Name());
  return false;
}

ZarnAssetBundleLoadLevelOperation::ZarnAssetBundleLoadLevelOperation(ZarnResourceSystem& system,
                                                                     std::string bundleName,
                                                                     std::string levelName,
                                                                     engine::SceneMode mode)
    : ZarnAssetBundleContentOperation(system, std::move(bundleName)),
      m_LevelName(std::move(levelName)),
      m_Mode(mode) {}

void ZarnAssetBundleLoadLevelOperation::Take(engine::Bundle& bundle) {
  m_Scene = bundle.LoadScene(m_LevelName, m_Mode);
}

}  // namespace framework
