#pragma once

#include <functional>
#include <string>
#include <unordered_map>

#include "engine/core/Worker.h"
#include "framework/core/ZarnSingleton.h"
#include "framework/resources/ObjectType.h"
#include "framework/resources/VornObjectPooling.h"
#include "framework/resources/VornResourcePoolObject.h"

namespace framework {

class ZarnBaseResourceAccess;

// Keeps copies of templates by kind and name, so that nothing has to be created during play:
//   Ref<Object> spark = VornObjectPoolingManager::Get(ObjectType::Particle, "Spark", hand);
//   VornObjectPoolingManager::Return(ObjectType::Particle, spark);
// It also remembers the path of each name. Paths ignore letter case. The caller owns a copy until
// it returns it, and may destroy it instead.
class VornObjectPoolingManager : public ZarnSingleton<VornObjectPoolingManager> {
 public:
  using OnObject = std::function<void(engine::Ref<engine::Object>)>;

  // Returns none if the name is unknown and cannot be loaded.
  static engine::Ref<engine::Object> Get(ObjectType objectType, const std::string& name,
                                         engine::Ref<engine::Object> parent = nullptr,
                                         bool setActive = true);
  template <class T>
  static engine::Ref<T> Get(ObjectType objectType, const std::string& name,
                            engine::Ref<engine::Object> parent = nullptr, bool setActive = true) {
    const engine::Ref<engine::Object> copy = Get(objectType, name, parent, setActive);
    return copy ? copy->GetComponent<T>() : nullptr;
  }
  static void Return(ObjectType objectType, engine::Ref<engine::Object> object,
                     bool worldPositionStays = true);
  static void ReturnAll(ObjectType objectType);
  static bool Contain(ObjectType objectType, const std::string& name);

  // Creates copies in advance and returns the last one if asked. The name defaults to the
  // template's. An amount of 0 only registers the path.
  static engine::Ref<engine::Object> Add(ObjectType objectType, const std::string& path,
                                         std::string name = {}, int pooledAmount = 1,
                                         bool isGet = false);
  static engine::Ref<engine::Object> Add(ObjectType objectType,
                                         engine::Ref<engine::Object> original,
                                         std::string name = {}, int pooledAmount = 1,
                                         bool isGet = false);
  // The callback runs only when there is such a template.
  static engine::Routine AddAsync(ObjectType objectType, std::string path, std::string name,
                                  int pooledAmount, bool isGet, OnObject callback = nullptr);
  // Loads from the built-in content only.
  static engine::Task<engine::Ref<engine::Object>> AddTask(ObjectType objectType, std::string path,
                                                           std::string name = {},
                                                           int pooledAmount = 1,
                                                           bool isGet = false);
  // Pools all templates of a folder, whose path ends in "/". isResourcesOnly skips bundles.
  static engine::Routine AddAllInPath(ObjectType objectType, std::string path, bool isResourcesOnly,
                                      int pooledAmount, std::function<void()> callback = nullptr);
  static void LoadAllObjectsFullPath(const std::string& path, bool isResourcesOnly);
  // Pools everything that a list names. The callback runs once, even if some loads fail.
  static engine::Routine LoadResourceObjectPool(engine::Shared<VornResourcePoolObject> pools,
                                                std::function<void()> callback = nullptr);
  // Does the same for every list in a folder.
  static void LoadResourceObjectPool(const std::string& path);

  // Destroys copies, including those that are in use.
  static void Remove(ObjectType objectType, engine::Ref<engine::Object> object);
  static void RemoveAllName(ObjectType objectType, const std::string& name);
  static void RemoveAllInType(ObjectType objectType);
  static void RemoveAll();

  // Returns the parent of the idle copies of a kind.
  static engine::Ref<engine::Object> GetObjectContainer(ObjectType objectType);
  // Whether the player has chosen low graphics.
  static bool GetIsSettingLowAsset();
  static std::string ConvertToLowAssetPath(const std::string& path);

  void Init() override;

 private:
  struct Kind {
    engine::Ref<engine::Object> Container;
    VornObjectPooling Pool;
  };

  // Returns the pools of a kind, which are created on first use.
  static Kind& Of(ObjectType objectType);
  static ZarnBaseResourceAccess& Loader();
  void Remember(const std::string& name, const std::string& path);

  engine::Ref<engine::Object> m_ObjectPoolingContainer;
  std::unordered_map<ObjectType, Kind> m_Kinds;
  std::unordered_map<std::string, std::string> m_ObjectNameFullPathDict;
};

}  // namespace framework
