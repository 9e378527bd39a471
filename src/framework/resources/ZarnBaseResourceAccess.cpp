#include "framework/resources/ZarnBaseResourceAccess.h"

#include <filesystem>

#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "framework/resources/ZarnAssetBundleContentOperation.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace framework {

using engine::List;
using engine::Routine;
using engine::ToLower;

REGISTER_CLASS(ZarnBaseResourceAccess, "Zarn.Core.Resource.ZarnBaseResourceAccess");

void ZarnBaseResourceAccess::OnCreate() {
  m_ResourceSystem = GetObject().GetComponent<ZarnResourceSystem>();
}

std::string ZarnBaseResourceAccess::AssetNameOf(const std::string& path) {
  return std::filesystem::path(path).stem().string();
}

AnyAsset ZarnBaseResourceAccess::Load(const std::string& bundleName, const std::string& assetName,
                                      bool fallback, const AssetKind& kind) {
  AnyAsset asset = m_ResourceSystem->LoadAssetImmediately(ToLower(bundleName), assetName, kind);
  return asset || !fallback ? asset : kind.LoadPacked(bundleName);
}

Routine ZarnBaseResourceAccess::LoadLater(Command command) {
  const auto operation = m_ResourceSystem->LoadAssetAsync(ToLower(command.BundleName),
                                                          command.AssetName, *command.Kind);
  co_await operation;
  AnyAsset asset = operation->GetAsset();
  if (!asset && command.Fallback) {
    co_await engine::NextFrame();
    asset = command.Kind->LoadPacked(command.BundleName);
  }
  if (command.Done) command.Done(asset);
}

void ZarnBaseResourceAccess::Queue(Command command) {
  std::string error;
  if (const auto open = m_ResourceSystem->GetLoadedAssetBundle(command.BundleName, error)) {
    const AnyAsset asset = command.Kind->LoadFrom(*open->m_AssetBundle, command.AssetName);
    if (command.Done) command.Done(asset);
    return;
  }
  m_CommandQueue.push_back(std::move(command));
  if (!m_QueueRoutine.IsRunning()) m_QueueRoutine = StartRoutine(RunQueue());
}

Routine ZarnBaseResourceAccess::RunQueue() {
  while (!m_CommandQueue.empty()) {
    Command next = std::move(m_CommandQueue.front());
    m_CommandQueue.pop_front();
    co_await LoadLater(std::move(next));
  }
}

Routine ZarnBaseResourceAccess::LoadSceneBundleAsync(std::string bundleName, std::string sceneName,
                                                     bool isAdditive,
                                                     std::function<void(bool)> cbFunc) {
  const auto operation =
      m_ResourceSystem->LoadSceneAsync(ToLower(bundleName), std::move(sceneName), isAdditive);
  co_await operation;
  if (cbFunc) cbFunc(operation->HasOpened());
}

void ZarnBaseResourceAccess::UnloadAssetBundle(const std::string& bundleName) {
  m_ResourceSystem->UnloadAssetBundle(bundleName);
}

std::string ZarnBaseResourceAccess::LocalFolder(const std::string& path) const {
  return m_ResourceSystem->GetLocalAssetPath(ToLower(path));
}

std::string ZarnBaseResourceAccess::StreamingFolder(const std::string& path) const {
  return m_ResourceSystem->GetStreamingAssetPath(ToLower(path));
}

List<AnyAsset> ZarnBaseResourceAccess::LoadAll(const std::string& path, const std::string& folder,
                                               const AssetKind& kind) {
  const List<std::string> names = ZarnResourceSystem::AssetNamesIn(folder);
  if (!names) return nullptr;
  auto assets = List<AnyAsset>::New();
  for (const std::string& name : names) {
    AnyAsset asset = m_ResourceSystem->LoadAssetImmediately(ToLower(path + name), name, kind);
    if (asset) assets.Add(std::move(asset));
  }
  return assets;
}

Routine ZarnBaseResourceAccess::LoadAllLater(std::string path, std::string folder,
                                             const AssetKind& kind,
                                             std::function<void(List<AnyAsset>)> done) {
  const List<std::string> names = ZarnResourceSystem::AssetNamesIn(folder);
  const auto assets = names ? List<AnyAsset>::New() : nullptr;
  for (const std::string& name : names ? names : List<std::string>::New()) {
    co_await LoadLater({ToLower(path + name), name, true, &kind, [assets](AnyAsset asset) {
                          if (asset) assets.Add(std::move(asset));
                        }});
  }
  done(assets);
}

}  // namespace framework
