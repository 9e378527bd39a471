/*
 * Gives the program one set of object pools, split by ObjectType, and loads the templates they
 * copy. Of finds or creates the container object and the VornObjectPooling of a type, and the
 * functions for taking, returning and removing pass their calls on to that pool.
 * m_ObjectNameFullPathDict maps lower-case names to asset paths and is shared by all types, so Get
 * can load a template when its name is first asked for. Init comes first, since it creates the
 * object that holds the containers.
 */
#include "framework/resources/VornObjectPoolingManager.h"

#include <filesystem>
#include <vector>

#include "engine/reflect/Describe.h"
#include "engine/text/Strings.h"
#include "framework/cache/VornSettingLocalCache.h"
#include "framework/core/ZarnFramework.h"
#include "framework/resources/ZarnBaseResourceAccess.h"
#include "framework/resources/ZarnResourceSystem.h"

namespace framework {

using engine::Object;
using engine::Ref;
using engine::Routine;
using engine::Shared;

REGISTER_CLASS(VornObjectPoolingManager, "Zarn.Vorn.Resource.VornObjectPoolingManager");

namespace {

std::string NameOf(const std::string& path) {
  return std::filesystem::path(path).stem().string();
}

// The names of all bundles in a folder and its subfolders, without their variant.
std::vector<std::string> BundlesBelow(const std::filesystem::path& folder) {
  std::vector<std::string> names;
  // With the error code, a folder that does not exist gives an empty list instead of an exception.
  std::error_code error;
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder, error)) {
    if (!entry.is_regular_file(error)) continue;
    // For the folder "ui", the file "ui/shop/row.bundle" gives "shop/row".
    names.push_back(entry.path().lexically_relative(folder).replace_extension().string());
  }
  return names;
}

struct NamedTemplate {
  std::string Name;
  std::string Path;
  Ref<Object> Root;
};

// Adds the built-in templates of a folder, which replace others of the same name.
void AddPacked(const std::string& folder, std::vector<NamedTemplate>& templates) {
  engine::Assets& assets = engine::Assets::Current();
  for (const std::string& path : assets.List(folder)) {
    if (!assets.Exists(path + ".xml")) continue;
    const std::string name = NameOf(path);
    // Case is ignored because Remember stores names in lower case, so Row and row would share one
    // path anyway.
    std::erase_if(templates, [&](const NamedTemplate& known) {
      return engine::EqualsIgnoreCase(known.Name, name);
    });
    templates.push_back({name, path, assets.LoadTemplate(path)});
  }
}

}  // namespace

void VornObjectPoolingManager::Init() {
  m_ObjectPoolingContainer = Object::Create("ObjectPooling", &GetObject());
  for (const auto& [name, value] : EnumTableOf(ObjectType()).Members()) Of(ObjectType(value));
}

VornObjectPoolingManager::Kind& VornObjectPoolingManager::Of(ObjectType objectType) {
  VornObjectPoolingManager& manager = I();
  const auto known = manager.m_Kinds.find(objectType);
  if (known != manager.m_Kinds.end()) return known->second;
  const Ref<Object> container =
      Object::Create(engine::EnumText(objectType), manager.m_ObjectPoolingContainer);
  return manager.m_Kinds.emplace(objectType, Kind{container, VornObjectPooling(container)})
      .first->second;
}

ZarnBaseResourceAccess& VornObjectPoolingManager::Loader() {
  return *ZarnFramework::GetSystem<ZarnResourceSystem>()->Loader();
}

void VornObjectPoolingManager::Remember(const std::string& name, const std::string& path) {
  // A later path for the same name replaces the earlier one, whatever type it was added for.
  m_ObjectNameFullPathDict[engine::ToLower(name)] = path;
}

Ref<Object> VornObjectPoolingManager::Get(ObjectType objectType, const std::string& name,
                                          Ref<Object> parent, bool setActive) {
  VornObjectPooling& pool = Of(objectType).Pool;
  // Pools distinguish case but remembered paths do not. If only Row is known and row is requested,
  // the template of Row is loaded and pooled under the name row.
  if (pool.Contain(name)) return pool.Get(name, parent, setActive);
  const auto& paths = I().m_ObjectNameFullPathDict;
  const auto known = paths.find(engine::ToLower(name));
  if (known == paths.end()) return nullptr;
  // A copy of the text, because hooks that run during Add may call Remember and replace the entry.
  const std::string path = known->second;
  const Ref<Object> original = Loader().LoadAssetBundleAsset<Object>(path, true);
  // The one copy made here is taken by the Get below. If loading failed there is no pool of this
  // name, and that Get returns none.
  if (original) pool.Add(original, name, 1, false);
  Loader().UnloadAssetBundle(path);
  return pool.Get(name, parent, setActive);
}

void VornObjectPoolingManager::Return(ObjectType objectType, Ref<Object> object,
                                      bool worldPositionStays) {
  Of(objectType).Pool.Return(object, worldPositionStays);
}

void VornObjectPoolingManager::ReturnAll(ObjectType objectType) {
  Of(objectType).Pool.ReturnAll();
}

bool VornObjectPoolingManager::Contain(ObjectType objectType, const std::string& name) {
  return Of(objectType).Pool.Contain(name);
}

Ref<Object> VornObjectPoolingManager::Add(ObjectType objectType, const std::string& path,
                                          std::string name, int pooledAmount, bool isGet) {
  if (path.empty()) return nullptr;
  // Remembered even when no copies are wanted, so that Get can load the template later.
  I().Remember(name.empty() ? NameOf(path) : name, path);
  if (pooledAmount <= 0) return nullptr;
  return Add(objectType, Loader().LoadAssetBundleAsset<Object>(path, true), std::move(name),
             pooledAmount, isGet);
}

Ref<Object> VornObjectPoolingManager::Add(ObjectType objectType, Ref<Object> original,
                                          std::string name, int pooledAmount, bool isGet) {
  if (!original) return nullptr;
  return Of(objectType).Pool.Add(original, std::move(name), pooledAmount, isGet);
}

// The strings are taken by value because the routine may go on after its caller has returned. The
// callback is not called if the path is empty, the amount is not positive or the template is
// missing; without isGet it receives none.
Routine VornObjectPoolingManager::AddAsync(ObjectType objectType, std::string path,
                                           std::string name, int pooledAmount, bool isGet,
                                           OnObject callback) {
  if (path.empty()) co_return;
  if (name.empty()) name = NameOf(path);
  I().Remember(name, path);
  if (pooledAmount <= 0) co_return;
  co_await Loader().LoadAssetBundleAssetAsync<Object>(path, true, [=](Ref<Object> original) {
    if (!original) return;
    const Ref<Object> copy = Add(objectType, original, name, pooledAmount, isGet);
    if (callback) callback(copy);
  });
}

engine::Task<Ref<Object>> VornObjectPoolingManager::AddTask(ObjectType objectType, std::string path,
                                                            std::string name, int pooledAmount,
                                                            bool isGet) {
  auto task = std::make_shared<engine::TaskState<Ref<Object>>>();
  if (path.empty()) {
    task->Complete(nullptr);
    return task;
  }
  // The lambda shares ownership of the task's state. It loads from the built-in content only and
  // does not remember the path. A missing template completes the task with none; an exception
  // makes it fail.
  engine::Application::Current().Post([=] {
    try {
      const Ref<Object> original = engine::Assets::Current().LoadTemplate(path);
      task->Complete(Add(objectType, original, name, pooledAmount, isGet));
    } catch (...) {
      task->Fail(std::current_exception());
    }
  });
  return task;
}

Routine VornObjectPoolingManager::AddAllInPath(ObjectType objectType, std::string path,
                                               bool isResourcesOnly, int pooledAmount,
                                               std::function<void()> callback) {
  auto templates = std::make_shared<std::vector<NamedTemplate>>();
  const auto take = [=](engine::List<Ref<Object>> loaded) {
    if (!loaded) return;
    for (const Ref<Object>& root : loaded) {
      // The path must end with a slash: "Prefab/UI/" and "Row" give "Prefab/UI/Row".
      templates->push_back({root->Name(), path + root->Name(), root});
    }
  };
  if (!path.empty() && !isResourcesOnly) {
    co_await Loader().LoadAllLocalAssetBundleAssetsFromPathAsync<Object>(path, take);
    co_await Loader().LoadAllStreamingAssetBundleAssetsFromPathAsync<Object>(path, take);
  }
  // Comes last, so that built-in templates win over those from bundles.
  if (!path.empty()) AddPacked(path, *templates);
  for (const NamedTemplate& found : *templates) {
    I().Remember(found.Name, found.Path);
    if (pooledAmount > 0) Add(objectType, found.Root, found.Name, pooledAmount, false);
  }
  if (callback) callback();
}

// Only records where the templates are, and loads none of them. The order is local, streaming,
// built-in, and for equal names the last path counts.
void VornObjectPoolingManager::LoadAllObjectsFullPath(const std::string& path,
                                                      bool isResourcesOnly) {
  if (path.empty()) return;
  if (!isResourcesOnly) {
    const ZarnResourceSystem& bundles = *ZarnFramework::GetSystem<ZarnResourceSystem>();
    const std::string folder = engine::ToLower(path);
    for (const std::string& place :
         {bundles.GetLocalAssetPath(folder), bundles.GetStreamingAssetPath(folder)}) {
      for (const std::string& name : BundlesBelow(place)) I().Remember(NameOf(name), path + name);
    }
  }
  for (const std::string& found : engine::Assets::Current().List(path)) {
    I().Remember(NameOf(found), found);
  }
}

Routine VornObjectPoolingManager::LoadResourceObjectPool(Shared<VornResourcePoolObject> pools,
                                                         std::function<void()> callback) {
  std::vector<engine::RoutineHandle> loads;
  const bool isLow = GetIsSettingLowAsset();
  const auto entries = pools ? pools->ResourcePoolList : nullptr;
  for (const ResourcePool& entry : entries ? entries : engine::List<ResourcePool>::New()) {
    std::string folder = entry.MainResourcePath;
    if (folder.empty() || !entry.ResourcePoolList) continue;
    // Must come before the conversion below, which looks for "Prefab/FX/" with its slash.
    if (!folder.ends_with('/')) folder += '/';
    if (entry.IsLowAsset && isLow) folder = ConvertToLowAssetPath(folder);
    // With LoadAll and an amount of 0, the paths are only remembered. With LoadAll and another
    // amount the whole folder is loaded. Otherwise just the listed names are handled, each with
    // its own amount.
    if (entry.LoadAll && entry.Amount == 0) {
      LoadAllObjectsFullPath(folder, entry.IsResourcesOnly);
    } else if (entry.LoadAll) {
      loads.push_back(I().StartRoutine(
          AddAllInPath(entry.ObjectType, folder, entry.IsResourcesOnly, entry.Amount)));
    } else {
      for (const Pool& pool : entry.ResourcePoolList) {
        if (pool.Name.empty()) continue;
        loads.push_back(I().StartRoutine(
            AddAsync(entry.ObjectType, folder + pool.Name, pool.Name, pool.Amount, false)));
      }
    }
  }
  // All loads have been started by now, so waiting for them in turn does not make them run one
  // after another.
  for (const engine::RoutineHandle& load : loads) co_await load;
  if (callback) callback();
}

void VornObjectPoolingManager::LoadResourceObjectPool(const std::string& path) {
  for (const auto& pools : engine::Assets::Current().LoadAll<VornResourcePoolObject>(path)) {
    // Not waited for: the pools may still be filling when this function returns.
    I().StartRoutine(LoadResourceObjectPool(pools));
  }
}

void VornObjectPoolingManager::Remove(ObjectType objectType, Ref<Object> object) {
  Of(objectType).Pool.Remove(object);
}

void VornObjectPoolingManager::RemoveAllName(ObjectType objectType, const std::string& name) {
  Of(objectType).Pool.RemoveAllName(name);
}

void VornObjectPoolingManager::RemoveAllInType(ObjectType objectType) {
  Of(objectType).Pool.RemoveAll();
}

void VornObjectPoolingManager::RemoveAll() {
  // Containers and remembered paths stay, so Get can fill the pools again.
  for (auto& [objectType, kind] : I().m_Kinds) kind.Pool.RemoveAll();
}

Ref<Object> VornObjectPoolingManager::GetObjectContainer(ObjectType objectType) {
  return Of(objectType).Container;
}

bool VornObjectPoolingManager::GetIsSettingLowAsset() {
  const VornSettingLocalCache* settings = Settings();
  // Without settings, the normal assets are used.
  return settings != nullptr && settings->Data.QualityLevel == QualityLevelType::Low;
}

// "Prefab/FX/Fire/" becomes "Prefab/FXLow/Fire/", and "Prefab/UI/" becomes "PrefabLow/UI/".
std::string VornObjectPoolingManager::ConvertToLowAssetPath(const std::string& path) {
  return path.starts_with("Prefab/FX/") ? engine::Replace(path, "FX", "FXLow")
                                        : engine::Replace(path, "Prefab/", "PrefabLow/");
}

}  // namespace framework
