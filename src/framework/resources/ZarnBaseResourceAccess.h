#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/reflect/List.h"
#include "framework/resources/AnyAsset.h"

namespace framework {

class ZarnResourceSystem;

// Loads templates, assets and scenes by path, from their bundle or, with fallback, from the content
// that comes with the program under the same path:
//
//   loader->LoadAssetBundleAsset<Object>("Prefab/Layer/Shop", true)
//   co_await loader->LoadAssetBundleAssetAsync<Sprite>(path, true, onLoaded)
//
// Inside its bundle, an asset is named after the last part of its path. Each load holds a reference
// to the bundle until UnloadAssetBundle, except one that StartLoadAssetBundleAssetAsync answers at
// once.
class ZarnBaseResourceAccess : public engine::Component {
 public:
  template <class T>
  Loaded<T> LoadAssetBundleAsset(const std::string& bundleName, bool fallback) {
    return LoadAssetBundleAsset<T>(bundleName, AssetNameOf(bundleName), fallback);
  }
  template <class T>
  Loaded<T> LoadAssetBundleAsset(const std::string& bundleName, const std::string& assetName,
                                 bool fallback) {
    return Load(bundleName, assetName, fallback, AssetKind::Of<T>()).template As<T>();
  }
  // Loads from the built-in content only.
  template <class T>
  Loaded<T> LoadAssetImmediate(const std::string& path) {
    return AssetKind::Of<T>().LoadPacked(path).template As<T>();
  }

  // The callback runs once before the routine ends, with none if the load failed.
  template <class T>
  engine::Routine LoadAssetBundleAssetAsync(std::string bundleName, bool fallback,
                                            std::function<void(Loaded<T>)> cbFunc) {
    std::string assetName = AssetNameOf(bundleName);
    return LoadAssetBundleAssetAsync<T>(std::move(bundleName), std::move(assetName), fallback,
                                        std::move(cbFunc));
  }
  template <class T>
  engine::Routine LoadAssetBundleAssetAsync(std::string bundleName, std::string assetName,
                                            bool fallback, std::function<void(Loaded<T>)> cbFunc) {
    return LoadLater({std::move(bundleName), std::move(assetName), fallback, &AssetKind::Of<T>(),
                      Untyped<T>(std::move(cbFunc))});
  }
  // Does not wait. The callback runs at once if the bundle is open; otherwise it runs after the
  // loads that were requested earlier.
  template <class T>
  void StartLoadAssetBundleAssetAsync(std::string bundleName, bool fallback,
                                      std::function<void(Loaded<T>)> cbFunc) {
    std::string assetName = AssetNameOf(bundleName);
    Queue({std::move(bundleName), std::move(assetName), fallback, &AssetKind::Of<T>(),
           Untyped<T>(std::move(cbFunc))});
  }

  // The callback is told whether the scene has loaded.
  engine::Routine LoadSceneBundleAsync(std::string bundleName, std::string sceneName,
                                       bool isAdditive, std::function<void(bool)> cbFunc);
  void UnloadAssetBundle(const std::string& bundleName);

  // These load the assets of all bundles directly in a folder, or return none if it does not exist.
  // The folder is below the patch folder, below the streaming folder, or fullPath; in the last
  // case, path is the prefix of the bundles' names.
  template <class T>
  engine::List<Loaded<T>> LoadAllLocalAssetBundleAssetsFromPath(const std::string& path) {
    return Typed<T>(LoadAll(path, LocalFolder(path), AssetKind::Of<T>()));
  }
  template <class T>
  engine::List<Loaded<T>> LoadAllStreamingAssetBundleAssetsFromPath(const std::string& path) {
    return Typed<T>(LoadAll(path, StreamingFolder(path), AssetKind::Of<T>()));
  }
  template <class T>
  engine::List<Loaded<T>> LoadAllAssetBundleAssetsFromPath(const std::string& path,
                                                           const std::string& fullPath) {
    return Typed<T>(LoadAll(path, fullPath, AssetKind::Of<T>()));
  }
  // These do the same asynchronously, one bundle after another and with fallback.
  template <class T>
  engine::Routine LoadAllLocalAssetBundleAssetsFromPathAsync(
      std::string path, std::function<void(engine::List<Loaded<T>>)> callback) {
    std::string folder = LocalFolder(path);
    return LoadAllAssetBundleAssetsFromPathAsync<T>(std::move(path), std::move(folder),
                                                    std::move(callback));
  }
  template <class T>
  engine::Routine LoadAllStreamingAssetBundleAssetsFromPathAsync(
      std::string path, std::function<void(engine::List<Loaded<T>>)> callback) {
    std::string folder = StreamingFolder(path);
    return LoadAllAssetBundleAssetsFromPathAsync<T>(std::move(path), std::move(folder),
                                                    std::move(callback));
  }
  template <class T>
  engine::Routine LoadAllAssetBundleAssetsFromPathAsync(
      std::string path, std::string fullPath,
      std::function<void(engine::List<Loaded<T>>)> callback) {
    return LoadAllLater(std::move(path), std::move(fullPath), AssetKind::Of<T>(),
                        [callback = std::move(callback)](engine::List<AnyAsset> assets) {
                          if (callback) callback(Typed<T>(assets));
                        });
  }

  void OnCreate() override;

 private:
  struct Command {
    std::string BundleName;
    std::string AssetName;
    bool Fallback;
    const AssetKind* Kind;
    std::function<void(AnyAsset)> Done;
  };

  // Turns "UI/Shop.prefab" into "Shop".
  static std::string AssetNameOf(const std::string& path);
  template <class T>
  static std::function<void(AnyAsset)> Untyped(std::function<void(Loaded<T>)> callback) {
    if (!callback) return nullptr;
    return [callback = std::move(callback)](AnyAsset asset) { callback(asset.As<T>()); };
  }
  template <class T>
  static engine::List<Loaded<T>> Typed(const engine::List<AnyAsset>& assets) {
    if (!assets) return nullptr;
    auto typed = engine::List<Loaded<T>>::New();
    for (const AnyAsset& asset : assets) typed.Add(asset.As<T>());
    return typed;
  }

  AnyAsset Load(const std::string& bundleName, const std::string& assetName, bool fallback,
                const AssetKind& kind);
  engine::Routine LoadLater(Command command);
  void Queue(Command command);
  engine::Routine RunQueue();
  std::string LocalFolder(const std::string& path) const;
  std::string StreamingFolder(const std::string& path) const;
  engine::List<AnyAsset> LoadAll(const std::string& path, const std::string& folder,
                                 const AssetKind& kind);
  engine::Routine LoadAllLater(std::string path, std::string folder, const AssetKind& kind,
                               std::function<void(engine::List<AnyAsset>)> done);

  engine::Ref<ZarnResourceSystem> m_ResourceSystem;
  std::deque<Command> m_CommandQueue;
  engine::RoutineHandle m_QueueRoutine;
};

}  // namespace framework
