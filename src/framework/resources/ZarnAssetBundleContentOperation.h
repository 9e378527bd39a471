#pragma once

#include <memory>

#include "framework/resources/AnyAsset.h"
#include "framework/resources/ZarnAssetBundleLoadOperation.h"

namespace framework {

class ZarnResourceSystem;

// Waits until a bundle and its dependencies are open, then loads something from it. If the bundle
// fails to load, the operation ends without a result.
class ZarnAssetBundleContentOperation : public ZarnAssetBundleLoadOperation {
 public:
  ZarnAssetBundleContentOperation(ZarnResourceSystem& system, std::string bundleName);

  bool Update() override;
  std::string Name() const override { return m_BundleName; }
  // Says why the bundle or one of its dependencies failed to load.
  const std::string& Error() const { return m_DownloadingError; }

 protected:
  virtual void Take(engine::Bundle& bundle) = 0;
  bool HasEnded() const { return m_HasEnded; }

  engine::Ref<ZarnResourceSystem> m_System;

 private:
  std::string m_BundleName;
  std::string m_DownloadingError;
  bool m_HasEnded = false;
};

class ZarnAssetBundleLoadAssetOperation : public ZarnAssetBundleContentOperation {
 public:
  ZarnAssetBundleLoadAssetOperation(ZarnResourceSystem& system, std::string bundleName,
                                    std::string assetName, const AssetKind& kind);

  bool IsDone() const override { return HasEnded(); }
  float GetProgress() const override { return HasEnded() ? 1.0f : 0.0f; }
  const AnyAsset& GetAsset() const { return m_Asset; }

 protected:
  void Take(engine::Bundle& bundle) override;

 private:
  std::string m_AssetName;
  const AssetKind& m_Kind;
  AnyAsset m_Asset;
};

// Loads the bundle manifest and passes it to the resource service.
class ZarnAssetBundleLoadManifestOperation : public ZarnAssetBundleLoadAssetOperation {
 public:
  ZarnAssetBundleLoadManifestOperation(ZarnResourceSystem& system, std::string bundleName);
  bool Update() override;
};

class ZarnAssetBundleLoadLevelOperation : public ZarnAssetBundleContentOperation {
 public:
  ZarnAssetBundleLoadLevelOperation(ZarnResourceSystem& system, std::string bundleName,
                                    std::string levelName, engine::SceneMode mode);

  bool IsDone() const override { return HasEnded() && (!m_Scene || m_Scene->IsDone()); }
  float GetProgress() const override { return m_Scene ? m_Scene->Progress() : 0.0f; }
  bool HasOpened() const { return m_Scene && m_Scene->IsDone() && !m_Scene->HasFailed(); }

 protected:
  void Take(engine::Bundle& bundle) override;

 private:
  std::string m_LevelName;
  engine::SceneMode m_Mode;
  std::shared_ptr<engine::SceneOperation> m_Scene;
};

}  // namespace framework
