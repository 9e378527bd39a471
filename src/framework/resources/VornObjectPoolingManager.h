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

// Keeps copies of templates by kind and name, so that nothing has to be built during play:
//
//   Ref<Object> spark = VornObjectPoolingManager::Get(ObjectType::Particle, "Spark", hand);
//   VornObjectPoolingManager::Return(ObjectType::Particle, spark);
//
// It also remembers by which path each name is loaded; names of paths ignore letter case. Whoever
// takes a copy owns it until it is returned, and may destroy it instead.
class VornObjectPoolingManager : public ZarnSingleton<VornObjectPoolingManager> {
 public:
  using OnObject = std::function<void(engine::Ref<engine::Object>)>;

  // None where the name is neither known nor can be loaded.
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

  // Makes copies ahead, and hands out the last one if asked. The name is the template's where none
  // is given. With an amount of 0 a path is only remembered.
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
  // From the content that comes with the program alone.
  static engine::Task<engine::Ref<engine::Object>> AddTask(ObjectType objectType, std::string path,
                                                           std::string name = {},
                                                           int pooledAmount = 1,
                                                           bool isGet = false);
  // All templates of a folder, whose path ends in "/"; without bundles if asked.
  static engine::Routine AddAllInPath(ObjectType objectType, std::string path, bool isResourcesOnly,
                                      int pooledAmount, std::function<void()> callback = nullptr);
  static void LoadAllObjectsFullPath(const std::string& path, bool isResourcesOnly);
  // Everything that a list names. The callback runs once, whatever could be loaded.
  static engine::Routine LoadResourceObjectPool(engine::Shared<VornResourcePoolObject> pools,
                                                std::function<void()> callback = nullptr);
  // All lists in a folder.
  static void LoadResourceObjectPool(const std::string& path);

  // Destroys copies, those that are in use too.
  static void Remove(ObjectType objectType, engine::Ref<engine::Object> object);
  static void RemoveAllName(ObjectType objectType, const std::string& name);
  static void RemoveAllInType(ObjectType objectType);
  static void RemoveAll();

  // Below it are the idle copies of a kind.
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

  // Made where there is none yet.
  static Kind& Of(ObjectType objectType);
  static ZarnBaseResourceAccess& Loader();
  void Remember(const std::string& name, const std::string& path);

  engine::Ref<engine::Object> m_ObjectPoolingContainer;
  std::unordered_map<ObjectType, Kind> m_Kinds;
  std::unordered_map<std::string, std::string> m_ObjectNameFullPathDict;
};

}  // namespace framework
