#pragma once

#include <cstdint>
#include <string>

#include "engine/content/Asset.h"
#include "engine/reflect/Fields.h"
#include "engine/reflect/List.h"
#include "framework/resources/ObjectType.h"

namespace framework {

// Says how many copies of one template to create in advance.
struct Pool {
  std::string Name;
  int32_t Amount = 1;
  FIELDS(Name, Amount)
};

// Says which templates of one folder to pool in advance.
struct ResourcePool {
  std::string MainResourcePath;
  framework::ObjectType ObjectType = framework::ObjectType::Character;
  engine::List<Pool> ResourcePoolList = engine::List<Pool>::New();
  bool LoadAll = false;          // every template instead of those in the list
  bool IsLowAsset = false;       // there is another folder for low graphics
  bool IsResourcesOnly = false;  // with LoadAll: leaves bundles out
  int32_t Amount = 1;            // Copies per template with LoadAll; 0 only registers the paths.
  FIELDS(MainResourcePath, ObjectType, ResourcePoolList, LoadAll, IsLowAsset, IsResourcesOnly,
         Amount)
};

// The objects that a scene needs before it is shown.
class VornResourcePoolObject : public engine::Asset {
 public:
  engine::List<ResourcePool> ResourcePoolList;
  FIELDS(ResourcePoolList)
};

}  // namespace framework
